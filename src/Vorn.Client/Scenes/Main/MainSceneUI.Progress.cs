/*
 * Adapts the lobby to how far the player has come: which heroes stand in it, which modes are
 * locked and which hints point the way. The methods read UserInfo afresh on each call, so they can
 * be repeated after a change. RefreshLockedStates also writes the lock flags that the click
 * handlers rely on. The two hints are created when first needed, and their fields return to null
 * when they are removed.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>What the lobby shows and hides as the player's story goes on.</summary>
public sealed partial class MainSceneUI
{
    /// <summary>Those that lead the player's deck.</summary>
    public void ShowHeroes()
    {
        // Stops at the shorter of the two lists; with a smaller deck, the remaining heroes keep
        // what they showed before.
        for (var i = 0; i < heroes.Length && i < User.Deck.Count; i++)
            heroes[i].Show(User.Deck[i]);
    }

    public void RefreshLockedStates()
    {
        var progress = StageStars.GetStageProgress(User.StageStars);
        Show(arena, Constants.LockedContents.Arena, ref arenaLocked);
        Show(editDeck, Constants.LockedContents.DeckSetting, ref deckSettingLocked);
        Show(labyrinth, Constants.LockedContents.Labyrinth, ref labyrinthLocked);
        Show(clan, Constants.LockedContents.Clan, ref clanLocked);
        // Has to follow the labyrinth's Show above, which brings labyrinthLocked up to date.
        dailyDungeon.Active = !labyrinthLocked && ContentsControl.DailyMode != ContentsControl.Contents.None; // as hard as the labyrinth

        // What is near should have its pictures when the player turns to it.
        if (!clanLocked)
            mainClanUI.LoadPictures();
        if (!arenaLocked)
            JinterObjectPool.CreatePool<ContentsUI>(1);

        void Show(ModeCard card, Constants.LockedContents contents, ref bool isLocked)
        {
            var shouldBe = progress < Constants.UnlockStageProgress[(int)contents];
            // Compares the old flag with the new state before overwriting it. With an unlock value
            // of 5, progress 4 triggers LOCKED; the first call at 5 triggers UNLOCK, and later
            // ones trigger nothing, so an open card does not play its unlocking again.
            if (shouldBe || isLocked)
                card.LockAnimator.SetTrigger(shouldBe ? ModeCard.LOCKED : ModeCard.UNLOCK);
            isLocked = shouldBe;
        }
    }

    public void ShowCampaignTutorial()
    {
        // The first star of the first stage ends this hint for good; until then the same hint is
        // reused on each call.
        if (User.GetStageStars(Consts.BaseStageId).Stars[0].Completed)
        {
            campaignTutorial?.Destroy();
            campaignTutorial = null;
            return;
        }

        if (campaignTutorial is null)
            mainGO.Add(campaignTutorial = new LobbyHint(640, 168, 560, ""));
        // Hidden until there is a hero to name. An id of 0 means none is chosen yet, and
        // SetTutorialText shows the hint once one is.
        campaignTutorial.Active = false;
        if (User.GetFirstHeroId() != 0)
            SetTutorialText(User.GetFirstHeroId());
    }

    /// <summary>The player has chosen the hero that the story begins with.</summary>
    public void SetTutorialText(int firstHeroId)
    {
        if (campaignTutorial is null)
            return;

        campaignTutorial.Active = true;
        campaignTutorial.Text = StringsHelper.GetMessage(Message.MainCampaignTutorialText, StringsHelper.GetHeroString(firstHeroId));
    }

    /// <summary>Once for each account.</summary>
    public void ShowFirstLabyrinthPieceTutorial()
    {
        var text = StringsHelper.GetMessage(Message.LabyrinthPieceTutorialText);
        if (firstLabyrinthPieceTutorial is { } shown)
            shown.Text = text; // it may speak another language now
        if (User.UserResourceData.PveCards <= Consts.PveCardOpenCost || User.LocalUserData.FirstLabyrinthPieceExplanation
            || firstLabyrinthPieceTutorial is not null)
            return;

        // Marks the account as soon as the hint is made, not when it is removed, so a later visit
        // does not create it again.
        User.SetFirstLabyrinthPieceExplanation(true);
        firstLabyrinthPieceTutorial = new LobbyHint(976, 522, 440, text, isBeside: true);
        mainGO.Add(firstLabyrinthPieceTutorial);
    }

    public void RemoveLabyrinthTutorial()
    {
        firstLabyrinthPieceTutorial?.Destroy();
        firstLabyrinthPieceTutorial = null;
    }

    public override void OnUncovered() => UpdateCurrentFinger();

    public void UpdateCurrentFinger()
    {
        // Leaves a finger that is already showing alone, and points at the campaign only while the
        // story has a stage to guide the player to.
        if (!IsShowingFinger && StoryControl.GetGuidedStage() is not null) // a reserved one leads elsewhere
            JinterUIManager.CurrentFingerPoint.Setup(PointIndicationStaticTransform.MainCampaign);
    }
}
