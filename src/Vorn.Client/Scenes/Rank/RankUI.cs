/*
 * Shows one ranking board at a time, chosen by tabs, with the player's own place in a fixed row
 * below the list. A tab only starts a load in RankControl; when the answer comes, RankControl
 * calls one of the SetRank methods, and these switch the page, icon, title and tab. There are two
 * pages on the same spot, a common one for single lists and one with two lists for the clan
 * dungeon. The field for the shown category is the one truth about what is on screen, and the tabs
 * are set back to it after each load. Setup has to run once the window is in RankControl's holder.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>The boards of the best. The own place stays in sight, in the same columns as the others.</summary>
[View("Prefabs/Main/Rank/RankUI")]
public sealed class RankUI : UIItem
{
    /// <summary>
    /// One tab is made for each entry, and tabs and entries are matched by index from then on, so
    /// the order here is the order on screen. The first entry is the board that opens. Categories
    /// missing here can still be shown through SetRank, but then no tab is lit.
    /// </summary>
    private static readonly (RankCategory Category, Message Tab, Func<Task> LoadAsync)[] Boards =
    [
        (RankCategory.Tournament, Message.TournamentTitle, RankControl.TournamentRankAsync), (RankCategory.Arena, Message.Arena, RankControl.ArenaRankAsync),
        (RankCategory.Labyrinth, Message.Labyrinth, RankControl.LabyrinthRankAsync), (RankCategory.ClanDungeon, Message.ClanMainClanDungeon, RankControl.ClanDungeonRankAsync),
    ];

    private readonly MenuFrame frame = new();
    private readonly Tab[] tabs;
    private readonly Picture subIcon = new Picture().At(40, 160, 48, 48);
    private readonly Label subTitle = new Label(Texts.Outlined.Sized(26)).At(100, 162, 600, 44);

    private readonly Node commonGO = new Node().Stretched();
    /// <summary>
    /// The headings follow the columns of RankUIItem, whose rows start at x 48. Its name at 168
    /// lands at 216, its score ends at 48 + 564 + 96 = 708, which is 588 + 120, and its deck at 784
    /// lands at 832. Move both together.
    /// </summary>
    private readonly Label rankLabel = new Label(Texts.Hint.Centred).At(96, 218, 120, 32);
    private readonly Label nicknameLabel = new Label(Texts.Hint).At(216, 218, 240, 32);
    private readonly Label scoreLabel = new Label(Texts.Hint.Right).At(588, 218, 120, 32);
    private readonly Label deckLabel = new Label(Texts.Hint).At(832, 218, 240, 32);
    private readonly ScrollList<RankUIItem> contents = Pieces.List<RankUIItem>(48, 250, 1184, 326, gap: 6);
    /// <summary>
    /// Stands below the list, which ends at 250 + 326 = 576, so it doesn't scroll away. It has the
    /// list's x to keep the columns in line.
    /// </summary>
    private readonly RankUIItem userRank = new RankUIItem().At(48, 604);

    private readonly Node clanDungeonGO = new Node().Stretched();
    private readonly Label clanDungeonRankLabel = new Label(Texts.Body).At(56, 216, 300, 34);
    private readonly Label personalRankLabel = new Label(Texts.Body).At(668, 216, 300, 34);
    private readonly ScrollList<RankClanDungeonUIItem> clanContents = Pieces.List<RankClanDungeonUIItem>(46, 250, 576, 326, gap: 6);
    private readonly ScrollList<RankClanDungeonUIItem> personalContents = Pieces.List<RankClanDungeonUIItem>(658, 250, 576, 326, gap: 6);
    private readonly RankClanDungeonUIItem ownClan = new RankClanDungeonUIItem().At(46, 604);
    private readonly RankClanDungeonUIItem own = new RankClanDungeonUIItem().At(658, 604);

    /// <summary>
    /// The category whose board is on screen, not the one last clicked. It stays None until the
    /// first board arrives.
    /// </summary>
    private RankCategory shown;

    public RankUI()
    {
        FadesOut();
        var group = new ToggleGroup();
        // Tabs stand 192 apart, so the four begin at 40, 232, 424 and 616.
        tabs = [.. Boards.Select((board, i) => new Tab(group, 40 + i * 192, 88).Named(board.Category + "Board"))];
    }

    protected override Node Build()
    {
        // These three rows are made here and not by a list, so their content is put together by
        // hand before they are placed on their pages.
        userRank.BuildOnce();
        ownClan.BuildOnce();
        own.BuildOnce();
        commonGO.Add([Pieces.Well(36, 212, 1208, 372), rankLabel, nicknameLabel, scoreLabel, deckLabel, contents, userRank]);
        clanDungeonGO.Add([Pieces.Well(36, 212, 596, 372), Pieces.Well(648, 212, 596, 372), clanDungeonRankLabel, personalRankLabel, clanContents, personalContents, ownClan, own]);
        return new Node { frame, Pieces.Window(16, 144, 1248, 560), tabs, subIcon, subTitle, commonGO, clanDungeonGO }.Stretched();
    }

    public void Setup()
    {
        AppsFlyerManager.SendEvent(AppsFlyerManager.EventType.Main_Ranking);
        frame.Title = StringsHelper.GetMessage(Message.Ranking);
        rankLabel.Text = StringsHelper.GetMessage(Message.Rank);
        nicknameLabel.Text = StringsHelper.GetMessage(Message.Nickname);
        scoreLabel.Text = StringsHelper.GetMessage(Message.Score);
        deckLabel.Text = StringsHelper.GetMessage(Message.DeckInfo);
        clanDungeonRankLabel.Text = StringsHelper.GetMessage(Message.RankClanDungeonClan);
        personalRankLabel.Text = StringsHelper.GetMessage(Message.RankClanDungeonPersonal);
        for (var i = 0; i < Boards.Length; i++)
        {
            // Copied for the listener, because a for loop has a single i for all its rounds. Read
            // at the time of a click, it would already be Boards.Length and out of range.
            var load = Boards[i].LoadAsync;
            tabs[i].Text = StringsHelper.GetMessage(Boards[i].Tab);
            On(tabs[i], isOn =>
            {
                // Turning one tab on turns the old one of the group off, and that must not load
                // anything.
                if (!isOn)
                    return;

                SoundManager.PlayClickLevel1();
                Load(load);
            });
        }

        On(frame.Back, OnClickClose);
        // Starts with an empty common page, without icon, title or own row. No board has the
        // category None, so this also turns all tabs off, and the first is then lit by hand while
        // its board is loading.
        SetUI(RankCategory.None);
        tabs[0].SetSilently(true);
        Load(Boards[0].LoadAsync);
    }

    /// <summary>
    /// Runs on its own, as the listeners can't wait for it. With several loads under way, the board
    /// whose answer comes last is the one that stays.
    /// </summary>
    private async void Load(Func<Task> board)
    {
        await board();
        ChooseTab(); // none came: the one before is still there, and its tab with it
    }

    private void ChooseTab()
    {
        // Set silently, since the listener of a tab that is turned on would load its board again.
        for (var i = 0; i < tabs.Length; i++)
            tabs[i].SetSilently(Boards[i].Category == shown);
    }

    private void SetUI(RankCategory category)
    {
        shown = category;
        ChooseTab();
        // The picture's name is built from the enum member's name, so renaming a member in
        // RankCategory also changes which picture is looked up.
        subIcon.Sprite = category == RankCategory.None ? null : AtlasControl.GetCommonIcon("Rank_Title_" + category);
        subTitle.Text = category switch
        {
            RankCategory.Tournament => StringsHelper.GetMessage(Message.TournamentRanking),
            RankCategory.Arena => StringsHelper.GetMessage(Message.ArenaRanking),
            RankCategory.Scarecrow => StringsHelper.GetMessage(Message.ScarecrowRanking),
            RankCategory.Dragon => StringsHelper.GetMessage(Message.DragonRanking),
            RankCategory.Golem => StringsHelper.GetMessage(Message.GolemRanking),
            RankCategory.Labyrinth => StringsHelper.GetMessage(Message.LabyrinthRanking),
            RankCategory.ClanDungeon => StringsHelper.GetMessage(Message.RankClanDungeon),
            _ => "",
        };
        // Exactly one of the two pages is active. None counts as common, but has no own row, as
        // there is no score to show yet.
        commonGO.Active = category != RankCategory.ClanDungeon;
        clanDungeonGO.Active = !commonGO.Active;
        userRank.Active = category != RankCategory.None;
    }

    /// <param name="rankers">The best first.</param>
    public void SetRank(RankCategory category, List<RankControl.RankAssetData> rankers)
    {
        // The page is switched first, then the list goes back to its top and is filled, and only
        // then are there visible rows to animate.
        SetUI(category);
        contents.Offset = 0;
        contents.Fill(rankers, (row, ranker) => row.Setup(category, ranker));
        var delay = 0f;
        // Only rows in sight slide in, each 0.03 seconds after the one above, and the own row
        // comes last. With four rows they wait 0.03 to 0.12 seconds, and the own row 0.15.
        foreach (var row in contents.VisibleRows)
            row.SlideIn(delay += 0.03f);
        // The own row repeats the entry from the list, place included. A player who isn't in it
        // gets a row with place 0, which RankUIItem shows as unranked, with the score the client
        // knows.
        userRank.Setup(category, rankers.FindLast(static ranker => ranker.IsOwn) ?? RankControl.MakeOwn(category));
        userRank.SlideIn(delay + 0.03f);
    }

    /// <summary>The clan dungeon's.</summary>
    public void SetRank(List<ClanDungeonClanRecord> clans, List<ClanDungeonUserRecord> players)
    {
        // The own rows aren't filled here; RankControl sets them right after this call and again
        // when their answers arrive.
        SetUI(RankCategory.ClanDungeon);
        clanContents.Offset = personalContents.Offset = 0;
        clanContents.Fill(clans, static (row, clan) => row.Setup(clan));
        personalContents.Fill(players, static (row, player) => row.Setup(player));
    }

    /// <param name="isActive">Whether the player reads that there is no record yet.</param>
    public void SetClanDungeonClanRankActive(bool isActive) => ownClan.SetNone(isActive);

    /// <inheritdoc cref="SetClanDungeonClanRankActive"/>
    public void SetClanDungeonPersonalRankActive(bool isActive) => own.SetNone(isActive);

    /// <param name="clan">Null without a place.</param>
    public void SetOwnClan(ClanDungeonClanRecord? clan)
    {
        // No place brings back the same note that players without a clan see.
        if (clan is null)
            SetClanDungeonClanRankActive(true);
        else
            ownClan.Setup(clan);
    }

    /// <param name="player">Null without a place.</param>
    public void SetOwn(ClanDungeonUserRecord? player)
    {
        if (player is null)
            SetClanDungeonPersonalRankActive(true);
        else
            own.Setup(player);
    }

    public override void DisposeUI()
    {
        contents.Clear();
        clanContents.Clear();
        personalContents.Clear();
    }
}
