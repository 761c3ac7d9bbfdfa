using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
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
    private static readonly (RankCategory Category, Message Tab, Message Title)[] Boards =
    [
        (RankCategory.Tournament, Message.TournamentTitle, Message.TournamentRanking), (RankCategory.Arena, Message.Arena, Message.ArenaRanking),
        (RankCategory.Labyrinth, Message.Labyrinth, Message.LabyrinthRanking), (RankCategory.ClanDungeon, Message.ClanMainClanDungeon, Message.RankClanDungeon),
    ];

    private readonly MenuFrame frame = new();
    private readonly Tab[] tabs;
    private readonly Picture subIcon = new Picture().At(40, 160, 48, 48);
    private readonly Label subTitle = new Label(Texts.Outlined.Sized(26)).At(100, 162, 600, 44);

    private readonly Node commonGO = new Node().Stretched();
    private readonly Label rankLabel = new Label(Texts.Hint.Centred).At(96, 218, 120, 32);
    private readonly Label nicknameLabel = new Label(Texts.Hint).At(216, 218, 240, 32);
    private readonly Label scoreLabel = new Label(Texts.Hint.Right).At(588, 218, 120, 32);
    private readonly Label deckLabel = new Label(Texts.Hint).At(832, 218, 240, 32);
    private readonly ScrollList<RankUIItem> contents = Pieces.List<RankUIItem>(48, 250, 1184, 326, gap: 6);
    private readonly RankUIItem userRank = new RankUIItem().At(48, 604);

    private readonly Node clanDungeonGO = new Node().Stretched();
    private readonly Label clanDungeonRankLabel = new Label(Texts.Body).At(56, 216, 300, 34);
    private readonly Label personalRankLabel = new Label(Texts.Body).At(668, 216, 300, 34);
    private readonly ScrollList<RankClanDungeonUIItem> clanContents = Pieces.List<RankClanDungeonUIItem>(46, 250, 576, 326, gap: 6);
    private readonly ScrollList<RankClanDungeonUIItem> personalContents = Pieces.List<RankClanDungeonUIItem>(658, 250, 576, 326, gap: 6);
    private readonly RankClanDungeonUIItem ownClan = new RankClanDungeonUIItem().At(46, 604);
    private readonly RankClanDungeonUIItem own = new RankClanDungeonUIItem().At(658, 604);

    private RankCategory shown;

    public RankUI()
    {
        FadesOut();
        var group = new ToggleGroup();
        tabs = [.. Boards.Select((board, i) => new Tab(group, 40 + i * 192, 88).Named(board.Category + "Board"))];
    }

    protected override Node Build()
    {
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
            var category = Boards[i].Category;
            tabs[i].Text = StringsHelper.GetMessage(Boards[i].Tab);
            On(tabs[i], isOn =>
            {
                if (isOn)
                    OnClickTab(category);
            });
        }

        tabs[0].SetSilently(true);
        Show(RankCategory.Tournament);
        On(frame.Back, OnClickClose);
    }

    private void OnClickTab(RankCategory category)
    {
        SoundManager.PlayClickLevel1();
        Show(category);
    }

    private async void Show(RankCategory category)
    {
        shown = category;
        subIcon.Sprite = AtlasControl.GetCommonIcon("Rank_Title_" + category);
        subTitle.Text = StringsHelper.GetMessage(Boards.First(board => board.Category == category).Title);
        commonGO.Active = category != RankCategory.ClanDungeon;
        clanDungeonGO.Active = !commonGO.Active;
        contents.Clear();
        contents.Offset = 0;
        userRank.Setup(category, RankControl.MakeOwn(category));
        if (category == RankCategory.ClanDungeon)
        {
            await ShowClanDungeon();
            return;
        }

        if (await RankControl.LoadAsync(category) is not { } rankers || shown != category || RankControl.RankUI.Current != this)
            return; // the player has gone on meanwhile

        contents.Fill(rankers, (row, ranker) => row.Setup(category, ranker));
        var delay = 0f;
        foreach (var row in contents.VisibleRows)
            row.SlideIn(delay += 0.03f);
        if (rankers.FindLast(static ranker => ranker.IsOwn) is { } place)
            userRank.Setup(category, place);
        userRank.SlideIn(delay + 0.03f);
    }

    private async Task ShowClanDungeon()
    {
        clanContents.Clear();
        personalContents.Clear();
        ownClan.SetNone();
        own.SetNone();
        if (await RankControl.LoadClanDungeonAsync() is not { } board || RankControl.RankUI.Current != this)
            return;

        clanContents.Fill(board.ClanRecords, static (row, clan) => row.Setup(clan));
        personalContents.Fill(board.ClanDungeonUserRecords, static (row, player) => row.Setup(player));
        if (UserInfo.Instance.ClanData is null || await RankControl.LoadClanDungeonRanksAsync() is not var (clan, player) || RankControl.RankUI.Current != this)
            return;

        if (clan.Point > 0)
            ownClan.Setup(clan);
        if (player.Point > 0)
            own.Setup(player);
    }

    public override void DisposeUI()
    {
        contents.Clear();
        clanContents.Clear();
        personalContents.Clear();
    }
}
