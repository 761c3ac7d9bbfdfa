using ClientDataContainer;
using Protocol.GameWebAndClient;
using SkiaSharp;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>How lines of the chat read. What people wrote is never taken for a format or for tags.</summary>
public static class ChatLine
{
    /// <summary>Codes and clans say in the reader's language what they are for.</summary>
    public static string GetContents(IChat line) => line.ChatType switch
    {
        ChatType.ClanPromotion => StringsHelper.GetMessage(Message.ChatQuickClanMemberRecruitmentNotice, line.Content),
        ChatType.PvpCode => StringsHelper.GetMessage(Message.ChatQuickFindUserArena),
        ChatType.LabyrinthCode => StringsHelper.GetMessage(Message.ChatQuickFindUserLabyrinth),
        ChatType.DungeonCode => StringsHelper.GetMessage(Message.ChatQuickFindUserDungeon),
        ChatType.ClanDungeonCode => StringsHelper.GetMessage(
            Message.ChatQuickShareClanDungeonCode, TemplateContainer<ClanDungeonStageTemplate>.Find(line.StageNo).Name),
        _ => line.Content.ReplaceLineEndings(" "),
    };

    /// <summary>The name of a talk, as it stands before its lines.</summary>
    public static string GetLabel(ChatControl.State talk) => GetLabel(StringsHelper.GetMessage(talk switch
    {
        ChatControl.State.Clan => Message.ChatClan,
        ChatControl.State.Whisper => Message.ChatWhisper,
        _ => Message.ChatAll,
    }));

    public static string GetLabel(string talk) => StringsHelper.GetMessage(Message.ChatBracket, talk);

    public static SKColor GetColour(ChatControl.State talk) => talk switch
    {
        ChatControl.State.Clan => Colours.Good,
        ChatControl.State.Whisper => new SKColor(0xff, 0x9f, 0xd0),
        _ => new SKColor(0x7e, 0xea, 0xdb),
    };
}
