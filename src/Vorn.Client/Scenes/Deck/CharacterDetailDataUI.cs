/*
 * Shows one hero on a page with two tabs, status and skills, and opens the ways to change it:
 * upgrade, skins, skill slots and advice. Setup fills the page and attaches the listeners;
 * DisposeUI takes them off. ShowHero switches to another hero and Refresh takes up new data for
 * the same one, and both end in Show, which redraws everything from the hero field and calls
 * SetSkills. The skill rows are kept and used again from hero to hero, and Level decides at which
 * level they are shown.
 */
using ClientDataContainer;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using EventType = Vorn.Client.AppsFlyerManager.EventType;
using Message = Vorn.Client.UI.StringsHelper.Message;
using TutorialMessage = Vorn.Client.UI.StringsHelper.TutorialMessage;

namespace Vorn.Client;

/// <summary>The page of one hero: who it is, what it can do, and how it gets better.</summary>
[View("Prefabs/Deck/CharacterDetailDataUI")]
public sealed class CharacterDetailDataUI : UIItem
{
    private const string MAX = "MAX";
    private const int LIMIT_LEVEL = Consts.CharacterLimitGrade;
    /// <summary>
    /// Levels count from 0 here but from 1 on the label: 0 to 2 read as 1 to 3, and 3 reads as MAX.
    /// </summary>
    private const int LEVEL_MAX = 3;
    private const int LEVEL_MIN = 0;

    /// <summary>
    /// Indexed by the template's tier after ShowHero has clamped it, in step with Colours.Rarity.
    /// </summary>
    private static readonly ItemTier[] Rarities = [ItemTier.One, ItemTier.Three, ItemTier.Four, ItemTier.Five];

    private readonly MenuFrame frame = new();
    private readonly PropertyUI property = new PropertyUI(hasClanPoint: false, hasTrophy: false).At(608, 10);

    // Who it is

    private readonly Picture light = new Picture("ui", "rays").At(-16, 88, 512, 512);
    private readonly LobbyHero portrait = new("Fighter", 240, 586, 0.84f);
    private readonly Label characterName = new Label(Texts.Outlined.Sized(26)).At(32, 102, 260, 36);
    private readonly Label rarity = new Label(Texts.Outlined.Sized(18)).At(32, 142, 110, 28);
    private readonly GradeMark grade = new GradeMark(Texts.Outlined.Sized(22), 26).At(150, 140);
    private readonly Label description = new Label(Texts.Caption.Centred.Wrapped with { LineHeight = 1.2f, Colour = Colours.Cream }).At(28, 634, 424, 68);
    private readonly Button previous = new Button(Looks.RoundBlue) { Icon = Pieces.Icon("arrow-left", 32) }.At(16, 336).Named("PreviousHero");
    private readonly Button next = new Button(Looks.RoundBlue) { Icon = Pieces.Icon("arrow-right", 32) }.At(400, 336).Named("NextHero");

    // What it can do

    private readonly Tab status;
    private readonly Tab skillTab;
    private readonly Button skin = new Button(new ButtonLook("ui", "tab-off", "tab-on", "tab-off", Texts.Value.Centred.Coloured(Colours.Muted))).At(816, 88, 144, 64).Named("Skins");
    private readonly Node statusPage = new Node().Stretched();
    private readonly Node skillPage = new Node().Stretched();
    private readonly StatLine[] stats;
    private readonly Label skillSet = new Label(Texts.CardTitle).At(508, 444, 500, 34);
    private readonly Button editSkills = new Button(Looks.Blue) { Icon = Pieces.Icon("edit", 40) }.At(1148, 486, 92, 80).Named("EditSkills");
    private readonly SkillSlot[] skillSlots;
    private readonly Node equipSkillSlotTrans = new Node().At(504, 484, 0, 0);
    private readonly ColourBox skillSlotDim = new ColourBox(Colours.Night.WithAlpha(150), 16) { IgnoresPointer = true }.At(-6, -6, 596, 96);

