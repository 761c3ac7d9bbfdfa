/*
 * Shows seven endings of a left game in each language that Languages supplies, takes a picture of
 * each and has TextFaults search the screen. One client serves all seven, so the local Look clears
 * the screen before each message.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;

namespace Vorn.Client.Tests.Scenes.Contents;

public sealed class LeftGameTests
{
    [Theory]
    [ClassData(typeof(Languages))]
    public void How_a_left_game_has_ended_can_be_read(string language)
    {
        using var client = new ClientScreen(language);

        Look("won", new LeftGameData(GameMode.PVP, IsWon: true, IsEarned: true, Rounds: 0, Gold: 60, Trophies: 35, Cards: 0, ClanPoints: 0));
        // Won, but not earned: the win is told although every reward is 0, unlike the case above
        // with its 60 gold and 35 trophies.
        Look("won-by-others", new LeftGameData(GameMode.PVP, IsWon: true, IsEarned: false, Rounds: 0, Gold: 0, Trophies: 0, Cards: 0, ClanPoints: 0));
        Look("lost", new LeftGameData(GameMode.PVP, IsWon: false, IsEarned: false, Rounds: 0, Gold: 0, Trophies: -12, Cards: 0, ClanPoints: 0));
        Look("labyrinth", new LeftGameData(GameMode.PVE, IsWon: false, IsEarned: false, Rounds: 3, Gold: 45, Trophies: 0, Cards: 1, ClanPoints: 0));
        Look("clan", new LeftGameData(GameMode.PVEClanDungeon, IsWon: true, IsEarned: true, Rounds: 0, Gold: 0, Trophies: 0, Cards: 0, ClanPoints: 45));
        Look("clan-by-others", new LeftGameData(GameMode.PVEClanDungeon, IsWon: true, IsEarned: false, Rounds: 0, Gold: 0, Trophies: 0, Cards: 0, ClanPoints: 0));
        Look("broken", new LeftGameData(GameMode.PVE, false, false, 0, 0, 0, 0, 0) { IsBroken = true });

        void Look(string name, LeftGameData left)
        {
            // A message still open from the case before would get into the next picture and into
            // the search for faults.
            JinterUIManager.CloseAllPopup();
            client.Screen.StepSeconds(0.5);
            LeftBattle.Tell(left);
            client.Screen.StepSeconds(1);
            client.SavePng($"tour/left-{name}-{language}");
            Assert.Empty(TextFaults.Find(client.Screen));
        }
    }
}
