/*
 * Builds the admin page from groups of buttons and keeps two choices for the test games: the
 * hero's id in currentJob and the places of the skills in chooseSkillSet. The arrows and the skill
 * dialog change them, and the buttons read them at the moment of the click. Build lays the page
 * out, while Setup fills it, wires the header and the hero chooser, and has TestGames fetch the
 * unlocked sets. A test button closes the page, lets TestGames put a game into the session and
 * then loads the battle scene, in that order.
 */
using ClientDataContainer;
using Vorn.Client.Framework;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>The desk of those who make the game: battles at once, pages that are hard to reach, and gifts.</summary>
[View("Prefabs/Main/AdminPage")]
public sealed class AdminPage : UIItem
{
    /// <summary>
    /// Three things at once: the hero at the start, the fallback when the table has no playable
    /// hero, and the border by which RefreshJob tells a step below the first from one past the
    /// last.
    /// </summary>
    private const int FirstJob = 1000;

    private static readonly ButtonLook Big = Looks.Blue with { Label = Texts.Button.Sized(32) };

    private readonly MenuFrame frame = new();
    private readonly Label news = new Label(Texts.Caption).At(252, 12, 470, 56);
    private readonly PropertyUI property = new PropertyUI(hasClanPoint: false).At(608, 12);
    private readonly Button selectJobLeft = new Button(Looks.Blue) { Icon = Pieces.Icon("arrow-left", 44) }.At(24, 72, 92, 92).Named("SelectJobLeft");
    private readonly Button selectJob = new Button(Big).At(124, 72, 368, 92).Named("SelectJob");
    private readonly Button selectJobRight = new Button(Looks.Blue) { Icon = Pieces.Icon("arrow-right", 44) }.At(500, 72, 92, 92).Named("SelectJobRight");
    /// <summary>
    /// An id in the characters table, not a position. It outlasts a closing of the page, because
    /// Setup only checks it again and doesn't reset it.
    /// </summary>
    private int currentJob = FirstJob;
    /// <summary>
    /// Places in the hero's list of skills, not ids of skills, so the choice stays in force when
    /// another hero is selected. The dialog replaces the list as a whole.
    /// </summary>
    private IReadOnlyList<int> chooseSkillSet = [0, 1, 2, 3, 4, 5];

    public AdminPage() => FadesOut();

    /// <summary>
    /// Looked up afresh at each use, so it follows currentJob. Between SelectJob and the check in
    /// RefreshJob it can stand for an entry that isn't playable.
    /// </summary>
    private CharactersTemplate Hero => TemplateContainer<CharactersTemplate>.Find(currentJob);

    protected override Node Build()
    {
        var hero = Group(
            16, 96, "Hero", line: 1, Tool("book", "Skills", OnSetSkillIndex), Tool("heroes", "Hero pieces", () => AdminControl.AddPieces(Hero)),
            Tool("speed", "Double speed", AdminControl.ToggleDoubleSpeed));
        hero.Add([selectJobLeft, selectJob, selectJobRight]);
        // The starters are lambdas, so they take the hero and skills chosen by then, not those at
        // the time of building. The clan dungeon brings its own hero, whose id goes into
        // currentJob and is shown at the next Setup.
        return new Node
        {
            frame, news, property, hero,
            Group(
                648, 96, "Test games", line: 0, TestGame("skull", "Monsters", () => TestGames.StartPVELocal(currentJob, chooseSkillSet)),
                TestGame("battle", "3 against 3", () => TestGames.StartPVPLocal(currentJob, chooseSkillSet)), TestGame("arena", "One fight", TestGames.StartLocalSampleBattle),
                TestGame("daily-dungeon", "Dragon", () => TestGames.StartPVEDragonLocal(currentJob)), TestGame("stat-physical-defence", "Golem", () => TestGames.StartPVEGolemLocal(currentJob)),
                TestGame("clan-dungeon", "Clan dungeon", () => currentJob = TestGames.StartClanDungeon())),
            Group(
                16, 408, "Pages", line: 0, Tool("campaign", "Story", OnClickPVEStory),
                Tool("trophy", "Solo arena", SoloArenaControl.Open), Tool("bag", "Item set-up", OnClickAutoSettingArena),
                Tool("deck", "Edit deck", static () => JinterSceneManager.LoadSceneAsync(SceneType.DeckSettingScene)),
                Tool("friends", "Old decks", static () => AdminControl.Open(AdminControl.OldDecksUI).Setup()),
                TestGame("robot", "Scarecrow", () => TestGames.StartPVEScarecrowLocal(currentJob))),
            Group(
                648, 408, "Gifts", line: 0, Tool("coin", "+10,000", AdminControl.AddGold, Looks.Green), Tool("gem", "+10,000", AdminControl.AddCash, Looks.Green),
                Tool("labyrinth-card", "+1,000", AdminControl.AddPveCards, Looks.Green), Tool("trophy", "+100", static () => AdminControl.ModifyTrophyPoint(100), Looks.Green),
                Tool("trophy", "-100", static () => AdminControl.ModifyTrophyPoint(-100), Looks.Red), Tool("mail", "Mail", AdminControl.AddMail, Looks.Green)),
        }.Stretched();
    }

