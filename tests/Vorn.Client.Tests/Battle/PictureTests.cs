using Vorn.Client.Scenes.BattleScene;

namespace Vorn.Client.Tests.Battle;

public sealed class PictureTests
{
    /// <summary>Leaves a picture of every half second for people to look at.</summary>
    [Fact]
    public void A_battle_can_be_read_from_its_first_turn_to_its_winner()
    {
        using var screen = new BattleScreen();
        var turns = new HashSet<string>();
        screen.PlayToTheEnd(BattleLauncher.Single, frame =>
        {
            if (frame % 30 != 0 || frame >= 1500)
                return;
            turns.UnionWith(screen.Screen.Texts.Where(static text => text.StartsWith("Turn ", StringComparison.Ordinal)));
            screen.SavePng($"{frame / 30:000}");
        });
        screen.Screen.StepSeconds(1);
        screen.SavePng("end");

        Assert.True(turns.Count > 5, string.Join(", ", turns));
        Assert.Subset(screen.Screen.Texts.ToHashSet(), new HashSet<string> { "Magician", "Sorcerer", "Click to continue" });
        Assert.Single(screen.Screen.Texts, static text => text is "Victory" or "Defeat"); // who wins is up to the heroes' balance
    }
}
