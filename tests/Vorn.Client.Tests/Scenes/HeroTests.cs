/*
 * Walks through the deck, a hero's pages and the book and saves a picture at each stop. Apart from
 * the lookups, which fail when a window is missing, it asserts nothing, so the pictures have to be
 * looked at. The stops build on each other: a window must be closed before the button behind it
 * can be clicked.
 */
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;

namespace Vorn.Client.Tests.Scenes;

public sealed class HeroTests : IDisposable
{
    private readonly LobbyScreen player = new();

    public HeroTests()
    {
        player.EnterLobby();
        JinterSceneManager.LoadScene(SceneType.DeckSettingScene);
        player.WaitFor<DeckSettingUI>();
        player.Screen.StepSeconds(0.5);
    }

    private static UserInfo User => UserInfo.Instance;

    public void Dispose() => player.Dispose();

    [Fact]
    public void Pictures()
    {
        player.SavePng("deck");
        // Pages are counted from 0, so this is the fourth one, as the picture's name says.
        player.Screen.Click("Page3");
        player.WaitFor<DeckSettingUI>();
        player.Screen.StepSeconds(0.5);
        player.SavePng("deck-4");
        player.Screen.Click("Magician");
        player.Screen.StepSeconds(0.5);
        player.SavePng("hero");
        player.Screen.Click("Skills");
        player.Screen.StepSeconds(0.5);
        player.SavePng("hero-skills");
        player.Screen.Click("SkillAdvice");
        player.Screen.StepSeconds(0.5);
        player.SavePng("skill-help");
        // Closed through its control; the tabs of the hero's window are needed next.
        DeckControl.SkillAdviceUI.Close();
        player.Screen.StepSeconds(0.5);
        player.Screen.Click("Skins");
        player.Screen.StepSeconds(0.5);
        player.Screen.Click("Magician.alt");
        player.Screen.Click("Information");
        player.Screen.StepSeconds(0.8);
        player.SavePng("skins");
        SkinControl.SkinUI.Close();
        player.Screen.StepSeconds(0.5);
        player.Screen.Click("Status");
        player.Screen.StepSeconds(0.5);
        player.Screen.Click("Upgrade");
        player.Screen.StepSeconds(0.5);
        player.SavePng("upgrade");
        // Shows the result of an upgrade without making one: the hero and its present values are
        // handed straight to the view, so no pieces or gold are needed.
        DeckControl.CharacterUpgradePopup.Current!.CharacterUpgrade.Setup(User.CharacterUpgradedDatas[0], HeroStats.Of(User.CharacterUpgradedDatas[0]));
        player.Screen.StepSeconds(1.5);
        player.SavePng("upgrade-2");
        DeckControl.CharacterUpgradePopup.Close();
        // Opens the book directly, without the way through the settings.
        BookControl.Open();
        player.Screen.StepSeconds(0.5);
        player.SavePng("book");
        player.Screen.Click("Sets");
        player.Screen.StepSeconds(0.5);
        player.SavePng("book-2");
        player.Screen.Click("Dragon");
        player.Screen.StepSeconds(0.5);
        player.SavePng("book-set");
        player.Screen.Click(player.Find<BookUISetEffectInformationUI>()!.Descendants().OfType<BookUIItem>().First());
        player.Screen.StepSeconds(0.5);
        player.SavePng("book-item");
    }
}
