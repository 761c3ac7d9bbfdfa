/*
 * Leads the player from an unmet stage condition to the screen where it can be met. OnDirectLink
 * picks the method by the type of condition. Most of these reserve finger points for screens by
 * name and then load a scene, while others ask first or only tell how long to wait. Flags in the
 * user's data remember which ways were shown before and shorten them the next time.
 */
using ClientDataContainer;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Message = Vorn.Client.UI.StringsHelper.Message;
using Place = Vorn.Client.Framework.PointIndicationStaticTransform;

namespace Vorn.Client;

/// <summary>The ways from a closed stage to where it can be opened. The first time a finger leads all the way, later only to the door.</summary>
public static class EnterConditionFailureControl
{
    /// <summary>The mail gives pieces enough for the first grades of the heroes that everybody has.</summary>
    private const int HighestGradeByMail = 2;

    private static UserInfo User => UserInfo.Instance;

    private static ClientUserData Shown => UserInfo.Instance.LocalUserData;

    /// <summary>
    /// A condition type without a case does nothing: no scene is loaded and no message appears.
    /// </summary>
    public static void OnDirectLink(StagesTemplate stage)
    {
        switch (stage.EnterCondition.Type)
        {
            case StageEnterCondition.HeroOverStar or StageEnterCondition.CurrentHeroOverStar:
                IndicateToCharacterUpgrade(stage.EnterCondition.Value);
                break;
            case StageEnterCondition.ArenaPlay or StageEnterCondition.ArenaPointOver:
                IndicateToArenaPlay();
                break;
            case StageEnterCondition.LabyrinthPlay or StageEnterCondition.LabyrinthStageClear:
                IndicateToLabyrinthPlay();
                break;
            case StageEnterCondition.ChangeNickname:
                IndicateToChangeNickname();
                break;
            case StageEnterCondition.JoinedClan:
                IndicateToClanJoin();
                break;
            case StageEnterCondition.EquippedAnySkin:
                IndicateToEquipSkin();
                break;
            case StageEnterCondition.EquippedAnySkill:
                IndicateToEquipSkill();
                break;
            case StageEnterCondition.TournamentPlayed or StageEnterCondition.TournamentFirstDone:
                IndicateToTournament();
                break;
        }
    }

    /// <summary>
    /// The key is the name of the screen's class, given by nameof at each call. Reservations are
    /// made before the scene is loaded, since they are meant for screens that are yet to open.
    /// </summary>
    private static void Reserve(string screen, Place place) => PointIndicator.ReserveStaticPointIndication(screen, place);

    private static void ReserveHero() =>
        PointIndicator.ReserveDynamicPointIndication(nameof(DeckSettingUI), PointIndicationDynamicType.DeckSettingReservedHero);

    private static void GoToLobby(Place place)
    {
        Reserve(nameof(MainSceneUI), place);
        JinterSceneManager.LoadScene(SceneType.MainScene);
    }

    // Heroes

    public static void IndicateToCharacterUpgrade(int value)
    {
        // The hero isn't a parameter. It has to be reserved in DeckControl before this is called.
        var id = DeckControl.ReservedIndicatingHeroId;
        // A hero without data counts as -1, below even a need of 0, so it goes to the question for
        // pieces. A hero with 0 earned and 0 needed passes.
        if ((User.GetCharacterUpgradedData(id)?.EarnedExp ?? -1) < CharacterStatHelper.Instance.GetTotalIncreasedExp(id, value))
        {
            AskForPieces(id, value);
            return;
        }

        // Kept in a local because the flag is set just below, and the last line still has to
        // choose the scene by what it was before.
        var isFirst = !Shown.FirstIndicatedUpgraded;
        if (isFirst)
        {
            Reserve(nameof(MainSceneUI), Place.MainDeckSetting);
            User.SetFirstIndicatedUpgraded(true);
        }

        // These three points are reserved on both ways. The first time, the button in the main
        // scene comes before them; later the deck scene is loaded directly.
        ReserveHero();
        Reserve(nameof(CharacterDetailDataUI), Place.CharacterDetailUpgrade);
        Reserve(nameof(CharacterUpgradePopup), Place.CharacterDetailUpgradePopupConfirm);
        JinterSceneManager.LoadScene(isFirst ? SceneType.MainScene : SceneType.DeckSettingScene);
    }

    private static void AskForPieces(int heroId, int value)
    {
        // The mail is offered for heroes of tier 0 up to grade 2. Grade 3 of such a hero leads to
        // the shop, and so does any grade of a hero of another tier.
        var isInShop = value > HighestGradeByMail || TemplateContainer<CharactersTemplate>.Find(heroId).Tier != 0;
        Ask(
            StringsHelper.GetMessage(isInShop ? Message.CurrentlyNeedsPieceGotoShop : Message.CurrentlyNeedsPieceGotoPost, StringsHelper.GetHeroString(heroId)),
            isInShop ? Message.GotoShop : Message.GotoPost, isInShop ? OpenShop : PointAtMail);
    }

    private static void Ask(string text, Message confirm, Action confirmed) => JinterUIManager.ShowConfirm(
        StringsHelper.GetMessage(Message.Notice), text, StringsHelper.GetMessage(confirm), StringsHelper.GetMessage(Message.Cancel), confirmed);

