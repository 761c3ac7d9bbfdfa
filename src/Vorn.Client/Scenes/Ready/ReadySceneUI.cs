/*
 * Shows the chosen stage with its rounds and missions, the main hero, and the two places for
 * companions that dice fill. The state of the visit lies in ReadyControl: Setup draws all of it,
 * and after a roll the parts that depend on it are drawn again. ReadyControl.Init has to run
 * before Setup. The same screen can be set up more than once, so the rows of icons are emptied
 * before they are filled. New players also get a finger that points to the next step, and before
 * their first star a tutorial on top.
 */
using System.Globalization;
using System.Numerics;
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Client.Utils;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>From top to bottom: what awaits the player, what there is to earn, and who comes along.</summary>
[View("Prefabs/Main/Ready/ReadySceneUI")]
public sealed class ReadySceneUI : UIItem
{
    /// <summary>Those of the screen come first, then those of the fight, while the player reads.</summary>
    private const float SecondsOfOwnPictures = 0.8f;

    /// <summary>
    /// 58 for the icon and 4 for the gap. The rows below take only the gap, which is the step less
    /// the size.
    /// </summary>
    private const float IconStep = PickbanSkillAndDeckIcon.FullSize + 4;

    private readonly MenuFrame frame = new() { TitleWidth = 136 };
    private readonly Label roundText = new Label(Texts.Outlined.Sized(22)).At(20, 0, 120, 68);
    private readonly RoundRow rounds = new RoundRow(56).At(140, 2, 1092, 66);
    private readonly LobbyHero playerFigure = new("Fighter", 212, 600, 0.78f);
    private readonly Label selectHeroName = new(Texts.Outlined.Sized(26));
    /// <summary>
    /// Skills and deck share one spot, and OnDeckButtonClick leaves only one of them active.
    /// </summary>
    private readonly Row gridPlayerSkill = new Row(IconStep - PickbanSkillAndDeckIcon.FullSize).At(24, 643);
    private readonly Row gridPlayerDeck = new Row(IconStep - PickbanSkillAndDeckIcon.FullSize).At(24, 643);
    /// <summary>
    /// Three missions, at y 180, 268 and 356. RefreshMission matches them by index with the stage's
    /// star conditions.
    /// </summary>
    private readonly MissionData[] missionDatas = [.. Enumerable.Range(0, 3).Select(static i => new MissionData(848, isOnCream: false).At(416, 180 + i * 88))];
    /// <summary>
    /// One for each entry of ReadyControl's party, in the same order. They stand 184 apart and are
    /// 176 wide, at x 416, 600 and 784.
    /// </summary>
    private readonly ParticipationCharacterInfoData[] participationCharacterInfoDatas =
        [.. Enumerable.Range(0, 3).Select(static i => new ParticipationCharacterInfoData().At(416 + i * 184, 464))];

    private readonly Button startGame = new Button(Looks.Gold) { Icon = Pieces.Icon("battle", 64) }.At(976, 528, 288, 112).Named("StartGame");
    /// <summary>
    /// Null unless ShowReadyTutorial has made one in this visit.
    /// </summary>
    private CampaignStageTutorialUI? enterTutorial;
    private bool isSkillView = true;

    public ReadySceneUI()
    {
        FadesOut();
        // Starts at 1, because place 0 is the main hero. Its button switches between skills and
        // deck instead of rolling.
        for (var i = 1; i < participationCharacterInfoDatas.Length; i++)
            participationCharacterInfoDatas[i].Button.Icon = Pieces.Icon("dice", 32);
        for (var i = 0; i < participationCharacterInfoDatas.Length; i++)
            participationCharacterInfoDatas[i].Button.Named($"Place{i}");
        participationCharacterInfoDatas[0].Button.Label.Style = participationCharacterInfoDatas[0].Button.Label.Style.Sized(20);
    }

    public UserInformationUI UserInformationUI { get; } = new UserInformationUI().At(264, 6);

    public PropertyUI PropertyUI { get; } = new PropertyUI().At(608, 10);

    private static UserInfo User => UserInfo.Instance;

    protected override Node Build()
    {
        var view = new Node
        {
            frame, UserInformationUI, PropertyUI, new Node { Pieces.Strip(0, 0, 1248, 72), roundText, rounds }.At(16, 92, 1248, 72),
            new Radiance(208, 420, 300), new Picture(Pieces.Ui("pedestal")).At(40, 548, 344, 100), playerFigure,
            new Node { Pieces.Strip(0, 0, 272, 48), new Row(8, 0.5f) { Pieces.Icon("star-on", 34), selectHeroName }.At(8, 0, 256, 46) }.At(72, 180), Pieces.Strip(16, 636, 384, 72),
            gridPlayerSkill, gridPlayerDeck,
        }.Stretched();
        view.Add(missionDatas);
        view.Add(participationCharacterInfoDatas);
        view.Add(startGame);
        return view;
    }