    private readonly Button skillAdvice = new Button(Looks.RoundBlue) { Icon = Pieces.Icon("help", 36) }.At(1196, 80, 60, 60).Named("SkillAdvice");
    private readonly Label dragHint = new Label(Texts.Outlined.Sized(18).Centred.Wrapped).At(968, 92, 220, 48);
    private readonly Button skillLevelDown = new Button(Looks.RoundBlue) { Icon = Pieces.Icon("arrow-left", 28) }.At(1078, 182, 48, 48).Named("SkillLevelDown");
    private readonly Label skillLevel = new Label(Texts.Value.Centred.Coloured(Colours.Gold)).At(1126, 182, 66, 46);
    private readonly Button skillLevelUp = new Button(Looks.RoundBlue) { Icon = Pieces.Icon("arrow-right", 28) }.At(1192, 182, 48, 48).Named("SkillLevelUp");
    private readonly Column contentTrans = new(8);
    private readonly ScrollArea skillList = new ScrollArea { FadesInto = Colours.Plum }.At(504, 268, 700, 422);
    /// <summary>
    /// Grows to the longest list shown so far and never shrinks. Rows beyond the current hero's
    /// skills are inactive, so its Count is not the number of skills on show.
    /// </summary>
    private readonly List<CharacterSkillDataItem> skills = [];

    // How it gets better

    private readonly Picture experienceIcon = new Picture().At(500, 590, 64, 64);
    private readonly Label experienceLabel = new Label(Texts.Body.Coloured(Colours.Lilac)).At(572, 586, 310, 30);
    private readonly HeroPieces experience = new(572, 620, 308, 36);
    private readonly Button upgrade = new Button(Looks.Gold).At(904, 588, 336, 88).Named("Upgrade");
    private readonly Label upgradeText = new(Texts.MainButton.Left);
    private readonly Label upgradeGold = new(Texts.Outlined.Sized(24));
    private readonly Node upgradeCost;

    /// <summary>
    /// What the page shows is read from here, so it must be replaced before Show is called. It is
    /// an empty object until Setup.
    /// </summary>
    private CharacterUpgradedData hero = new();
    private CharactersTemplate template = TemplateContainer<CharactersTemplate>.InvalidData;

    public CharacterDetailDataUI()
    {
        FadesOut();
        var tabs = new ToggleGroup();
        status = new Tab(tabs, 504, 88, 148).Named("Status");
        skillTab = new Tab(tabs, 660, 88, 148).Named("Skills");
        // Two columns of six: the index divided by 6 gives the column and the remainder the row.
        // Index 7 stands at 516 + 362 = 878 across and 176 + 42 = 218 down. The order is that of
        // HeroStats.All, which Show relies on.
        stats = [.. HeroStats.All.Select(static (kind, i) => new StatLine(kind, i % 2 == 0, 516 + i / 6 * 362, 176 + i % 6 * 42))];
        skillSlots = [.. Enumerable.Range(0, Consts.MaxSkillCount).Select(slot => new SkillSlot(slot, DropSkill))];
        upgradeCost = new Row(8) { new Picture("ui", "icon-coin").Sized(36, 36), upgradeGold };
    }

    private static UserInfo User => UserInfo.Instance;

    /// <summary>0 to 3; the list shows the skills as they are at that level.</summary>
    public int Level
    {
        get;
        set
        {
            // Values out of range are pulled to the nearest end, so callers may step past it.
            field = Math.Clamp(value, LEVEL_MIN, LEVEL_MAX);
            foreach (var row in skills)
            {
                // Inactive rows are left over from a hero with more skills; SetSkills gives them
                // the current level when they are needed again.
                if (row.Active)
                    row.Refresh(field);
            }

            SetSkillLevel(field);
        }
    }

