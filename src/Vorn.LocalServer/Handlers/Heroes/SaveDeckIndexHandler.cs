/*
 * Remembers which deck the player uses. An index outside the list is refused, and the answer then
 * carries the one still in force, so the client can go back to it.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Heroes;

internal sealed class SaveDeckIndexHandler : IHandler<SaveDeckIndex, SaveDeckIndexResponse>
{
    public SaveDeckIndexResponse Handle(Player player, SaveDeckIndex request)
    {
        if (request.DeckIndex < 0 || request.DeckIndex >= player.Decks.Count)
            return new() { FailReason = FailReasons.InvalidDeck, DeckIndex = player.DeckIndex };

        player.DeckIndex = request.DeckIndex;
        return new() { Ok = true, DeckIndex = player.DeckIndex };
    }
}
