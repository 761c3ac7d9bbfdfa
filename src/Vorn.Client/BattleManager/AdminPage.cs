using ClientDataContainer;
using GameContents.Battle.Items;
using GameContents.Battle.Party;
using GameContents.Data;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;

namespace Vorn.Client;

/// <summary>Battles that developers start without a server.</summary>
public static class AdminPage
{
    private const int SampleMap = 1002;
    private const int SampleGold = 1000;

    /// <summary>Puts one battle into the session: the fighter and two friends against three others. Nobody has any sets yet.</summary>
    public static void StartLocalSampleBattle()
    {
        var session = BattleManager.Instance;
        session.DeleteGameManager();
        var hero = LocalPlayers.MakePlayingHero(1000, SampleGold, ownsSets: false);
        var random = new RandomGenerator();
        var itemPool = new ItemPool(new RandomGeneratorByFixedSeed(random.GetRandom(100)), []);
        session.StartLocalBattle(
            new PartyMakingInfo(Consts.TeamType.Blue, [hero, Make("Player2", 1006), Make("Player3", 1006)]),
            new PartyMakingInfo(Consts.TeamType.Red, [Make("Enemy1", 1006), Make("Enemy2", 1014), Make("Enemy3", 1006)]),
            itemPool,
            TemplateContainer<MapsTemplate>.Find(SampleMap),
            random.GetRandom(100));

        static CharacterDataForBattle Make(string nickname, int heroId) => LocalPlayers.MakeComputer(nickname, heroId, ownsSets: false);
    }
}
