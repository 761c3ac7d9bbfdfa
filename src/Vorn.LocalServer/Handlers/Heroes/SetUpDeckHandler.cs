/*
 * Stores the heroes of one deck page, either over an existing page or as a new one at the end.
 * Blanks (-1) are dropped first, so the limits and the check for repeats see real heroes only.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Heroes;

internal sealed class SetUpDeckHandler : IHandler<SetUpDeck, SetUpDeckResponse>
{
    public SetUpDeckResponse Handle(Player player, SetUpDeck request)
    {
        var heroes = request.DeckInfo.Characters.FindAll(id => id != -1);
        var page = request.DeckInfo.Index;
        if (page < 0 || page >= Consts.MaxDeckIndex || page > player.Decks.Count // one more than there are makes a new page
            || heroes.Count is 0 or > Consts.MaxChoosableCharacter
            || heroes.Distinct().Count() != heroes.Count)
        {
            return new() { FailReason = FailReasons.InvalidDeck };
        }

        if (!heroes.TrueForAll(id => player.FindHero(id) is not null))
            return new() { FailReason = FailReasons.NotOwned };

        // Pages stay without gaps: with two decks, page 2 is added here, while page 3 was refused
        // above.
        if (page == player.Decks.Count)
            player.Decks.Add(new DeckInfo { Index = page });
        // Every stored page has full length, heroes first and -1 after them.
        player.Decks[page].Characters = [.. heroes, .. Enumerable.Repeat(-1, Consts.MaxChoosableCharacter - heroes.Count)];
        return new() { Ok = true };
    }
}