    /// <param name="line">The first one with tools.</param>
    private static Node Group(float x, float y, string title, int line, params Button[] tools)
    {
        var group = new Node { Pieces.Window(0, 0, 616, 296), new Label(Texts.Outlined.Sized(26)) { Text = title }.At(24, 18, 560, 40) }.At(x, y, 616, 296);
        for (var i = 0; i < tools.Length; i++)
            group.Add(tools[i].At(24 + i % 3 * 192, 72 + (line + i / 3) * 100, 184, 92));
        return group;
    }

    private static Button Tool(string icon, string text, Action use, ButtonLook? look = null)
    {
        // A missing look means blue. The label is changed on a copy, so the shared look stays as
        // it was.
        var tool = new Button((look ?? Looks.Blue) with { Label = Texts.Button.Sized(22) }, text) { Icon = Pieces.Icon(icon, 42), IsIconAbove = true };
        tool.Clicked += () =>
        {
            SoundManager.PlayClickLevel1();
            use();
        };
        return tool;
    }

    /// <summary>The page closes, so that a hasty second click can't change the game while the scene is on its way.</summary>
    private static Button TestGame(string icon, string text, Action start) => Tool(icon, text, () =>
    {
        if (!AdminControl.AdminPage.IsOpen)
            return;

        // The game has to be in the session before the battle scene loads. If start throws, the
        // page is already closed and no scene is loaded.
        AdminControl.AdminPage.Close();
        start();
        JinterSceneManager.LoadScene(SceneType.BattleScene);
    }).Named("StartGame");

    public void Setup()
    {
        frame.Title = "Admin";
        news.Text = "";
        property.Setup();
        // Comes before a game can be started from here, since the fighters get their races and
        // materials from what this call stores.
        TestGames.RefreshSets();
        RefreshJob();
        On(frame.Back, OnClickClose);
        On(selectJob, () => SelectJob(currentJob + 1));
        On(selectJobRight, () => SelectJob(currentJob + 1));
        On(selectJobLeft, () => SelectJob(currentJob - 1));
    }

    public override void DisposeUI() => property.ClearListeners();

    /// <summary>What the last click has done, where no other part of the page shows it.</summary>
    public void Tell(string text) => news.Text = text;

    // The hero who plays the test games

    private void SelectJob(int id)
    {
        // The chooser's buttons aren't made by Tool, so the click sound has to be played here.
        SoundManager.PlayClickLevel1();
        currentJob = id;
        RefreshJob();
    }

    /// <summary>After the last hero comes the first again.</summary>
    private void RefreshJob()
    {
        // The steps count on ids without gaps, and on Find giving an unplayable template for an
        // unknown id. From 1000 a step back gives 999, which is below FirstJob and becomes the
        // last playable hero. A step past the last one is above FirstJob and becomes 1000. The
        // last is found by walking the table up to the first entry that isn't playable.
        if (!Hero.IsPlayableCharacter)
            currentJob = currentJob >= FirstJob ? FirstJob : GetLastUsableJobId();
        selectJob.Text = Hero.StringId;
    }

    /// <summary>Monsters stand behind the heroes in the same table.</summary>
    private static int GetLastUsableJobId() =>
        TemplateContainer<CharactersTemplate>.Values.TakeWhile(static hero => hero.IsPlayableCharacter).LastOrDefault()?.Id ?? FirstJob;

    /// <summary>
    /// The callback runs on OK alone, so Cancel keeps the old choice. An empty choice is possible,
    /// and then the fighter gets the hero's default skills.
    /// </summary>
    private void OnSetSkillIndex() => AdminControl.Open(AdminControl.SkillSet).Setup(Hero, chooseSkillSet, chosen => chooseSkillSet = chosen);

    /// <summary>From there the way leads back to the lobby.</summary>
    private static void OnClickPVEStory()
    {
        AdminControl.Open(AdminControl.TestStoryUI).Setup();
        AdminControl.AdminPage.Close();
    }

    private static async void OnClickAutoSettingArena()
    {
        // The page may have been left while the deck was loading, hence the second look at IsOpen
        // after the wait. When loading fails, nothing further happens.
        if (await OneRoundBattleManager.Instance.LoadDeckAsync() && AdminControl.AdminPage.IsOpen)
            AutoSettingArenaProcessor.Start(isOffense: true, static () => JinterSceneManager.LoadSceneAsync(SceneType.MainScene));
    }
}