    protected override Node Build()
    {
        upgrade.Add(new Row(20, 0.5f) { upgradeText, upgradeCost }.Stretched());
        // The slots hang on a node of their own beside the two pages, so hiding a page does not
        // hide them. ShowPage moves that node instead.
        equipSkillSlotTrans.Add(skillSlots);
        equipSkillSlotTrans.Add(skillSlotDim);
        skillList.Add(contentTrans);
        statusPage.Add([
            Pieces.Well(504, 168, 736, 268), .. stats, skillSet, editSkills,
            experienceIcon, experienceLabel, experience, upgrade,
        ]);
        skillPage.Add([dragHint, skillLevelDown, skillLevel, skillLevelUp, skillList, Pieces.ScrollBar(skillList, 1222, 272, 412)]);
        return new Node
        {
            frame, property, light, new Picture("ui", "pedestal").At(64, 544, 352, 96), portrait, previous, next,
            Pieces.Strip(16, 96, 248, 84), characterName, rarity, grade, Pieces.Strip(16, 628, 448, 80), description,
            status, skillTab, skin, Pieces.Window(480, 144, 784, 568), statusPage, skillPage, equipSkillSlotTrans, skillAdvice,
        }.Stretched();
    }

    public static CharacterDetailDataUI Instantiate() => JinterUIManager.AddAbsoluteUI<CharacterDetailDataUI>();

    public void Setup(CharacterUpgradedData characterData)
    {
        // Sent just as long as the first upgrade has not been explained to the player.
        if (!User.LocalUserData.FirstUpgradeExplanation)
            AppsFlyerManager.SendEvent(EventType.Campaign_Tuto_Touch_HeroDetail);
        AppsFlyerManager.SendEvent(EventType.DeckEditing_HeroInfo);
        SetTransition();
        property.Setup();
        // Comes before the level and the tutorials, since both work on the skill rows that this
        // creates.
        ShowHero(characterData);
        // Every Setup begins at the highest level. The setter also refreshes the rows that
        // ShowHero has just filled with the level from before.
        Level = LEVEL_MAX;
        skillTab.SetSilently(false);
        status.SetSilently(true);
        // The tabs above were set silently, so the page has to be chosen here by hand, without the
        // click sound and the fade of OnClickTab.
        ShowPage(isSkills: false);

        On(frame.Back, OnClickClose);
        On(previous, () => OnClickNeighbour(-1));
        On(next, () => OnClickNeighbour(1));
        On(status, isOn => OnClickTab(isOn, isSkills: false));
        On(skillTab, isOn => OnClickTab(isOn, isSkills: true));
        // Turns the tab on as a click would, so the listener above changes the page.
        On(editSkills, () => skillTab.IsOn = true);
        On(skin, OnClickSkin);
        On(upgrade, OnClickUpgrade);
        On(skillAdvice, OnClickSkillAdvice);
        On(skillLevelUp, OnClickSkillLevelUp);
        On(skillLevelDown, OnClickSkillLevelDown);
        OutGameTutorialControl.CloseTutorialDeck();
        OutGameTutorialControl.OutGameTutorialChangeCharacterUI.Close(); // it comes back another time
        // May call back into SetTutorialSkillPosition, which needs the hero's rows to be there
        // already.
        OutGameTutorialControl.IsTutorialChangeSkill(hero, SetTutorialSkillPosition);
        OutGameTutorialControl.IsTutorialCharacter();
    }

    private void SetTransition()
    {
        frame.Title = StringsHelper.GetMessage(Message.CharacterInformation);
        status.Text = StringsHelper.GetMessage(Message.TutorialStatus);
        skillTab.Text = skillSet.Text = StringsHelper.GetMessage(Message.TutorialSkillSlot);
        skin.Text = StringsHelper.GetMessage(Message.Skin);
        dragHint.Text = StringsHelper.GetMessage(Message.TutorialChangeSkill);
        experienceLabel.Text = StringsHelper.GetMessage(Message.TutorialCharacterPiece);
        upgradeText.Text = StringsHelper.GetMessage(Message.Upgrade);
    }