    public static ReadySceneUI Instantiate() => JinterUIManager.AddUI<ReadySceneUI>();

    public void Setup()
    {
        SoundManager.Instance.MusicPlayer.PlayPickBGM();
        SetTransition();
        UserInformationUI.Setup();
        PropertyUI.Setup();
        On(frame.Back, OnClickClose);
        On(startGame, OnClickStartGame);
        // The click sound is wrapped around the method and not played inside it, because Setup
        // calls the same method without a click.
        On(participationCharacterInfoDatas[0].Button, SoundManager.WithClickLevel2(OnDeckButtonClick));
        On(participationCharacterInfoDatas[1].Button, () => OnDiceButton(1));
        On(participationCharacterInfoDatas[2].Button, () => OnDiceButton(2));
        // Right after Init only place 0 holds a hero; the others are -1 and show the hidden face.
        foreach (var (index, hero) in ReadyControl.GetParticipationCharacters().Index())
            participationCharacterInfoDatas[index].Show(hero);

        MakePlayerCharacter();
        RefreshCanSelectDeck();
        RefreshParticipationCharacterButton();
        // Set to the opposite of what is wanted, because the next call flips it and then updates
        // text and rows. In chapter 2, below the limit of 3, this gives false, the call turns it
        // to true, and the skills are shown.
        isSkillView = !ReadyControl.IsCharacterSkillViewChapter();
        OnDeckButtonClick();
        RefreshMission();
        RefreshRound();
        // The finger comes before the tutorial. Both use the same finger, and the tutorial's first
        // page must have the last word on where it points.
        RefreshCurrentFinger();
        ShowReadyTutorial();
        this.Play(Clip.Wait(SecondsOfOwnPictures), MainLayer.PrepareScenery, unscaled: true);
    }

    private void SetTransition()
    {
        // Levels are counted from 0, so the first stage of a chapter is shown as 1.
        frame.Title = StringsHelper.GetMessage(Message.ReadyCurrentStage, ReadyControl.SelectStageLevel + 1);
        startGame.Text = StringsHelper.GetMessage(Message.ReadyStartGame);
        participationCharacterInfoDatas[1].Button.Text = participationCharacterInfoDatas[2].Button.Text = StringsHelper.GetMessage(Message.Dice);
    }

    public override void DisposeUI()
    {
        // Setup attaches listeners on each run, so they are taken off these three views here. The
        // tutorial is destroyed and forgotten, and the next Setup decides anew whether one is
        // needed.
        foreach (var part in new View[] { this, UserInformationUI, PropertyUI })
            part.ClearListeners();
        enterTutorial?.Destroy();
        enterTutorial = null;
    }

    // The main hero

    private void MakePlayerCharacter()
    {
        var hero = ReadyControl.GetChapterCharacter();
        playerFigure.Show(hero.Id);
        // Null when the player has no data for this hero. Then the name stands without a level and
        // the row of skills stays empty.
        var owned = User.GetCharacterUpgradedData(hero.Id);
        selectHeroName.Text = owned is null
            ? hero.NameRef.Get()
            : string.Create(CultureInfo.InvariantCulture, $"{CharacterStatHelper.Instance.GetExternalLevel(owned)} {hero.NameRef.Get()}");
        Clear(gridPlayerSkill);
        foreach (var skill in owned is null ? [] : new CharacterData(owned).Skills)
        {
            var icon = new PickbanSkillAndDeckIcon();
            icon.SetSkillIcon(TemplateContainer<SkillsTemplate>.Find(skill.TemplateId));
            gridPlayerSkill.Add(icon);
        }
    }

    private static void Clear(Node grid)
    {
        // Goes through a copy, so that icons leaving the grid when destroyed don't disturb the
        // loop.
        foreach (var icon in grid.Children.ToArray())
            icon.Destroy();
    }

    private void OnDeckButtonClick()
    {
        isSkillView = !isSkillView;
        // The button names the other view, the one that the next click brings.
        participationCharacterInfoDatas[0].Button.Text = StringsHelper.GetMessage(isSkillView ? Message.DeckCheck : Message.SkillCheck);
        gridPlayerSkill.Active = isSkillView;
        gridPlayerDeck.Active = !isSkillView;
    }

    // Companions

