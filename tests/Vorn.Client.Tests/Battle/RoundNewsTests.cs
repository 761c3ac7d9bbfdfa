/*
 * Checks that the score in the round news puts the player's team first, whether it is blue or red.
 * The test builds a local PVP game at the first round of the final, makes it the session's game
 * and shows RoundNews on a client screen. OwnTeamLeads replaces the real round results with fixed
 * ones, so no battle has to be played. The score is read twice, once from the panel during that
 * round and once after the next round has been set.
 */
using GameContents.Battle;
using GameContents.Battle.Party;
using GameContents.Data;
using Protocol.GameWebAndClient;
using Vorn.Client.Scenes.BattleScene;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.Scenes.BattleScene.Hud;

namespace Vorn.Client.Tests.Battle;

public sealed class RoundNewsTests
{
    /// <summary>
    /// The game and the panel must be given the same round, hence one constant for both.
    /// </summary>
    private const int FirstRoundOfFinal = 6;

    /// <summary>Whatever the team, and on whichever side it stands.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_players_wins_come_first(bool isBlue)
    {
        using var client = new ClientScreen();
        var session = BattleManager.Instance;
        CharacterDataForBattle[] own = [LocalPlayers.MakePlayingHero(1001, 0), LocalPlayers.MakeComputer("Ann", 1002), LocalPlayers.MakeComputer("Ben", 1003)];
        CharacterDataForBattle[] others = [.. new[] { "Cleo", "Dan", "Eve" }.Select(static name => LocalPlayers.MakeComputer(name, 1004))];
        // Blue is passed first and red second whatever the case; only the team that fills each
        // side is exchanged.
        var game = new GameManager(
            GameMode.PVP, 1, new PartyMakingInfo(Consts.TeamType.Blue, isBlue ? own : others), new PartyMakingInfo(Consts.TeamType.Red, isBlue ? others : own),
            session.CreateUnitEventHandler, isClientBattle: true, NetworkType.Local, -1, TimeProvider.System);
        game.SetRound(FirstRoundOfFinal);
        game.CreateRound(itemAlreadyAttributed: false, []);
        session.SetGameManager(game);
        session.SetCurrentGameManagerBattle(session.NicknameLocal);

        var news = new RoundNews(session, new UIManager(new MainLayer()), new BattleUnits(), new OwnTeamLeads());
        client.Screen.Game.Root.Add(news);
        news.ShowPanel(news.PvpRound, FirstRoundOfFinal);
        news.RefreshTopLayerScore();
        client.Screen.Step();
        Assert.Contains("1 : 0", client.Screen.Texts);

        game.SetRound(FirstRoundOfFinal + 1);
        // The text is emptied so that the second "1 : 0" has to be written by RefreshRoundString
        // and cannot be left over from before.
        news.PvpRound.SetRoundText("");
        news.RefreshRoundString();
        client.Screen.Step();
        Assert.Contains("1 : 0", client.Screen.Texts);
    }

    /// <summary>
    /// Reports the own team as winner of the last round while the final goes on, which must read "1
    /// : 0" on both sides.
    /// </summary>
    private sealed class OwnTeamLeads : IRoundResults
    {
        public bool GetPreviousRoundWinnerAtNextRound() => true;

        public (bool AllRoundFinished, bool Won, bool WonBefore) GetAllRoundFinishedAndResult() => (false, true, false);
    }
}
