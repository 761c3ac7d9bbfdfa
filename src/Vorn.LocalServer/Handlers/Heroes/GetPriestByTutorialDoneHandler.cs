using Protocol.GameWebAndClient;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Heroes;

/// <summary>The hero for finishing the tutorial. Whoever asks again is shown the one that they have.</summary>
internal sealed class GetPriestByTutorialDoneHandler(RewardGiver giver) : IHandler<GetPriestByTutorialDone, GetPriestByTutorialDoneResponse>
{
    public GetPriestByTutorialDoneResponse Handle(Player player, GetPriestByTutorialDone request)
    {
        var given = new Rewards();
        if (player.FindHero(Consts.PriestTemplateId) is null)
            giver.GivePieces(player, Consts.PriestTemplateId, 0, given);
        return new() { Ok = true, CharacterUpgradedData = player.FindHero(Consts.PriestTemplateId)!, UpdatedDeckInfo = given.UpdatedDeckInfo };
    }
}
