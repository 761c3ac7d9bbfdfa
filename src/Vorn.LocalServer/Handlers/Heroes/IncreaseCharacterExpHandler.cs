/*
 * Raises a hero by one step, paid for with earned pieces and gold. The price is worked out here,
 * and the request must name the same number of pieces, so a client with an outdated view of the
 * hero is refused.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Heroes;

internal sealed class IncreaseCharacterExpHandler : IHandler<IncreaseCharacterExp, IncreaseCharacterExpResponse>
{
    public IncreaseCharacterExpResponse Handle(Player player, IncreaseCharacterExp request)
    {
        if (player.FindHero(request.CharacterTemplateId) is not { } hero)
            return new() { FailReason = FailReasons.NotOwned };
        // The pattern also fails when there is no next step to price, so pieces and gold are
        // always set below.
        if (CharacterStatHelper.Instance.GetExternalLevel(hero) >= Consts.CharacterLimitGrade
            || CharacterStatHelper.Instance.GetNextIncreasingExpAndGold(hero) is not var (pieces, gold)
            || request.Increased != pieces)
        {
            return new() { FailReason = FailReasons.NotReached };
        }

        if (hero.UnincreasedEarnedExp() < pieces)
            return new() { FailReason = FailReasons.NotEnoughPieces };
        if (player.Resources.Gold < gold)
            return new() { FailReason = FailReasons.NotEnoughGold };

        hero.IncreasedExp += pieces;
        player.Resources.Gold -= gold;
        // The change in gold is sent with its sign: a price of 500 is reported as -500.
        return new() { Ok = true, CharacterUpgradedData = hero, DecreasedGold = -gold };
    }
}
