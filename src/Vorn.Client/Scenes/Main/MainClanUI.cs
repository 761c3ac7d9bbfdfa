/*
 * Builds the clan's side of the lobby and keeps it in step with the player's membership. Build
 * lays the nodes out once, Setup writes the texts, shows the current state and binds the clicks,
 * and Refresh repeats only the part that depends on UserInfo. A null ClanData means that the
 * player has no clan, and it decides which buttons show and what a click may open. MainSceneUI
 * shows and hides the whole view and slides its Cards, so their X belongs to that animation once
 * the lobby runs.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>The lobby's other side: what a player does together with the clan.</summary>
public sealed class MainClanUI : View
{
    /// <summary>
    /// Lies in the same place as clanInformation; SetClan keeps exactly one of the two active.
    /// </summary>
    private readonly Button clanList = new Button(Looks.Gold with { Label = Texts.Button }).At(548, 212, 184, 72).Named("ClanList");
    private readonly Button clanInformation = new Button(Looks.Blue).At(548, 212, 184, 72).Named("ClanInformation");
    private readonly Label clanName = new Label(Texts.Outlined.Sized(24).Centred.Coloured(Colours.Gold).Plain).At(520, 288, 240, 34);
    private readonly Button clanDungeon = new Button(Looks.Gold) { Icon = Pieces.Icon("clan-dungeon", 56) }.At(472, 544, 336, 80).Named("ClanDungeon");
    private readonly Button clanDungeonInformation = new Button(Looks.RoundBlue) { Icon = Pieces.Icon("info", 32) }.At(816, 552, 64, 64);
    /// <summary>
    /// The bright icons, one for each entry a player can have. The slots are null until Build fills
    /// them, so UpdateClanDungeonCount may run only after that.
    /// </summary>
    private readonly Picture[] clanDungeonCountGO = new Picture[Consts.MaxClanDungeonChance];
    private readonly ModeCard clanWar = new ModeCard("rose", "battle").At(976, 104).Named("ClanWar");
    private readonly ModeCard rankWar = new ModeCard("violet", "ranking").At(976, 204).Named("RankWar");
    private readonly ModeCard clanShop = new ModeCard("ember", "shop").At(976, 304);
    private readonly Button back = new Button(Looks.Blue) { Icon = Pieces.Icon("back", 40) }.At(976, 408, 288, 84).Named("Back");

    public MainClanUI()
    {
        this.Stretched();
        BuildOnce();
    }

    /// <summary>What slides in and out at the right edge.</summary>
    public IReadOnlyList<Node> Cards => [clanWar, rankWar, clanShop, back];

    protected override Node Build()
    {
        var entries = new Picture("ui", "pill").At(553, 514, 174, 40);
        for (var i = 0; i < clanDungeonCountGO.Length; i++)
        {
            // A dim icon stays beneath each bright one, at the same spot, so hiding the bright one
            // leaves a spent entry visible. The icons stand 38 apart: the first at 13, the second
            // at 51, the third at 89.
            var used = Pieces.Icon("energy", 34).At(13 + i * 38, 2);
            used.Alpha = 0.25f;
            entries.Add(used);
            entries.Add(clanDungeonCountGO[i] = Pieces.Icon("energy", 34).At(13 + i * 38, 2));
        }

        return new Node
        {
            new Scenery("clan", 1.04f, -98), new Shade(96, 0, Colours.Night.WithAlpha(217)),
            new LobbyHero("Knight", 428, 516, 0.56f), new LobbyHero("Valkyrie", 856, 516, -0.56f), Pieces.Icon("clan-point", 112).At(584, 98),
            clanList, clanInformation, clanName, clanDungeon, clanDungeonInformation, entries, clanWar, rankWar, clanShop, back,
        }.Stretched();
    }

    public void Setup()
    {
        SetTranslation();
        Refresh();
        On(clanList, SoundManager.WithClickLevel1(ClanControl.OpenList));
        On(clanInformation, SoundManager.WithClickLevel1(ClanControl.LoadClanInformationAsync));
        On(clanShop, SoundManager.WithClickLevel1(OnClickClanShop));
        On(clanDungeon, OnClickClanDungeon);
        On(clanDungeonInformation, OnClickClanDungeonInformation);
        On(clanWar, static () => ClanWarLobbyControl.Instance.Enter());
        On(rankWar, ClanRankWarControl.Enter);
        // Goes through the lobby that was opened last, and does nothing when there is none or its
        // screen is not open.
        On(back, SoundManager.WithClickLevel1(static () => MainControl.MainScene?.MainSceneUI.Current?.SetMain()));
    }

    private void SetTranslation()
    {
        clanList.Text = StringsHelper.GetMessage(Message.ClanMainClanList);
        clanInformation.Text = StringsHelper.GetMessage(Message.ClanMainClanInformation);
        clanShop.Title.Text = StringsHelper.GetMessage(Message.ClanMainClanShop);
        clanDungeon.Text = StringsHelper.GetMessage(Message.ClanMainClanDungeon);
        clanWar.Title.Text = StringsHelper.GetMessage(Message.ClanMainClanWar);
        rankWar.Title.Text = StringsHelper.GetMessage(Message.ClanMainRankWar);
        back.Text = StringsHelper.GetMessage(Message.ClanMainBack);
        var season = UserInfo.Instance.ClanRankingWarSeasonInfo;
        // Days 0 to 2 share one message and differ in the number put into it: 16, 8 or 4. Day 3
        // has its own message. For any other index the days left decide: 0 leaves the note empty,
        // while 5 gives the waiting notice with 5 in it.
        rankWar.Note.Text = season.TournamentDayIndex switch
        {
            0 => StringsHelper.GetMessage(Message.ClanRankWarIngNotice, 16),
            1 => StringsHelper.GetMessage(Message.ClanRankWarIngNotice, 8),
            2 => StringsHelper.GetMessage(Message.ClanRankWarIngNotice, 4),
            3 => StringsHelper.GetMessage(Message.ClanRankWarFinalNotice),
            _ when season.LeftClanRankingWarSeasonDays == 0 => "", // nobody has planned one
            _ => StringsHelper.GetMessage(Message.ClanRankWarWaitNotice, season.LeftClanRankingWarSeasonDays),
        };
    }

    /// <summary>After the player has joined or left a clan.</summary>
    public void Refresh()
    {
        SetClan();
        UpdateClanDungeonCount();
    }

    public void SetClan()
    {
        // Set first, because the list button and the dungeon button below take their state from
        // this one.
        clanInformation.Active = UserInfo.Instance.ClanData is not null;
        clanList.Active = !clanInformation.Active;
        clanName.Text = UserInfo.Instance.ClanData?.Name ?? "";
        clanDungeon.Enabled = clanInformation.Active; // without a clan, finding one is what to do next
    }

    public void UpdateClanDungeonCount()
    {
        // Lights the icons from the left: with 2 chances, those at index 0 and 1 show and the rest
        // hide. Zero hides them all, and a number above the length of the array simply lights them
        // all.
        for (var i = 0; i < clanDungeonCountGO.Length; i++)
            clanDungeonCountGO[i].Active = UserInfo.Instance.UserResourceData.ClanDungeonChance > i;
    }

    private static void OnClickClanShop()
    {
        if (UserInfo.Instance.ClanData is null)
            Prompts.Tell(Message.CannotEnterClanShop);
        else
            ClanShopControl.Open();
    }

    private static void OnClickClanDungeon()
    {
        SoundManager.PlayClickLevel1();
        // The first obstacle in this order is the one the player hears about: no clan, then no
        // time left this week. HasDungeonEntry comes last, and when it says no, nothing more
        // happens here.
        if (UserInfo.Instance.ClanData is null)
            Prompts.Tell(Message.ClanDungeonEnterClanMember);
        else if (TimeControl.RemainTimeWeekClanDungeon == 0)
            Prompts.Tell(Message.MainClanDungeonEnterNotice);
        else if (ClanControl.HasDungeonEntry())
            ContentsControl.ClanDungeon();
    }

    private static void OnClickClanDungeonInformation()
    {
        SoundManager.PlayClickLevel1();
        ClanControl.OpenDungeonInformation();
    }
}
