/*
 * Lists the opponents that can be challenged, one row each, and passes clicks on to
 * SoloArenaControl. Setup shows the list it is given; the refresh button asks SoloArenaControl for
 * a new one, which comes back through RefreshOpponents. A row fetches nothing: it draws its
 * opponent and hands the same one over when the challenge button is clicked.
 */
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>Whom the player can fight now.</summary>
[View("Prefabs/Main/SoloArena/SoloArenaOpponentListUI")]
public sealed class SoloArenaOpponentListUI : UIItem
{
    private readonly MenuFrame frame = new();
    private readonly Button refresh = new Button(Looks.Blue) { Icon = Pieces.Icon("refresh", 36) }.At(1080, 8, 184, 64).Named("RefreshOpponents");
    /// <summary>
    /// A row of 136 and the gap of 8 take 144, so a height of 568 shows just under four rows.
    /// </summary>
    private readonly ScrollList<SoloArenaOpponentInfo> opponents = new ScrollList<SoloArenaOpponentInfo> { Gap = 8, FadesInto = Colours.Plum }.At(48, 116, 1152, 568);

    public SoloArenaOpponentListUI() => FadesOut();

    protected override Node Build() =>
        new Node { frame, refresh, Pieces.Window(16, 96, 1248, 608), opponents, Pieces.ScrollBar(opponents, 1220, 120, 560) }.Stretched();

    public void Setup(List<SoloArenaOpponent> found)
    {
        frame.Title = StringsHelper.GetMessage(Message.ClanWarChallenge);
        refresh.Text = StringsHelper.GetMessage(Message.Refresh);
        RefreshOpponents(found);
        On(frame.Back, OnClickClose);
        On(refresh, SoundManager.WithClickLevel2(SoloArenaControl.RefreshOpponents));
    }

    /// <summary>
    /// Used for the first list and for later ones, including the one SoloArenaControl requests
    /// after a challenge that failed.
    /// </summary>
    public void RefreshOpponents(List<SoloArenaOpponent> found)
    {
        // Starts from the top again, as the old position means nothing among new opponents.
        opponents.Offset = 0;
        opponents.Fill(found, static (row, opponent) => row.Setup(opponent));
    }

    private sealed class SoloArenaOpponentInfo : View
    {
        private readonly Label rank = new Label(Texts.Outlined.Sized(26).Coloured(Colours.Gold)).At(24, 18, 130, 44);
        private readonly Label point = new Label(Texts.Value).At(62, 70, 90, 36);
        private readonly Label nickname = new Label(Texts.Outlined.Plain.Sized(24)).At(160, 26, 176, 42);
        private readonly Label clanName = new Label(Texts.Body.Coloured(Colours.Lilac).Plain).At(160, 68, 176, 34);
        /// <summary>
        /// A team takes 30 + 26 + 3 * 78 = 290, both take 580, which fits with the margin of 20
        /// into the well of 628.
        /// </summary>
        private readonly SoloArenaDecks decks = new SoloArenaDecks(60, 78).At(20, 14);
        private readonly Button challenge = new Button(Looks.Green).At(988, 24, 148, 84).Named("Challenge");

        protected override Node Build()
        {
            var ground = Pieces.Well(344, 10, 628, 114);
            // Lets the pointer through to the row, since the well is only a background for the
            // faces.
            ground.BlocksPointer = false;
            ground.Add(decks);
            return new Node
            {
                new Picture("ui", "row").Stretched(), rank, Pieces.Icon("trophy", 34).At(22, 70), point, nickname, clanName, ground, challenge,
            }.Sized(1152, 136);
        }

        public void Setup(SoloArenaOpponent opponent)
        {
            rank.Text = StringsHelper.GetMessage(Message.TournamentRank, opponent.User.Rank);
            point.Text = MainControl.ParseProperty(opponent.User.Point);
            nickname.Text = opponent.User.Nickname;
            clanName.Text = opponent.User.ClanName;
            decks.Setup(opponent.Deck);
            challenge.Text = StringsHelper.GetMessage(Message.ClanWarChallenge);
            // The row's opponent serves to name the player; Challenge asks for the deck anew
            // before it fights.
            On(challenge, SoundManager.WithClickLevel2(() => SoloArenaControl.Challenge(opponent)));
        }
    }
}
