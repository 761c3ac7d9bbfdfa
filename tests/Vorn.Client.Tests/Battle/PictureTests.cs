using Vorn.Client.Scenes.BattleScene;

namespace Vorn.Client.Tests.Battle;

public sealed class PictureTests
{
    [Fact]
    public void A_battle_is_a_pleasure_to_watch()
    {
        using var screen = new BattleScreen();
        screen.PlayToTheEnd(BattleLauncher.Parse(new Dictionary<string, string>())!, frame =>
        {
            if (frame % 30 == 0 && frame < 1500)
                screen.SavePng($"{frame / 30:000}");
        });
        screen.Screen.StepSeconds(1);
        screen.SavePng("end");
    }
}
