/*
 * Puts the texts of the game's data on a battle screen, one after another, and collects those that
 * TextFaults reports. The single test runs once per language and goes through fighters, items,
 * sets, skills, trades, questions, news and lessons. Every step builds its window, fills it and
 * calls Look, which lets it settle, records faults and closes the popups again. Faults are
 * gathered in one set and asserted at the end, so one run lists them all.
 */
using ClientDataContainer;
using GameContents.Battle.Skills;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Scenes.BattleScene;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Client.Tests.BattleField;
using Vorn.Client.Tests.Scenes;
using static Vorn.Client.UI.StringsHelper;
using ItemContainerType = Vorn.Client.Constants.ItemContainerType;

namespace Vorn.Client.Tests.BattleHud;

/// <summary>Whatever the game's data can put on the screen over a battle, in each language.</summary>
public sealed class HudTextTests : IDisposable
{
    /// <summary>
    /// Lesson texts are recognised by their id alone, in the range from 1,000,000 to 1,009,999.
    /// </summary>
    private const int FirstLessonText = 1_000_000;

    /// <summary>
    /// A set, because the same fault can turn up in many windows; sorted, so that the report reads
    /// the same each time.
    /// </summary>
    private readonly SortedSet<string> faults = [];
    /// <summary>
    /// Created in the test and not in a constructor, since the language is only known there.
    /// </summary>
    private Field field = null!;

    public void Dispose() => field.Dispose();