    public override void DisposeUI()
    {
        ClearListeners();
        // The property bar holds listeners of its own, which ClearListeners on this page is not
        // asked to remove.
        property.ClearListeners();
        EndGuidance();
    }

    /// <summary>It was for the hero that the player looked at.</summary>
    private static void EndGuidance()
    {
        OutGameTutorialControl.OutGameTutorialChangeSkillUI.Close();
        JinterUIManager.RemoveCurrentFingerPoint();
    }

    /// <summary>
    /// The finger belongs to one hero. OnClickNeighbour changes the reserved id as the player leafs
    /// through, and the finger is allowed only while the two ids agree.
    /// </summary>
    public override bool IsFingerPointShowConditionSatisfied() => PointIndicator.ReservedHeroId == DeckControl.ReservedIndicatingHeroId;

    // The hero

    private void ShowHero(CharacterUpgradedData characterData)
    {
        hero = characterData;
        template = TemplateContainer<CharactersTemplate>.Find(hero.TemplateId);
        characterName.Text = template.NameRef.Get();
        description.Text = StringsHelper.GetHeroDescriptionString(template.Id);
        // Keeps the index inside Rarities, 0 to 3, whatever the template says.
        var tier = Math.Clamp(template.Tier, 0, Rarities.Length - 1);
        rarity.Text = StringsTemplate.GetTier(Rarities[tier]);
        rarity.Style = rarity.Style.Coloured(Colours.Rarity[tier]);
        light.Tint = Colours.Rarity[tier].WithAlpha(0x90);
        experienceIcon.Sprite = AtlasControl.GetCommonIcon(AtlasControl.ACQUIRE_ICON_PIECE + template.Tier);
        // Another hero has another list, so it starts from the top; Refresh leaves the player's
        // place alone.
        skillList.NormalizedOffset = 0;
        Show(isNew: true);
    }

    /// <summary>After everything that can change the hero.</summary>
    public void Refresh()
    {
        // Without an entry for this hero in the user's data, the page keeps what it shows.
        if (User.GetCharacterUpgradedData(hero.TemplateId) is not { } current)
            return;

        hero = current;
        Show(isNew: false);
    }

    private void Show(bool isNew)
    {
        // Reads the hero field, so ShowHero and Refresh both set it first. isNew tells the stat
        // lines whether this is a change of hero or new values for the same one.
        portrait.Show(hero.TemplateId);
        var current = CharacterStatHelper.Instance.GetExternalLevel(hero);
        var canRise = current < LIMIT_LEVEL;
        grade.Grade = current;
        experience.Show(hero);
        // Needs both a grade below the limit and what CanLevelUp asks for. The cost depends on the
        // limit alone, so it stays visible while the player cannot upgrade yet.
        upgrade.Enabled = canRise && HeroPieces.CanLevelUp(hero);
        upgradeCost.Active = canRise;
        upgradeGold.Text = MainControl.ParseProperty(CharacterStatHelper.Instance.GetNeedGoldToLevelUp(hero));
        // Pairs line and value by position: HeroStats.Of has to give its values in the order of
        // HeroStats.All. Zip stops at the shorter of the two.
        foreach (var (line, stat) in stats.Zip(HeroStats.Of(hero)))
            line.Show(stat, canRise, isNew);
        SetSkills();
    }

    private void OnClickNeighbour(int step)
    {
        SoundManager.PlayClickLevel1();
        // Has to come before ShowHero, because SetDragHint asks there whether the lesson is still
        // open.
        EndGuidance();
        var heroes = DeckControl.GetOrderCharacterData().ToList();
        var place = heroes.FindIndex(one => one.TemplateId == hero.TemplateId) + step;
        // Adding the count before the remainder joins both ends. With 5 heroes, a step back from 0
        // gives (-1 + 5) % 5 = 4, and a step on from 4 gives 10 % 5 = 0. The chosen skill level
        // stays as it was.
        ShowHero(heroes[(place + heroes.Count) % heroes.Count]);
        PointIndicator.SetReservedHeroId(hero.TemplateId);
    }

