/*
 * Checks what the client keeps beside the battle itself: the results gathered over the rounds, the
 * pay of a clan dungeon and the watch over a silent game server. Each test starts with a prepared
 * battle, which Dispose ends before the screen goes. Results and dungeon values lie in static
 * members, so the tests set them before use.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Scenes.BattleScene;

namespace Vorn.Client.Tests.Battle;

public sealed class BattleSessionTests : IDisposable
{
    /// <summary>
    /// Created before the constructor's body runs, so the user data is already fresh when the
    /// battle is prepared.
    /// </summary>
    private readonly BattleScreen screen = new();

    private static BattleManager Session => BattleManager.Instance;

    public BattleSessionTests()
    {
        BattleLauncher.Single.Prepare();
    }

    public void Dispose()
    {
        Session.EndBattle();
        screen.Dispose();
    }

    [Fact]
    public void A_round_counts_once_and_the_game_server_has_the_last_word()
    {
        BattleAssetData.ResultBattleDataClear();
        BattleAssetData.RoundBattleDataClear();
        BattleAssetData.IsReturn = false;
        Add("Knight", dealt: 10, taken: 30);
        Add("Archer", dealt: 50, taken: 10);
        // Dealt more damage than anybody, yet must not take a rank from the players: it ends up
        // with 9999.
        Add("Goblin0", dealt: 900, taken: 0).IsNpc = true;
        BattleAssetData.AddBattleData();

        // The Knight has no part in the last round, and this client has missed an earlier one.
        BattleAssetData.RoundBattleDataClear();
        BattleAssetData.IsReturn = false;
        BattleAssetData.TakeEnds(
        [
            new PlayerInfoOfEndGame { Nickname = "Archer", TrophyPoint = 30, Deeds = new HeroDeeds { DamageDealt = 70, DamageTaken = 10 } },
            new PlayerInfoOfEndGame { Nickname = "Knight", TrophyPoint = 25 },
        ]);
        // Called twice for one round, which must count only once.
        BattleAssetData.AddBattleData();
        BattleAssetData.AddBattleData();
        BattleResultControl.SetRank();

        var results = BattleAssetData.ResultBattleDataDic;
        // The server sent no deeds for the Knight, so his 10 from the first round stay and only
        // the trophies are taken over. The Archer has 70, the server's total, and not 50 + 70 =
        // 120. His 30 trophies put him first.
        Assert.Equal((10, 25, 2), (results["Knight"].DamageDealt, results["Knight"].TrophyPoint, results["Knight"].Rank));
        Assert.Equal((70, 30, 1), (results["Archer"].DamageDealt, results["Archer"].TrophyPoint, results["Archer"].Rank));
        Assert.Equal(9999, results["Goblin0"].Rank);
        BattleAssetData.ResultBattleDataClear();

        static BattleAssetData Add(string name, double dealt, double taken)
        {
            // The entry is kept by BattleAssetData and changed in place; returning it lets the
            // caller mark it as an NPC.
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
    [InlineData(true, false, 0, 0)]
    [InlineData(false, true, 90, 0)]
    public void A_clan_dungeon_pays_for_the_win_and_for_the_minutes_left(bool isWin, bool isLeader, int secondsLeft, int minutes)
    {
        var stage = TemplateContainer<ClanDungeonStageTemplate>.Find(1001);
        (BattleResultControl.StageNo, BattleResultControl.IsWin, BattleResultControl.IsTeamLeader) = (1001, isWin, isLeader);
        // The stage's time is in minutes, the battle's in seconds.
        BattleResultControl.BattleTime = stage.StageClearTime * 60 - secondsLeft;

        var result = BattleResultControl.GetClanDungeonResult();

        // On a win the clear points go to the leader alone, though the others still get the points
        // for time.
        Assert.Equal(isWin ? isLeader ? stage.StagePointClear : 0 : stage.StagePointFail, result.BattlePoints);
        Assert.Equal(minutes * stage.StagePointBonus, result.TimePoints);
    }

    /// <summary>Nobody asks for a while: the machine stands still, or the player waits for the duels of the others.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_game_server_that_falls_silent_is_noticed_at_once_whatever_was_before(bool isHeardMeanwhile)
    {
        var game = Session.JoinGame("Ann");
        game.SetReceivedPing();
        Assert.False(game.CheckPingTooLate());
        screen.Screen.StepUnseen(60 * 20);
        if (isHeardMeanwhile)
            game.SetReceivedPing();
        // The first question after the pause must not raise the alarm, even if nothing was heard
        // for 1200 frames.
        Assert.False(game.CheckPingTooLate());

        // From here on the server is asked about in each frame, and the alarm must come after
        // about 300 of them. The bound of 600 turns an alarm that never comes into a failed
        // assertion instead of an endless loop.
        var frames = 0;
        for (; frames < 600 && !game.CheckPingTooLate(); frames++)
            screen.Screen.StepUnseen();
        Assert.InRange(frames, 299, 302);
    }
}
