using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Session;

/// <summary>Nothing is pushed from here, but the language is that of the player's mails.</summary>
internal sealed class UpdateFirebaseTokenHandler : IHandler<UpdateFirebaseToken, UpdateFirebaseTokenResponse>
{
    public UpdateFirebaseTokenResponse Handle(Player player, UpdateFirebaseToken request)
    {
        if (request.LanguageType is >= 0 and < LanguageType.Max)
            player.Language = request.LanguageType;
        return new() { Ok = true };
    }
}
