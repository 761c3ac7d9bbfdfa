/*
 * Shows the bracket of the season in the middle, a clan panel on either side, and buttons for the
 * rewards and for the lobby of the rank war. Setup has to run before Show, as it clears the
 * bracket, hides Enter and fills both panels with empty teams. Show hands the bracket to the
 * table, decides whether Enter is offered, and calls Refresh. Refresh fills both
 * ClanRankWarClanData panels, marks their match in the table and slides the panels in. Each panel
 * lists its members as ClanRankWarClanMemberData rows.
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

/// <summary>A clan of a match with its members.</summary>
public sealed record WarTeam(string ClanName, int MarkIndex, List<ClanWarUserData> Members);

/// <summary>The bracket of the season, and beside it the two clans of one match.</summary>
[View("Prefabs/Main/Clan/ClanRankWar/ClanRankWarUI")]
public sealed class ClanRankWarUI : UIItem
{
    private readonly MenuFrame frame = new("clan");
    private readonly ClanRankWarClanData inClan = new ClanRankWarClanData("clan-head-own").At(16, 96);
    private readonly ClanRankWarClanData outClan = new ClanRankWarClanData("clan-head-enemy").At(944, 96);
    private readonly Label confrontTable = new Label(Texts.Outlined.Sized(26).Centred).At(440, 108, 400, 40);
    private readonly ClanRankWarConfrontTable table = new();
    private readonly Button reward = new Button(Looks.Blue) { Icon = Pieces.Icon("gift", 42) }.At(392, 620, 240, 72).Named("Reward");
    private readonly Button enter = new Button(Looks.Gold) { Icon = Pieces.Icon("battle", 46) }.At(648, 620, 240, 72).Named("Enter");

    public ClanRankWarUI() => FadesOut();

    protected override Node Build() => new Node
    {
        frame, inClan, outClan, Pieces.Window(352, 96, 576, 608), confrontTable, new Radiance(640, 268, 100), Pieces.Icon("tournament", 112).At(584, 204), table, reward,
        enter,
    }.Stretched();

    public void Setup()
    {
        frame.Title = StringsHelper.GetMessage(Message.ClanMainRankWar);
        confrontTable.Text = StringsHelper.GetMessage(Message.ClanRankWarConfrontTable);
        reward.Text = StringsHelper.GetMessage(Message.Reward);
        enter.Text = StringsHelper.GetMessage(Message.ClanRankWarEnter);
        table.ClearClanData();
        SetEnter(false);
        // Teams without members switch both panels to the faded clan icon, which stands there
        // until Show brings real ones.
        Refresh(new WarTeam("", 0, []), new WarTeam("", 0, []));
        On(frame.Back, static () => GoTo(SceneType.MainScene));
        On(enter, static () => GoTo(SceneType.ClanRankWarLobbyScene));
        On(reward, SoundManager.WithClickLevel2(static () => JinterUIManager.ShowPopup<ClanRankWarRewardUI>().Setup()));
    }

    /// <summary>
    /// Plays the click itself, so the handlers that use it aren't wrapped in WithClickLevel2 as the
    /// one for the rewards is.
    /// </summary>
    private static void GoTo(SceneType scene)
    {
        SoundManager.PlayClickLevel2();
        JinterSceneManager.LoadSceneAsync(scene);
    }

    /// <param name="day">The round that is fought now.</param>
    public void Show(Bracket bracket, int day, string ownClan, WarTeam one, WarTeam other)
    {
        // Comes before Refresh, which marks the two clans in the bracket that is set here.
        table.Setup(bracket, day, ownClan, ClanRankWarControl.LoadClanRankingWarMatchClanInfoAsync);
        // Only the first team is compared, so a caller has to pass the player's own clan as that
        // one. Without the check of the length, an empty ownClan would equal the name of an empty
        // team and Enter would be offered.
        SetEnter(one.ClanName.Length > 0 && one.ClanName == ownClan);
        Refresh(one, other);
    }

    /// <summary>Only for those whose clan is still in.</summary>
    private void SetEnter(bool isIn)
    {
        enter.Active = isIn;
        // Keeps what is shown centred under the window, whose middle is at 352 + 576 / 2 = 640.
        // Alone, the button runs from 520 to 760; with Enter beside it, the pair runs from 392 to
        // 888.
        reward.X = isIn ? 392 : 520;
    }

    /// <summary>
    /// Changes the match beside the bracket but leaves the Enter button as it was, since that is
    /// set only by Setup and Show.
    /// </summary>
    public void Refresh(WarTeam one, WarTeam other)
    {
        inClan.Setup(one);
        outClan.Setup(other);
        table.Mark(one.ClanName, other.ClanName);
        // Each panel starts 12 units outside its place (4 against 16, 956 against 944) and
        // invisible, so that the clip can move both inwards while they fade in. As the start is
        // set on every call, a repeated Refresh plays the same entrance again.
        inClan.X = 4;
        outClan.X = 956;
        inClan.Alpha = outClan.Alpha = 0;
        this.Play(Clip.Together(inClan.MoveTo(16, 96, 0.14f), outClan.MoveTo(944, 96, 0.14f), inClan.FadeTo(1, 0.14f), outClan.FadeTo(1, 0.14f)), unscaled: true);
    }

    private sealed class ClanRankWarClanData : Node
    {
        private readonly Picture symbol = new Picture().At(8, 4, 62, 62);
        private readonly Label clanName = new Label(Texts.Outlined.Plain.Sized(24)).At(78, 12, 206, 44);
        /// <summary>
        /// Holds all that needs a team. Setup shows either this or outGO, never both.
        /// </summary>
        private readonly Node inGo = new Node().Stretched();
        private readonly Picture outGO = Pieces.Icon("clan", 96).At(112, 250);
        private readonly ScrollList<ClanRankWarClanMemberData> members =
            new ScrollList<ClanRankWarClanMemberData> { Gap = 6, FadesInto = Colours.Plum }.At(12, 92, 296, 496);

        public ClanRankWarClanData(string head)
        {
            this.Sized(320, 608);
            inGo.Add([new Picture("ui", head).At(12, 12), new Node { symbol, clanName }.At(12, 12), members]);
            outGO.Alpha = 0.28f;
            Add([Pieces.Window(0, 0, 320, 608), inGo, outGO]);
        }

        public void Setup(WarTeam team)
        {
            // The members decide whether there is a team, not the name. With an empty list the
            // symbol and the name are still set below, but stay hidden along with this node.
            inGo.Active = team.Members.Count > 0;
            outGO.Active = !inGo.Active;
            symbol.Sprite = AtlasControl.GetCommonIcon(AtlasControl.CLAN_SYMBOL + team.MarkIndex);
            clanName.Text = team.ClanName;
            // The list is reused from match to match, so it would otherwise keep the scroll
            // position of the clan before.
            members.Offset = 0;
            members.Fill(team.Members, static (row, member) => row.Setup(member));
        }
    }

    private sealed class ClanRankWarClanMemberData : View
    {
        private const int HeroesOfDeck = GameContents.StoredDecks.StoredDeck.Heroes;

        private readonly Picture ground = new Picture().Stretched();
        private readonly Label userName = new Label(Texts.Outlined.Plain).At(14, 8, 156, 32);
        private readonly Label contributionPoint = new Label(Texts.Outlined.Coloured(Colours.Gold).Right).At(210, 8, 72, 32);
        private readonly ClanWarLobbyUIItem atkDecks = new ClanWarLobbyUIItem(43.5f, 39).At(30, 42);
        private readonly ClanWarLobbyUIItem defDecks = new ClanWarLobbyUIItem(43.5f, 39).At(30, 101);

        protected override Node Build() => new Node
        {
            ground, userName, Pieces.Icon("clan-point", 28).At(180, 10), contributionPoint, Pieces.Icon("stat-physical-attack", 23).At(4, 51), atkDecks,
            Pieces.Icon("stat-physical-defence", 23).At(4, 110), defDecks,
        }.Sized(296, 164);

        /// <param name="member">With both decks: the one for attacks comes first.</param>
        public void Setup(ClanWarUserData member)
        {
            ground.Sprite = Pieces.Ui(member.Nickname == OneRoundBattleManager.Nickname ? "row-selected" : "row");
            userName.Text = member.Nickname;
            contributionPoint.Text = MainControl.ParseProperty(member.Point);
            // Gets the whole list, so the deck for attacks has to stand at its front.
            atkDecks.SetDeck(member.AccountLevel, member.Deck);
            // Skipping the first HeroesOfDeck entries leaves the deck for defence. A list that is
            // no longer than one deck gives an empty one here, not an exception.
            defDecks.SetDeck(member.AccountLevel, [.. member.Deck.Skip(HeroesOfDeck)]);
        }
    }
}
