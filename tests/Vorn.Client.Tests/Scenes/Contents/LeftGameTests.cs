using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Engine;
using Vorn.Engine.Widgets;
using Vorn.LocalServer.Players;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client.Tests.Scenes.Contents;

public sealed class LeftGameTests
{
    /// <summary>The client that sits in the lobby meanwhile has old gold and trophies, too.</summary>
    [Fact]
    public void Who_waits_in_the_lobby_hears_that_the_left_game_is_over_and_how_it_ended()
    {
        using var player = new LobbyScreen();
        player.EnterLobby();
        var nickname = UserInfo.Instance.LocalUserData.NickName;
        player.Servers.Players.Transact(() =>
        {
            var account = player.Servers.Players.FindByNickname(nickname)!;
            account.LeftGame = new LeftGame(new LeftGameData(GameMode.PVP, IsWon: false, IsEarned: true, 0, Gold: 30, Trophies: -12, 0, 0), IsShown: false);
            player.Servers.Players.Save(account);
            return 0;
        });

        player.Screen.WaitUntil(static () => Says(Message.LeftGameEnded), "the news");
        player.Screen.StepSeconds(1);
        player.SavePng("left-game-ended");
        player.Find<Alert>()!.OnClickConfirm();
        player.Screen.WaitUntil(static () => JinterSceneManager.CurrentSceneType == SceneType.MainScene && Says(Message.LeftGame, StringsHelper.GetMessage(Message.ClanWarResultPopupLose)), "the result");
        player.Screen.StepSeconds(1);
        player.SavePng("left-game");

        static bool Says(Message message, params object[] values) => Game.Current.Root.Descendants().OfType<Label>().Any(label => label.ActiveInTree && label.Text == StringsHelper.GetMessage(message, values));
    }

    [Theory]
    [ClassData(typeof(Languages))]
    public void How_a_left_game_has_ended_can_be_read(string language)
    {
        using var client = new ClientScreen(language);

        Look("won", new LeftGameData(GameMode.PVP, IsWon: true, IsEarned: true, Rounds: 0, Gold: 60, Trophies: 35, Cards: 0, ClanPoints: 0));
        Look("won-by-others", new LeftGameData(GameMode.PVP, IsWon: true, IsEarned: false, Rounds: 0, Gold: 0, Trophies: 0, Cards: 0, ClanPoints: 0));
        Look("lost", new LeftGameData(GameMode.PVP, IsWon: false, IsEarned: false, Rounds: 0, Gold: 0, Trophies: -12, Cards: 0, ClanPoints: 0));
        Look("labyrinth", new LeftGameData(GameMode.PVE, IsWon: false, IsEarned: false, Rounds: 3, Gold: 45, Trophies: 0, Cards: 1, ClanPoints: 0));
        Look("clan", new LeftGameData(GameMode.PVEClanDungeon, IsWon: true, IsEarned: true, Rounds: 0, Gold: 0, Trophies: 0, Cards: 0, ClanPoints: 45));
        Look("clan-by-others", new LeftGameData(GameMode.PVEClanDungeon, IsWon: true, IsEarned: false, Rounds: 0, Gold: 0, Trophies: 0, Cards: 0, ClanPoints: 0));

        void Look(string name, LeftGameData left)
        {
            JinterUIManager.CloseAllPopup();
            client.Screen.StepSeconds(0.5);
            LeftBattle.Tell(left);
            client.Screen.StepSeconds(1);
            client.SavePng($"tour/left-{name}-{language}");
            Assert.Empty(TextFaults.Find(client.Screen));
        }
    }
}