    [Theory]
    [ClassData(typeof(Languages))]
    public void Every_text_can_be_read(string language)
    {
        field = new Field(["Magician", "Knight", "Archer"], ["Warrior", "Witch", "Ninja"], language);
        // The field comes without the panel, so the test adds one of its own. The canvas for
        // popups is a separate node and has to be added as well.
        var hud = new UIManager(field.Layer);
        field.Screen.Game.Root.Add([hud, hud.PopupCanvas]);
        field.Hero.Unit.ItemInfo.IncreaseGold(1000, canIncrease: false); // not enough for everything
        LookAtFighters(hud);
        LookAtItems();
        LookAtSets();
        LookAtSkills();
        LookAtTrades();
        LookAtQuestions();
        LookAtNews();
        LookAtLessons();
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    private void LookAtFighters(UIManager hud)
    {
        foreach (var fighter in field.Allies.Concat(field.Enemies))
        {
            hud.AddUnit(fighter);
            Open<PopupCharacterDetailInformation>().Init(fighter);
            Look();
        }

        // The last popup is closed by now, so this looks at the panel with all fighters entered
        // and nothing over it.
        Look();
        var board = Open<PopupBattleStatus>();
        field.Allies.ForEach(board.AddUnit);
        field.Enemies.ForEach(board.AddUnit);
        board.OnInitialized();
        Look();
    }

    private void LookAtItems()
    {
        foreach (var (index, item) in TemplateContainer<ItemsTemplate>.Values.Index())
        {
            // All further template ids are set to the item's own, which makes it a merged item, so
            // the window has its parts to show.
            var merged = new ItemData(-1, item.Id) { TID2 = item.Id, TID3 = item.Id, TID32 = item.Id };
            var popup = Open<PopupItemDetail>();
            // Shop and inventory take turns, which covers both forms of the window without opening
            // it twice per item.
            popup.Set(merged, index % 2 == 0 ? ItemContainerType.Shop : ItemContainerType.PopupInventory, default, static () => { }, static _ => { });
            field.Step(20);
            // The names of the parts appear behind this button, so it has to be pressed before
            // looking.
            field.Screen.ClickUnseen(popup.Descendants().First(static node => node.Name == "detail"));
            Look();
        }
    }

    private void LookAtSets()
    {
        // Max stands for no value here: a race is shown with MaterialType.Max and a material with
        // RaceType.Max. Both loops stop before Max, so each window is about exactly one set.
        for (var race = RaceType.Human; race < RaceType.Max; race++)
            Show(race, MaterialType.Max);
        for (var material = MaterialType.Glass; material < MaterialType.Max; material++)
            Show(RaceType.Max, material);

        void Show(RaceType race, MaterialType material)
        {
            Open<PopupSetEffectDetail>().SetUI(race, material, field.Hero, desiredButtonVisible: true, static _ => { });
            Look();
        }
    }

    /// <summary>As new ones, and again when the hero knows them all.</summary>
    private void LookAtSkills()
    {
        var (hero, battle) = (field.Hero.Unit, field.Hero.Unit.Battle);
        // Heroes can share skills, so duplicates are removed before the skills are offered.
        var templates = TemplateContainer<CharactersTemplate>.Values.Where(static one => one.IsPlayableCharacter).SelectMany(static one => one.Skills).Distinct().ToList();
        ShowAll();
        // Replaces the hero's skills with all of them, one level below the highest, so the second
        // pass shows each card as an improvement. This alters the shared hero for the steps that
        // follow.
        hero.GetProperSkillSet().MakeSkills([], templates.ConvertAll(static template => new SkillData(template, Consts.MaxDefaultSkillLevel - 1)), hero, battle);
        ShowAll();

        void ShowAll()
        {
            // Three cards as in a game; the last popup may hold fewer.
            foreach (var offer in templates.Chunk(3))
            {
                var popup = SceneBase.OpenPopup<PopupSkillLevelUp>();
                popup.Init(new SkillLevelUpController(), [.. offer.Select(template => template.Type == SkillType.Passive ? (Skill)new PassiveSkill(template, hero, battle, 0) : new ActiveSkill(template, hero, battle, 0))], static () => { });
                popup.Show();
                Look();
                // This popup came from SceneBase, so it is released there; Look closes the ones
                // that belong to UIManager.
                SceneBase.ReleaseAllPopupResource();
            }
        }
    }

    private void LookAtTrades()
    {
        foreach (var offer in TemplateContainer<StageSpecialTradesTemplate>.Values.Chunk(3))
        {
            var trader = Open<SpecialTradeSelector>();
            // The purchase does nothing, since the texts of the offers are what matters.
            trader.Setup([.. offer.Select(trade => (field.Hero.Unit.GetCharactersTemplate(), trade, (Action)(static () => { }), 1340))]);
            Look();
            trader.Descendants().OfType<SpecialTrade>().First().OnClickBuy();
            trader.Explain(offer[0], GetMessage(Message.GiftWithoutRoom, 1500));
            Look();
        }
    }

    private void LookAtQuestions()
    {
        // The numbers fill the placeholders. The last entry joins three messages with line breaks,
        // which makes it the tallest text in the list.
        string[] questions =
        [
            GetMessage(Message.QuitBattle), GetMessage(Message.YouCanReviveByGem15, 15), GetMessage(Message.StoryTooFewGemsToRevive, 15, 14),
            GetMessage(Message.DoubleSpeedAlert, "1-2"), GetMessage(Message.UnequipHopeItem),
            GetMessage(Message.AlreadyMaxStar), GetMessage(Message.AlreadyHopeItemOtherUser), GetMessage(Message.ToastOfLabyrinthMessage),
            $"{GetMessage(Message.StoryLeftLife, 2)}\n{GetMessage(Message.StorySupportGold, 1500, 750)}\n{GetMessage(Message.StoryRefreshFreeShop, 3)}",
        ];
        foreach (var question in questions)
        {
            UIManager.ShowConfirmAlert(GetMessage(Message.StoryDefeatRound), question, PopupConfirmAlert.PopupType.YesOrNo);
            Look();
        }
    }

    /// <summary>What is told on the field itself and in its log.</summary>
    private void LookAtNews()
    {
        // With names as the game gives them to new players.
        var skill = TemplateContainer<SkillsTemplate>.Values.Select(static skill => StringsTemplate.GetSkillNameString(skill.Id)).MaxBy(static name => name.Length)!;
        // Meant to be as wide as it gets: two names of sixteen characters full of broad letters,
        // the longest skill name in this language and a number of five digits.
        Open<PopupBattleLog>().OnInitialized([.. new[] { Message.LogDamaged, Message.LogHealed }.Select(message => GetMessage(message, "HeroWMQGWMQGWMQG", skill, "HeroMWQGMWQGMWQG", 12345))]);
        Look();

        var header = new PveRoundInformation(new ToastTimer());
        field.Screen.Game.Root.Add(header);
        header.Show();
        // Each of the four round texts is combined with each of the three turn texts, twelve looks
        // in all, because both stand in one header and have to fit together.
        foreach (var round in new[] { GetMessage(Message.StoryNormalRound, 14), GetMessage(Message.StoryBossRound, 12), GetMessage(Message.StoryFinalBossRound, 15), StringsTemplate.GetPveRoundString(120) })
        {
            header.SetRoundText(round);
            foreach (var turn in new[] { StringsTemplate.GetLeftTurnString(30, 30), GetMessage(Message.AnnihilationAfterTurn, 10), GetMessage(Message.SelfDestructionAfterTurn, 10) })
            {
                header.SetTurnText(turn);
                Look();
            }
        }

        LookAtToasts();
    }

    private void LookAtToasts()
    {
        var (timer, next) = (new ToastTimer(), new ToastCampaignRoundInfo());
        field.Screen.Game.Root.Add([timer]);
        Message[] tips =
        [
            Message.NextRoundMonster, Message.NextRound1vs1, Message.NextRoundDungeon, Message.GuidedDescNextRound, Message.GuidedDescBeforeRecon,
            Message.GuidedDescBeforeFinal, Message.GuidedDescOneWinNoLose, Message.GuidedDescNoWinOneLose, Message.GuidedDescFinal,
        ];
        foreach (var tip in tips)
        {
            timer.SetNextRoundDesc(GetMessage(tip));
            timer.Show();
            Look();
        }

        // Hidden before the next window comes, so that the two are not judged together.
        timer.Hide();
        field.Screen.Game.Root.Add(next);
        next.SetStage(TemplateContainer<StagesTemplate>.Find(1024));
        foreach (var tip in new[] { Message.StoryNextRoundMonster, Message.StoryNextRoundBoss, Message.StroyNextRoundFinalBoss })
        {
            // One message is put into another here: the name of the final round fills the gap in
            // the text about trying again.
            next.Show(GetMessage(Message.StoryRetryRound, GetMessage(Message.StoryFinalBossRound, 15)), GetMessage(tip), 14);
            Look();
        }
    }

    /// <summary>The book speaks under an open popup, where there is least room.</summary>
    private void LookAtLessons()
    {
        var board = new TutorialNotice();
        board.BuildOnce();
        // The board is a plain node and no popup of UIManager, so it stays up through all looks
        // and just gets a new text each time.
        board.MoveNoticeBoardToPosition(new(640, 664));
        field.Screen.Game.Root.Add(board);
        // Empty texts are skipped, as there is nothing on them to read.
        foreach (var said in TemplateContainer<StringsTemplate>.Values.Where(static text => text.Id is >= FirstLessonText and < FirstLessonText + 10_000 && text.Get().Length > 0))
        {
            // The placeholder is filled by hand with a name of eight characters before GetMessage
            // handles the finished string.
            board.SetText(GetMessage(said.Get().Replace("{0}", "HeroC6LK", StringComparison.Ordinal)));
            Look();
        }
    }

    private static T Open<T>() where T : PopupBase, new()
    {
        // For popups that are built directly and not opened by the game: the parts must exist
        // before the popup is filled or shown, hence BuildOnce comes first.
        var popup = new T();
        popup.BuildOnce();
        UIManager.SetPopup(popup);
        return popup;
    }

    private void Look()
    {
        // Half a second for the window to open; text that is still moving or growing could be
        // misjudged.
        field.Step(30);
        var found = TextFaults.Find(field.Screen).ToList();
        // The picture is numbered by the faults known before this look. If the first bad window
        // adds two, it is saved as unreadable-0 and the next one as unreadable-2.
        if (found.Count > 0)
            field.SavePng($"../hud/unreadable-{faults.Count}");
        faults.UnionWith(found);
        UIManager.CloseAllPopup();
    }
}