    // Its skills

    private void SetSkills()
    {
        // Ids without a valid template drop out and those after them move up: if the second of
        // three is invalid, the third is shown in the second slot.
        var equipped = hero.SkillAlignmentInfo.SkillTemplateIds.ConvertAll(TemplateContainer<SkillsTemplate>.Find).FindAll(static skill => !skill.IsInvalid());
        // Ids equal to DeckControl.Empty are ordinary and not reported. Except also removes
        // duplicates, so an unknown id is logged once.
        foreach (var unknown in hero.SkillAlignmentInfo.SkillTemplateIds.Where(static id => id != DeckControl.Empty).Except(equipped.Select(static skill => skill.Id)))
            Log.Trace($"[CharacterDetailDataUI] SetSkills() SkillsTemplate is Invalid! : {unknown}");
        for (var i = 0; i < skillSlots.Length; i++)
            skillSlots[i].Show(equipped.ElementAtOrDefault(i));
        // Dimmed while the hero has fewer skills than there are slots.
        skillSlotDim.Active = hero.Skills.Count < Consts.MaxSkillCount;
        SetDragHint();

        // Union puts the equipped skills first and drops repeats; move skills and invalid ones
        // from the template are left out. The sort is stable, so owned skills come first and
        // otherwise keep their order. With A and B equipped and owned, and C (not owned), B and D
        // (owned) in the template, the list is A, B, D, C.
        var all = equipped.Union(template.Skills.Where(static skill => !skill.IsInvalid() && skill.SkillCategory != SkillCategoryType.MoveSkill))
            .Select(skill => (Skill: skill, IsOwned: hero.Skills.Exists(known => known.TemplateId == skill.Id))).OrderByDescending(static one => one.IsOwned).ToList();
        // Adds just the rows that are missing. Going from 7 skills to 9 creates two; going back
        // hides them in the loop below.
        for (var i = skills.Count; i < all.Count; i++)
        {
            skills.Add(new CharacterSkillDataItem(ShowTargets));
            contentTrans.Add(skills[i]);
        }

        for (var i = 0; i < skills.Count; i++)
        {
            skills[i].Active = i < all.Count;
            if (i < all.Count)
                skills[i].Setup(all[i].Skill, hero, Level, all[i].IsOwned);
        }
    }

    /// <summary>The lesson says the same.</summary>
    private void SetDragHint() => dragHint.Active = !OutGameTutorialControl.OutGameTutorialChangeSkillUI.IsOpen && DeckControl.IsEquippableSkill(hero);

    private void ShowTargets(bool isShown)
    {
        // Passed to the rows as a callback; it lights or darkens all slots together, whichever row
        // asks.
        foreach (var slot in skillSlots)
            slot.IsLit = isShown;
    }

    /// <summary>
    /// Given to the slots as their callback. What happens to the skill is left to DeckControl; the
    /// cheer and the first-time explanation run when it calls back.
    /// </summary>
    private void DropSkill(CharacterSkillDataItem row, int slotIndex) => DeckControl.DropSkillItem(hero, row.Skill, slotIndex, () =>
    {
        skillSlots[slotIndex].Cheer();
        TryEquipSkillTutorial();
    });

    private static void TryEquipSkillTutorial()
    {
        if (User.LocalUserData.FirstSkillEquipExplanation)
            return;

        // Marked before the explanation is shown, so another drop does not bring it up again.
        User.SetFirstSkillEquipExplanation(true);
        Prompts.Explain(TutorialMessage.FirstSkillEquipExplanation1, TutorialMessage.FirstSkillEquipExplanation10, new(816, 612));
    }

