/*
 * Shows the season's result one place at a time, with arrows to turn between the four pages.
 * Setting Index is what changes the page: it clamps the value, hides the arrow that leads nowhere
 * and has Show fill the ribbon, the clan and its members from ClanRankWarResultControl. Turn goes
 * through Index as well and adds a short slide. The results must be loaded before Setup, because
 * it shows the first place at once.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>The four best clans of a season, one on each page, with those who have fought for them.</summary>
[View("Prefabs/Main/Clan/ClanRankWar/Result/ClanRankWarResultUI")]
public sealed class ClanRankWarResultUI : UIItem
{
    private readonly MenuFrame frame = new("clan");
    private readonly Label subTitle = new Label(Texts.Outlined.Sized(24).Coloured(Colours.Lilac).Right).At(864, 16, 400, 48);
    private readonly Ribbon result = new(640, 110, isGold: true);
    private readonly Picture crown = Pieces.Icon("crown", 88).At(596, 30);
    /// <summary>
    /// Holds only what slides and fades when a page is turned. Frame, window, ribbon, crown and
    /// arrows stay in place.
    /// </summary>
    private readonly Node page = new Node().Stretched();
    private readonly Label clanName = new Label(Texts.Outlined.Plain.Sized(32)).At(144, 196, 560, 50);
    private readonly Label clanPoint = new Label(Texts.Outlined.Sized(32).Coloured(Colours.Gold).Right).At(1000, 196, 136, 50);
    private readonly ScrollList<ClanRankWarResultMemberData> members =
        new ScrollList<ClanRankWarResultMemberData> { Gap = 8, FadesInto = Colours.Plum }.At(136, 264, 1008, 416);
    private readonly Button left = new Button(Looks.RoundBlue) { Icon = Pieces.Icon("arrow-left", 36) }.At(24, 372, 64, 64).Named("Left");
    private readonly Button right = new Button(Looks.RoundBlue) { Icon = Pieces.Icon("arrow-right", 36) }.At(1192, 372, 64, 64).Named("Right");

    private int index;

    public ClanRankWarResultUI() => FadesOut();

    /// <summary>The place that is shown, from 1.</summary>
    public int Index
    {
        get => index;
        set
        {
            // Keeps the place within 1 to 4, so a step back from 1 gives 1 again.
            var place = Math.Clamp(value, 1, ClanRankWarResultControl.Places);
            // Setting the place that is already shown does nothing, so the list isn't filled again
            // and no notice is repeated.
            if (place == index)
                return;

            index = place;
            left.Active = place > 1;
            right.Active = place < ClanRankWarResultControl.Places;
            Show(place);
        }
    }

    protected override Node Build()
    {
        page.Add([clanName, Pieces.Icon("clan-point", 52).At(936, 194), clanPoint, members]);
        return new Node { frame, subTitle, new Radiance(640, 110, 220), Pieces.Window(104, 152, 1072, 552), crown, result, page, left, right }.Stretched();
    }

    public void Setup()
    {
        frame.Title = StringsHelper.GetMessage(Message.ClanMainRankWar);
        subTitle.Text = StringsHelper.GetMessage(Message.ClanRankWarResultTitle);
        On(frame.Back, SoundManager.WithClickLevel2(static () => JinterSceneManager.LoadSceneAsync(SceneType.MainScene)));
        On(left, () => Turn(-1));
        On(right, () => Turn(1));
        // 0 is no valid place. It makes the next line a real change, without which the setter
        // would return early and leave the page unfilled if place 1 had been shown before.
        index = 0;
        Index = 1;
    }

    private void Turn(int pages)
    {
        SoundManager.PlayClickLevel2();
        Index += pages;
        // The new content is already in place and only its entrance is played: from 12 to the
        // right for the next page, from 12 to the left for the previous one, sliding to 0 while it
        // fades in.
        page.X = 12 * pages;
        page.Alpha = 0;
        page.Play(Clip.Together(page.MoveTo(0, 0, 0.14f), page.FadeTo(1, 0.14f)), unscaled: true);
    }

    private void Show(int place)
    {
        // The first two places have messages of their own; 3 and 4 share one that takes the
        // number.
        result.Title.Text = place switch
        {
            1 => StringsHelper.GetMessage(Message.ClanRankWarResultRank1),
            2 => StringsHelper.GetMessage(Message.ClanRankWarResultRank2),
            _ => StringsHelper.GetMessage(Message.TournamentRank, place),
        };
        // One comparison sets both, so the gold ribbon and the crown appear together and only for
        // the first place.
        result.IsGold = crown.Active = place == 1;
        var clan = ClanRankWarResultControl.GetClanRankWarResult(place);
        clanName.Text = clan?.ClanName ?? StringsHelper.GetMessage(Message.ClanDungeonNoRankRecord);
        clanPoint.Text = MainControl.ParseProperty(clan?.Point ?? 0);
        // The list is shared by all pages, so without this a new page would open where the last
        // one was scrolled to.
        members.Offset = 0;
        // A place without a clan gives an empty list, which also removes the rows of the page
        // before.
        members.Fill((clan?.RankingUserDatas ?? []).OrderBy(static member => member.Rank), static (row, member) => row.Setup(member));
        // Told each time such a page is shown; the page itself already carries the text for no
        // record and a score of 0.
        if (clan is null)
            Prompts.Tell(Message.ClanRankWarNoRecordClan);
    }

    private sealed class ClanRankWarResultMemberData : View
    {
        private readonly Picture ground = new Picture().Stretched();
        private readonly Picture rankIcon = new Picture().At(18, 12, 70, 70);
        private readonly Label rank = new Label(Texts.Outlined.Sized(26).Centred).At(92, 24, 60, 44);
        private readonly Label userName = new Label(Texts.Outlined.Plain.Sized(22)).At(168, 24, 220, 44);
        private readonly Label clanPoint = new Label(Texts.Outlined.Sized(22).Right).At(440, 24, 96, 44);
        private readonly ClanWarLobbyUIItem deckItems = new ClanWarLobbyUIItem(69, 62).At(588, 8);

        protected override Node Build() =>
            new Node { ground, rankIcon, rank, userName, Pieces.Icon("clan-point", 40).At(396, 27), clanPoint, deckItems }.Sized(1008, 96);

        public void Setup(ClanRankingWarResultRankingUserData member)
        {
            // The player's own row is found by nickname and gets the highlighted ground.
            ground.Sprite = Pieces.Ui(member.Nickname == OneRoundBattleManager.Nickname ? "row-selected" : "row");
            rankIcon.Sprite = WarWindow.GetMedal(member.Rank);
            rank.Text = member.Rank.ToString();
            // The colour is set in both cases, so that a row given another member doesn't keep the
            // gold of one of the first three.
            rank.Style = rank.Style.Coloured(member.Rank <= 3 ? Colours.Gold : Colours.Cream);
            userName.Text = member.Nickname;
            clanPoint.Text = MainControl.ParseProperty(member.Point);
            // Heroes and powers are paired by position, and Zip stops at the shorter list: five
            // heroes with four powers show four. Skins are not part of the pairing, so each hero
            // gets NoSkin.
            deckItems.SetDeck([.. member.Decks.Zip(member.CharacterCombatPower, static (hero, power) => (hero, SkinControl.NoSkin, power))]);
        }
    }
}
