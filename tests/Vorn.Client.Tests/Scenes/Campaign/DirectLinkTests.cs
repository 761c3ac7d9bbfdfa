/*
 * Checks the pointing fingers that lead from a closed stage to the button which fulfils its
 * condition. Each case starts with WalkToTheCampaign, which prepares an account with a hero,
 * pieces and a skin and ends on the campaign map. A link is then called, and the test follows the
 * finger from button to button, comparing what lies under its tip with the expected name. Finger
 * and NameAt do the looking, on the live node tree.
 */
using System.Numerics;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Tests.Scenes.Campaign;

/// <summary>From a closed stage, fingers lead to the button that opens it.</summary>
public sealed class DirectLinkTests : IDisposable
{
    private readonly LobbyScreen player = new(level: AccountAdminLevel.Administrator);

    public void Dispose() => player.Dispose();

    /// <summary>
    /// Each link comes with the names of the buttons in the order in which the finger should visit
    /// them.
    /// </summary>
    public static TheoryData<Action, string[]> Links => new()
    {
        { EnterConditionFailureControl.IndicateToArenaPlay, ["Arena", "QuickMatch"] },
        { EnterConditionFailureControl.IndicateToLabyrinthPlay, ["Labyrinth", "QuickMatch"] },
        { EnterConditionFailureControl.IndicateToChangeNickname, ["UserInformationUI", "ChangeName"] },
        { EnterConditionFailureControl.IndicateToClanJoin, ["Clan"] },
        { EnterConditionFailureControl.IndicateToEquipSkin, ["EditDeck", "Fighter", "Skins"] },
        { () => EnterConditionFailureControl.IndicateToCharacterUpgrade(2), ["EditDeck", "Fighter", "Upgrade", "GradeUp"] },
    };

    /// <summary>A hero who can't rise now isn't pointed at.</summary>
    [Fact]
    public void Without_pieces_the_finger_stays_away_from_the_hero()
    {
        WalkToTheCampaign();
        // This has to follow the walk, because the mail accepted there brings the pieces. Hero
        // 1000 is also the one reserved for the finger.
        UserInfo.Instance.GetCharacterUpgradedData(1000)!.EarnedExp = 0;
        EnterConditionFailureControl.IndicateToEquipSkin();
        player.Screen.WaitUntil(() => Finger() is not null, "The finger at the deck");
        player.Screen.StepSeconds(0.7);
        JinterUIManager.CloseAllPopup();
        player.Screen.WaitUntil(() => Finger() is not null, "The finger at the deck");
        player.Screen.Click(Finger()!.Position);
        player.WaitFor<DeckSettingUI>();
        player.Screen.StepSeconds(1);
        // The finger led into the deck as usual, but there it has to be gone, as no hero is left
        // to point at.
        Assert.Null(Finger());
    }

    [Theory]
    [MemberData(nameof(Links))]
    public void The_finger_leads_there(Action link, string[] buttons)
    {
        WalkToTheCampaign();
        link();
        foreach (var (index, button) in buttons.Index())
        {
            player.Screen.WaitUntil(() => Finger() is not null, "The finger at " + button);
            // Gives the finger time to settle before its position is read.
            player.Screen.StepSeconds(0.7);
            if (index == 0)
                JinterUIManager.CloseAllPopup(); // the lobby has news now and then
            // Asked again because the pause or the closed popups may have taken the finger away,
            // and Finger()! on the next line needs one.
            player.Screen.WaitUntil(() => Finger() is not null, "The finger at " + button);
            var tip = Finger()!.Position;
            if (index > 0)
                player.SavePng($"campaign/link-{buttons[0]}-{button}");
            Assert.Equal(button, NameAt(tip, button));
            // The last button is only looked at, not clicked. For Clan, the single name in its
            // list, nothing is clicked at all.
            if (index < buttons.Length - 1)
                player.Screen.Click(tip);
        }
    }

    private void WalkToTheCampaign()
    {
        player.ChooseHero("Fighter");
        player.OpenDoors();
        player.Start();
        player.WaitFor<MainSceneUI>();
        player.Screen.Click("Mail");
        player.WaitFor<MailUI>();
        player.Screen.Click("AcceptAll"); // pieces, and the first skin
        // The server's answer takes a while. The skin link needs a hero who owns a skin, so the
        // walk waits until one has arrived.
        player.Screen.WaitUntil(static () => UserInfo.Instance.CharacterUpgradedDatas.Exists(static hero => hero.Skins.Count > 0));
        UserInfo.Instance.SetFirstUpgradeExplanation(true);
        RewardControl.RewardBoxUI.Close();
        MailControl.MailUI.Close();
        // Whatever popup is still open would lie over the map and catch the clicks meant for the
        // buttons.
        JinterUIManager.CloseAllPopup();
        JinterSceneManager.LoadScene(SceneType.StoryScene);
        player.WaitFor<StorySceneUI>();
        DeckControl.ReservedIndicatingHeroId = 1000;
    }

    /// <summary>
    /// A finger that is inactive or fully faded stays in the tree but counts as none, so null means
    /// that the player sees no finger.
    /// </summary>
    private ZandorArenaFigerPoint? Finger() =>
        player.Screen.Game.Root.Descendants().OfType<ZandorArenaFigerPoint>().FirstOrDefault(static finger => finger is { ActiveInTree: true, Alpha: > 0 });

    /// <summary>The button may be inside of what bears the name.</summary>
    private string NameAt(Vector2 place, string wanted)
    {
        var hit = player.Screen.Game.Pointer.HitTest(place);
        // Climbs from the node that was hit towards the root, since the hit may be a picture or
        // label deep inside the named button.
        for (var node = hit; node is not null; node = node.Parent)
        {
            if (node.Name == wanted)
                return wanted;
        }

        // Nothing on the way up bears the name. The nearest button, or else the hit itself, is
        // returned so that the failed comparison shows what the finger points at instead.
        Node? button = hit;
        while (button is not null and not Button)
            button = button.Parent;
        return button?.ToString() ?? hit?.ToString() ?? "nothing";
    }
}