    private void SetSkillLevel(int level)
    {
        Log.Trace($"[CharacterDetailDataUI] SetSkillLevel() skillLevel : {level}");
        skillLevel.Text = level == LEVEL_MAX ? MAX : $"{level + 1}";
        skillLevelDown.Enabled = level > LEVEL_MIN;
        skillLevelUp.Enabled = level < LEVEL_MAX;
    }

    private void OnClickSkillLevelUp()
    {
        SoundManager.PlayClickLevel1();
        // Goes through the setter, which clamps, refreshes the visible rows and updates the label
        // and both arrows.
        Level++;
    }

    private void OnClickSkillLevelDown()
    {
        SoundManager.PlayClickLevel1();
        Level--;
    }

    // The other ways from here

    private void OnClickTab(bool isOn, bool isSkills)
    {
        // Both tabs report here, and the one being turned off has nothing to do. Without this, its
        // page would be shown as well.
        if (!isOn)
            return;

        SoundManager.PlayClickLevel1();
        ShowPage(isSkills);
        var page = isSkills ? skillPage : statusPage;
        // Must follow ShowPage, which sets both pages to full alpha and would undo it.
        page.Alpha = 0;
        this.Play(page.FadeTo(1, 0.14f), unscaled: true);
    }

    /// <summary>Or what the hero can do.</summary>
    public void ShowSkills(bool isShown) => (isShown ? skillTab : status).IsOn = true;

    /// <summary>What could be changed for stands below the six that are in use.</summary>
    private void SetTutorialSkillPosition()
    {
        // The skill page has to be the active one before the list can be arranged and scrolled on
        // it.
        ShowSkills(true);
        skillList.ArrangeTree(); // it goes no further than it knows
        // Rows count from 0, so this is the first one after as many rows as there are slots. The
        // list must hold more rows than that, or the index fails.
        var spare = skills[Consts.MaxSkillCount];
        skillList.ShowPlace(spare.Y, spare.Height);
    }

    /// <summary>The set stands on both: to be seen, and to be changed.</summary>
    private void ShowPage(bool isSkills)
    {
        // Closed before SetDragHint, which keeps the hint hidden while the lesson is open.
        if (!isSkills)
            OutGameTutorialControl.OutGameTutorialChangeSkillUI.Close();
        SetDragHint();
        statusPage.Active = !isSkills;
        skillPage.Active = skillAdvice.Active = isSkills;
        // A page left in the middle of its fade would otherwise come back half transparent.
        statusPage.Alpha = skillPage.Alpha = 1;
        // The slots move up to the top of the window for the skills and stand closer there: the
        // sixth begins at 470 instead of 500.
        equipSkillSlotTrans.Y = isSkills ? 166 : 484;
        for (var i = 0; i < skillSlots.Length; i++)
            skillSlots[i].At(i * (isSkills ? 94 : 100), 0);
    }

    private void OnClickSkin()
    {
        SoundManager.PlayClickLevel1();
        // The page is stored as Current first and then set up through it, so it can already be
        // found there while Setup runs.
        SkinControl.SkinUI.Current = SkinUI.Instantiate();
        SkinControl.SkinUI.Current!.Setup(hero);
    }

    private void OnClickUpgrade()
    {
        SoundManager.PlayClickLevel1();
        AppsFlyerManager.SendEvent(EventType.DeckEditing_HeroInfo_GradeUp);
        // Asks for the grade again and does not rely on the state of the button. At the limit the
        // player gets a notice and no popup is made.
        if (CharacterStatHelper.Instance.GetExternalLevel(hero) >= LIMIT_LEVEL)
        {
            Prompts.Tell(Message.LimitCharacterLevelNotice);
            return;
        }

        DeckControl.CharacterUpgradePopup.Current = CharacterUpgradePopup.Instantiate();
        DeckControl.CharacterUpgradePopup.Current!.Setup(hero);
    }

    private static void OnClickSkillAdvice()
    {
        DeckControl.SkillAdviceUI.Current = SkillAdviceUI.Instantiate();
        DeckControl.SkillAdviceUI.Current!.Setup();
    }
}
