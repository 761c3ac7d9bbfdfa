using ClientDataContainer;
using GameContents.Battle.Items;
using Protocol.ClientAndGame.SharedDataModels;
using Protocol.GameWebAndClient;
using Vorn.Client.Scenes.BattleScene;

namespace Vorn.Client.Tests.Battle;

public sealed class BattleSessionTests : IDisposable
{
    private readonly BattleScreen screen = new();

    private static BattleManager Session => BattleManager.Instance;

    public BattleSessionTests()
    {
        BattleLauncher.Parse(new Dictionary<string, string>())!.Prepare();
        Session.InitiateVariables();
    }

    public void Dispose()
    {
        Session.SetReconnectTurn(-1);
        Session.ClearHistorys();
        Session.InitiateVariables();
        Session.EndBattle();
        screen.Dispose();
    }

    /// <summary>Who comes back into a long round gets all of its turns at once.</summary>
    [Fact]
    public void A_turn_that_the_server_has_released_stays_so_until_it_was_played()
    {
        for (var turn = 0; turn < 120; turn++)
            Session.SetReceivedStartTurnFromServer(true, turn);
        Assert.All(Enumerable.Range(0, 120), static turn => Assert.True(Session.ReceivedStartTurnFromServer(turn)));

        Session.Battle!.CurrentTurn = 49;
        Session.CleaerReceivedStartTurnFromServer();

        Assert.False(Session.ReceivedStartTurnFromServer(49));
        Assert.All(Enumerable.Range(50, 70), static turn => Assert.True(Session.ReceivedStartTurnFromServer(turn)));
    }

    [Fact]
    public void The_rounds_end_releases_every_turn_up_to_it()
    {
        Session.Battle!.CurrentTurn = 45;
        Session.SetReceivedEndRound(true, 60);

        Assert.All(Enumerable.Range(45, 16), static turn => Assert.True(Session.ReceivedStartTurnFromServer(turn)));
        Assert.False(Session.ReceivedStartTurnFromServer(61));
        Assert.False(Session.IsRoundComplateTurn());
        Session.SetReceivedEndRound(true, int.MaxValue); // a server's mistake must not hold the client for ever
        Session.SetReceivedEndRound(false, 50);
        Assert.False(Session.ReceivedStartTurnFromServer(46));
    }

    [Theory]
    [InlineData(-1, 0, false)]
    [InlineData(12, 0, true)]
    [InlineData(12, 12, true)]
    [InlineData(12, 13, false)]
    public void A_client_that_comes_back_replays_up_to_the_turn_of_the_others(int reconnectTurn, int turn, bool replays)
    {
        Session.SetReconnectTurn(reconnectTurn);
        Session.Battle!.CurrentTurn = turn;

        Assert.Equal(replays, Session.IsReconnectReplayTurn());
    }

    [Fact]
    public void History_is_found_under_its_turn_and_can_be_added_to()
    {
        Session.SetRoundHistoryData(new RoundHistoryData { SkillHistoryDatas = [new(3, 1012, "A"), new(3, 1013, "B")] });
        Session.GetSkillHistoryDatas(4).Add(new SkillHistoryData(4, 1014, "C"));

        Assert.Equal([1012, 1013], Session.GetSkillHistoryDatas(3).Select(static skill => skill.TemplateId));
        Assert.Equal("C", Assert.Single(Session.GetSkillHistoryDatas(4)).Nickname);
        Assert.Empty(Session.GetSkillHistoryDatas(5));
    }

    [Fact]
    public void What_the_server_tells_of_a_player_waits_for_its_turn()
    {
        var player = new ReceivedActionController();
        player.AddItemRequest(new ItemRequest(7, ItemRequestType.BuyItemInShop, 1, -1));
        player.AddItemRequest(new ItemRequest(8, ItemRequestType.BuyItemInShop, 2, -1));
        player.SetLevelUpSkill(1012, 7);
        player.SetLevelUpSkill(1013, 7);

        Session.Battle!.CurrentTurn = 7;
        Assert.Equal(1, Assert.Single(player.GetItemRequests()).RelatedItem1);
        player.ClearItemRequests();
        Assert.Empty(player.GetItemRequests());
        Assert.Equal(1012, player.GetLevelUpSkill(7));
        player.ResetLevelUpSkill(1012, 7);
        Assert.Equal(1013, player.GetLevelUpSkill(7));

        Session.Battle!.CurrentTurn = 8;
        Assert.Equal(2, Assert.Single(player.GetItemRequests()).RelatedItem1);
        Assert.Equal(-1, player.GetLevelUpSkill(8));
    }

    [Fact]
    public void A_round_counts_once_and_trophies_that_come_later_are_still_taken()
    {
        BattleAssetData.ResultBattleDataClear();
        BattleAssetData.RoundBattleDataClear();
        BattleAssetData.IsReturn = false;
        Add("Knight", dealt: 10, taken: 30);
        Add("Archer", dealt: 50, taken: 10);
        Add("Goblin0", dealt: 900, taken: 0).IsNpc = true;
        BattleAssetData.AddBattleData();
        BattleAssetData.GetRoundBattleData("Archer").TrophyPoint = 30;
        BattleAssetData.AddBattleData();

        // The Knight has no part in the last round.
        BattleAssetData.RoundBattleDataClear();
        BattleAssetData.IsReturn = false;
        BattleAssetData.GetRoundBattleData("Knight").TrophyPoint = 25;
        BattleAssetData.AddBattleData();
        BattleResultControl.SetRank();

        var results = BattleAssetData.ResultBattleDataDic;
        Assert.Equal((10, 25, 2), (results["Knight"].DamageDealt, results["Knight"].TrophyPoint, results["Knight"].Rank));
        Assert.Equal((50, 30, 1), (results["Archer"].DamageDealt, results["Archer"].TrophyPoint, results["Archer"].Rank));
        Assert.Equal(9999, results["Goblin0"].Rank);
        BattleAssetData.ResultBattleDataClear();

        static BattleAssetData Add(string name, double dealt, double taken)
        {
            var data = BattleAssetData.GetRoundBattleData(name);
            (data.Name, data.DamageDealt, data.DamageTaken) = (name, dealt, taken);
            return data;
        }
    }

    /// <summary>Half a minute is rounded to the even one.</summary>
    [Theory]
    [InlineData(true, true, 90, 2)]
    [InlineData(true, true, 150, 2)]
    [InlineData(true, false, 90, 2)]
    [InlineData(false, true, 90, 0)]
    public void A_clan_dungeon_pays_for_the_win_and_for_the_minutes_left(bool isWin, bool isLeader, int secondsLeft, int minutes)
    {
        var stage = TemplateContainer<ClanDungeonStageTemplate>.Find(1001);
        (BattleResultControl.StageNo, BattleResultControl.IsWin, BattleResultControl.IsTeamLeader) = (1001, isWin, isLeader);
        BattleResultControl.BattleTime = stage.StageClearTime * 60 - secondsLeft;

        var result = BattleResultControl.GetClanDungeonResult();

        Assert.Equal(isWin ? isLeader ? stage.StagePointClear : 0 : stage.StagePointFail, result.BattlePoints);
        Assert.Equal(minutes * stage.StagePointBonus, result.TimePoints);
    }
}