    private void RefreshCanSelectDeck()
    {
        // Drawn again after each roll, since the chosen hero has left the candidates. A hero sent
        // away doesn't return to them.
        Clear(gridPlayerDeck);
        foreach (var hero in ReadyControl.GetCanSelectDecks())
        {
            if (SkinsManager.Instance.GetSkinsTemplate(hero, User.GetCharacterEquipSkinId(hero)) is not { } skin)
                continue;

            var icon = new PickbanSkillAndDeckIcon();
            icon.SetDeckCharacter(skin);
            gridPlayerDeck.Add(icon);
        }
    }

    /// <summary>
    /// Both buttons are checked after a roll for either place, because they share the dice. With
    /// one die left, place 1 filled and place 2 empty, only the button of place 2 works.
    /// </summary>
    private void RefreshParticipationCharacterButton()
    {
        participationCharacterInfoDatas[1].Button.Enabled = ReadyControl.IsCanRollDice(1);
        participationCharacterInfoDatas[2].Button.Enabled = ReadyControl.IsCanRollDice(2);
    }

    private void OnDiceButton(int index)
    {
        // Only this place is blocked while its picture turns; the other can be rolled meanwhile.
        if (participationCharacterInfoDatas[index].IsTurning)
            return; // nobody has seen yet who comes

        SoundManager.PlayClickLevel2();
        // False means that the roll wasn't allowed and nothing has changed, so only the buttons
        // are brought up to date.
        if (ReadyControl.MakeRandomPickCharacter(index))
        {
            // MakeRandomPickCharacter tells only whether it chose, so the hero is read back from
            // the party.
            var chosen = ReadyControl.GetParticipationCharacters()[index];
            BattleManager.Instance.InsertUiEvents(new RollDiceEvent { SelectedCharacter = chosen, Index = index });
            participationCharacterInfoDatas[index].Show(chosen, isNew: true);
            RefreshCanSelectDeck();
            RefreshCurrentFinger();
        }

        RefreshParticipationCharacterButton();
    }

    // The stage

    private void RefreshMission()
    {
        var stage = ReadyControl.GetStagesTemplate();
        var earned = User.GetStageStars(stage.Id).Stars;
        // Conditions and earned stars are read by the same index, so the stage and the player's
        // record both need an entry for each of the three missions.
        for (var i = 0; i < missionDatas.Length; i++)
        {
            missionDatas[i].Setting(stage.StarCondition[i], ReadyControl.GetChapterCharacter());
            if (earned[i].Completed)
                missionDatas[i].MissionDone();
        }
    }

    private void RefreshRound()
    {
        var stage = ReadyControl.GetStagesTemplate();
        // The number of rounds is the number of entries in the stage's enemy list, set larger and
        // in gold by the markup.
        roundText.Text = StringsHelper.GetMessage(Message.ReadyRounds, $"<size=34><color=#ffc94dff>{stage.Enemy.Count}</color></size>");
        rounds.Show(stage);
    }

    // For new players

    private void RefreshCurrentFinger()
    {
        // No place means that no guidance is needed, and a finger left from before is taken away.
        // 0 points to the start button and not to the main hero.
        if (ReadyControl.GetGuidedPlace() is not { } place)
            JinterUIManager.RemoveCurrentFingerPoint();
        else if (place == 0)
            JinterUIManager.CurrentFingerPoint.Setup(PointIndicationStaticTransform.ReadyStart);
        else
            JinterUIManager.CurrentFingerPoint.Setup(participationCharacterInfoDatas[place].Position + new Vector2(108, 184));
    }

    private void ShowReadyTutorial()
    {
        // Asks about the first star of the very first stage, whichever stage is chosen now. Until
        // it is earned, the tutorial comes on each visit.
        if (User.GetStageStars(Consts.BaseStageId).Stars[0].Completed)
            return;

        enterTutorial = (CampaignStageTutorialUI)ViewTemplate.Of(typeof(CampaignStageTutorialUI)).Make();
        Add(enterTutorial);
        // The order is heroes, information, start, as the tutorial's pages expect.
        enterTutorial.Setup(
            StringsHelper.GetMessage(Message.ReadyTutorialText1), StringsHelper.GetMessage(Message.ReadyTutorialText2), StringsHelper.GetMessage(Message.ReadyTutorialText3));
    }

    // Buttons

    protected override void OnClickClose()
    {
        SoundManager.PlayClickLevel1();
        JinterSceneManager.LoadScene(SceneType.StoryScene);
    }

    private static void OnClickStartGame()
    {
        SoundManager.PlayClickLevel1();
        AppsFlyerManager.SendEvent(AppsFlyerManager.EventType.Campaign_Start);
        // The companions are already with StoryProcessor, which got them at each roll. Nothing
        // here asks for filled places: a place never rolled for stays null there, as Init left it.
        ReadyControl.EnterStage();
    }
}