    /// <summary>
    /// Stays on the current screen and only puts the finger on the mail, whereas OpenMail loads the
    /// main scene and opens the mail there.
    /// </summary>
    private static void PointAtMail()
    {
        SoundManager.PlayClickLevel1();
        JinterUIManager.CurrentFingerPoint.Setup(Place.StoryPost);
    }

    private static void OpenShop() => JinterSceneManager.LoadSceneAsync(SceneType.MainScene, static () => ShopControl.Open(ShopPage.Daily));

    private static void OpenMail() => JinterSceneManager.LoadSceneAsync(SceneType.MainScene, MailControl.Open);

    public static void IndicateToEquipSkin()
    {
        // With no skin to put on there is nothing to point at. The flag stays as it is, so the
        // full guidance is still to come once a skin is there.
        if (StoryEnterConditionChecker.FindHeroWithSkin() is null)
        {
            Ask(StringsHelper.GetMessage(Message.CurrentlyNoSkinCheckPost), Message.GotoPost, OpenMail);
            return;
        }

        // Guided before: the deck scene is loaded without any finger.
        if (Shown.FirstIndicatedSkinEquip)
        {
            JinterSceneManager.LoadScene(SceneType.DeckSettingScene);
            return;
        }

        User.SetFirstIndicatedSkinEquip(true);
        Reserve(nameof(MainSceneUI), Place.MainDeckSetting);
        ReserveHero();
        Reserve(nameof(CharacterDetailDataUI), Place.CharacterDetailSkinChange);
        JinterSceneManager.LoadScene(SceneType.MainScene);
    }

    public static void IndicateToEquipSkill()
    {
        // As with skins, the missing requirement is checked before the flag, so being sent to the
        // mail doesn't use up the guidance.
        if (StoryEnterConditionChecker.FindHeroWithSixSkills() is null)
        {
            Ask(StringsHelper.GetMessage(Message.CurrentlyNoSkillGetSkillAfterFirstTournament), Message.GotoPost, OpenMail);
            return;
        }

        if (Shown.FirstIndicatedSkillEquip)
        {
            JinterSceneManager.LoadScene(SceneType.DeckSettingScene);
            return;
        }

        User.SetFirstIndicatedSkillEquip(true);
        Reserve(nameof(MainSceneUI), Place.MainDeckSetting);
        // The finger ends at the hero. Unlike the way to skins, no point is reserved on the hero's
        // own screen.
        ReserveHero();
        JinterSceneManager.LoadScene(SceneType.MainScene);
    }

    // Modes

    public static void IndicateToArenaPlay()
    {
        // The finger on the arena in the main scene comes each time, the one on quick match only
        // the first time.
        Reserve(nameof(MainSceneUI), Place.MainArena);
        if (!Shown.FirstIndicatedArena)
        {
            Reserve(nameof(ContentsUI), Place.MainArenaQuickMatch);
            User.SetFirstIndicatedArena(true);
        }

        JinterSceneManager.LoadScene(SceneType.MainScene);
    }

    public static void IndicateToLabyrinthPlay()
    {
        Reserve(nameof(MainSceneUI), Place.MainLabyrinth);
        // The labyrinth has a flag of its own, so having been led to the arena doesn't shorten
        // this way.
        if (!Shown.FirstIndicatedLabyrinth)
        {
            Reserve(nameof(ContentsUI), Place.MainLabyrinthQuickMatch);
            User.SetFirstIndicatedLabyrinth(true);
        }

        JinterSceneManager.LoadScene(SceneType.MainScene);
    }

    public static void IndicateToChangeNickname()
    {
        // Both steps are pointed at each time. No flag shortens this way.
        Reserve(nameof(MainSceneUI), Place.MainUserData);
        Reserve(nameof(UserDataUI), Place.UserDataChangeNickname);
        JinterSceneManager.LoadScene(SceneType.MainScene);
    }

    public static void IndicateToClanJoin() => GoToLobby(Place.MainClan);

    public static void IndicateToTournament()
    {
        // An empty text means that the match can be entered. Any other text is the wait, which is
        // told instead of leaving the screen.
        var wait = GetTournamentParticipateText();
        if (wait.Length > 0)
            Prompts.Tell(wait);
        else
            GoToLobby(Place.MainTournament);
    }

    /// <summary>How long it takes until the match of the day. Empty when it is open.</summary>
    public static string GetTournamentParticipateText()
    {
        // With a match the time runs to its start, otherwise to the reset of contents, and the
        // message differs accordingly.
        var (remaining, message) = TournamentControl.HasMatch
            ? (TournamentControl.TimeToMatch, Message.StoryWaitTournament)
            : (new TimeSpan(TimeControl.GetContentsResetTicks()), Message.StoryWaitCreateTournament);
        // Only an existing match can be open. Without one, even a remaining time of zero gives a
        // text, so the player isn't led to the tournament.
        if (TournamentControl.HasMatch && remaining <= TimeSpan.Zero)
            return "";

        // TotalHours keeps whole days in the hours: 1 day, 2 hours, 3 minutes and 9 seconds give
        // "26", "03" and "09", where Hours would give 2.
        return StringsHelper.GetMessage(message, ((int)remaining.TotalHours).ToString("D2"), remaining.Minutes.ToString("D2"), remaining.Seconds.ToString("D2"));
    }
}
