using Protocol.GameWebAndClient;

namespace Vorn.LocalServer.Chats;

/// <param name="Sender">What the sender was called then.</param>
/// <param name="IsPhrase">The content names a text, which every reader gets in their own language: a resident has said it.</param>
/// <param name="Account">The sender's. Empty for residents, who keep their names.</param>
internal sealed record ChatLine(string Sender, Regions Region, ChatType Type, string Content, int Code, int StageNo, long Time, bool IsPhrase = false, string Account = "");
