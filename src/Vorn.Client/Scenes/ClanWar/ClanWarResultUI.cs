/*
 * Shows the outcome of a finished clan war: the player's clan on the left, the opponent on the
 * right, each with its points and ranked fighters. ClanWarLobbyControl queues it as a notice when
 * the server sends a result along with the pairing. Setup reads the record from the player's side
 * and reverses the outcome for the other clan. After a walkover a crown and a notice take the
 * place of the right half. Each ClanWarResult ranks its fighters and fills its list with
 * ClanWarResultDeckItem rows.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>How the war before has ended, and who did what for it.</summary>
[View("Prefabs/Main/Clan/ClanWar/ClanWarResultUI")]
public sealed class ClanWarResultUI : WarWindow
{
    private readonly ClanWarResult leftData = new ClanWarResult().At(24, 56);
    private readonly ClanWarResult rightData = new ClanWarResult().At(624, 56);
    /// <summary>
    /// Lies exactly where rightData does, so Setup must show only one of the two.
    /// </summary>
    private readonly Node walkover = new Node().At(624, 56, 584, 524);
    private readonly Label notice = new Label(Texts.Ink.Centred.Wrapped.Sized(24)).At(52, 280, 480, 120);

    public ClanWarResultUI() : base(1232, 604)
    {
        walkover.Add([Pieces.Icon("crown", 144).At(220, 120), notice]);
        Sheet.Add([leftData, rightData, walkover]);
    }

    public void Setup(ClanWarResultData record)
    {
        SetTitle(StringsHelper.GetMessage(Message.ClanWarResultTitle));
        notice.Text = StringsHelper.GetMessage(Message.ClanRankWarWalkoverNotice);
        var isWalkover = record.BattleResult == BattleResult.Walkover;
        walkover.Active = isWalkover;
        rightData.Active = !isWalkover;
        // A walkover is a win for the player's clan, so the left half gets the gold head and the
        // crown.
        leftData.Setup(isWalkover ? BattleResult.Win : record.BattleResult, record.MyClanName, record.MyClanPoint, record.MyClanMemberUserData);
        // Filled after a walkover as well, though it is hidden then.
        rightData.Setup(Reverse(record.BattleResult), record.OpponentClanName, record.OpponentClanPoint, record.OpponentClanUserData);
    }

    /// <summary>
    /// The record tells the result from the player's side. Only a win and a loss change for the
    /// other clan; a draw, for example, stays a draw.
    /// </summary>
    private static BattleResult Reverse(BattleResult result) => result switch
    {
        BattleResult.Win => BattleResult.Lose,
        BattleResult.Lose => BattleResult.Win,
        _ => result,
    };

    /// <summary>One of the two clans.</summary>
    private sealed class ClanWarResult : Node
    {
        private readonly Picture head = new Picture().At(12, 12, 560, 74);
        private readonly Label clanName = new Label(Texts.Outlined.Plain.Sized(24)).At(20, 12, 230, 42);
        private readonly Picture sign = new Picture().At(258, 8, 48, 48);
        private readonly Label result = new Label(Texts.Outlined.Sized(24)).At(314, 12, 130, 42);
        private readonly Label clanPoint = new Label(Texts.Outlined.Sized(24).Right).At(440, 12, 104, 42);
        private readonly ScrollList<ClanWarResultDeckItem> members =
            new ScrollList<ClanWarResultDeckItem> { Gap = 8, FadesInto = Colours.LightRow }.At(12, 94, 560, 418);

        public ClanWarResult()
        {
            this.Sized(584, 524);
            head.Add([clanName, sign, result, clanPoint]);
            Add([Pieces.LightWell(0, 0, 584, 524), head, members]);
        }

        /// <param name="outcome">For this clan.</param>
        public void Setup(BattleResult outcome, string name, int point, List<ClanWarUserData> fighters)
        {
            // Colour and icon complete the names of sprites, so a win uses "button-gold" and
            // "icon-crown". Whatever is neither won nor lost looks like a draw.
            var (colour, icon) = outcome switch
            {
                BattleResult.Win => ("gold", "crown"),
                BattleResult.Lose => ("blue", "skull"),
                _ => ("green", "battle"),
            };
            head.Sprite = Pieces.Ui("button-" + colour);
            sign.Sprite = Pieces.Ui("icon-" + icon);
            result.Text = PopupBattleEnd.GetText(outcome);
            clanName.Text = name;
            clanPoint.Text = MainControl.ParseProperty(point);
            // Starts at the first rank again, even if the list was scrolled for an earlier result.
            members.Offset = 0;
            members.Fill(Rank(fighters), static (row, entry) => row.Setup(entry.Rank, entry.Fighter));
        }

        /// <summary>They come best first. Who has as much as the one before shares the rank.</summary>
        private static List<(int Rank, ClanWarUserData Fighter)> Rank(List<ClanWarUserData> fighters)
        {
            var ranked = new List<(int Rank, ClanWarUserData Fighter)>();
            foreach (var fighter in fighters)
            {
                // No rank is left out after a tie: points of 50, 50 and 30 give the ranks 1, 1 and
                // 2. Each fighter is compared only with the one before, so the list has to be
                // sorted: 50, 30, 50 would give 1, 2 and 3. The check for an empty list also keeps
                // ranked[^1] from throwing on the first fighter.
                var rank = ranked.Count == 0 ? 1 : ranked[^1].Fighter.Point == fighter.Point ? ranked[^1].Rank : ranked[^1].Rank + 1;
                ranked.Add((rank, fighter));
            }

            return ranked;
        }
    }

    private sealed class ClanWarResultDeckItem : View
    {
        private readonly Picture ground = new Picture().Stretched();
        private readonly Picture rankIcon = new Picture().At(10, 16, 52, 52);
        private readonly Label rank = new Label(Texts.Outlined.Sized(18).Centred).At(16, 20, 40, 30);
        private readonly Label nickname = new Label(Texts.Ink.Plain).At(72, 14, 112, 32);
        private readonly Label level = new Label(Texts.InkHint).At(72, 44, 100, 28);
        private readonly Label contributionPoint = new Label(Texts.Ink.Right).At(474, 24, 72, 36);
        private readonly ClanWarLobbyUIItem heroes = new ClanWarLobbyUIItem(48, 45, isOnPaper: true).At(190, 8);

        protected override Node Build() => new Node { ground, rankIcon, rank, nickname, level, heroes, contributionPoint }.Sized(560, 88);

        /// <summary>
        /// The place comes from Rank and not from the position of the row, so several rows can have
        /// the same one.
        /// </summary>
        public void Setup(int place, ClanWarUserData fighter)
        {
            ground.Sprite = Pieces.Ui(fighter.Nickname == OneRoundBattleManager.Nickname ? "row-light-own" : "row-light");
            rankIcon.Sprite = GetMedal(place);
            // As ties share a rank, more than three rows can go without a number: the ranks 1, 1,
            // 2, 2 and 3 leave five of them blank.
            rank.Text = place > 3 ? place.ToString() : ""; // the medals of the best have theirs
            nickname.Text = fighter.Nickname;
            level.Text = $"LV.{fighter.AccountLevel}";
            contributionPoint.Text = MainControl.ParseProperty(fighter.Point);
            heroes.SetDeck(fighter.AccountLevel, fighter.Deck);
        }
    }
}
