/*
 * Builds the parts of the war lobby: the banners of the two clans, the player's own decks and the
 * rows of opponents. A banner is laid out once for the left side and mirrored for the enemy, then
 * filled from a WarSide. Both kinds of deck panel leave drawing the heroes to ClanWarLobbyUIItem.
 * An opponent's row shows either a button to challenge or the result, depending on the State of
 * that member, and passes a click to the action it was given.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Text;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>The banner of a clan: what the player wants to compare stands in the middle of the screen, on both sides.</summary>
public sealed class ClanWarLobbyClanData : Node
{
    private readonly Picture symbol;
    private readonly Label clanLevel = new Label(Texts.Outlined.Sized(18).Centred).Stretched(4, 0, 4, 0);
    private readonly Label clanName;
    private readonly Label clanPoint;
    private readonly Label clanResult;

    public ClanWarLobbyClanData(bool isEnemy)
    {
        this.Sized(616, 112);
        // Name and record are aligned to the outer edge of the screen, the points to the inner
        // one, so that the points of both clans stand close to each other.
        var outer = isEnemy ? HorizontalAlign.Right : HorizontalAlign.Left;
        var inner = isEnemy ? HorizontalAlign.Left : HorizontalAlign.Right;
        symbol = new Picture().At(Mirror(10, 92), 9, 92, 92);
        clanName = new Label(Texts.Outlined.Plain with { Size = 26, Align = outer }).At(Mirror(114, 280), 12, 280, 42);
        clanPoint = new Label(Texts.Outlined with { Size = 36, Align = inner, Colour = Colours.Gold }).At(Mirror(396, 160), 28, 160, 56);
        clanResult = new Label(Texts.Caption with { Align = outer }).At(Mirror(190, 204), 56, 204, 32);
        var tag = new Picture("ui", "tag-violet").At(Mirror(114, 66), 56, 66, 32);
        tag.Add(clanLevel);
        Add([new Picture("ui", isEnemy ? "clan-banner-enemy" : "clan-banner-own").Stretched(), symbol, clanName, tag, clanResult, clanPoint]);

        // Gives the left edge of a part on either banner. The symbol at 10 with a width of 92
        // moves to 616 - 10 - 92 = 514 for the enemy, which leaves the same 10 units at the other
        // edge.
        float Mirror(float x, float width) => isEnemy ? 616 - x - width : x;
    }

    public void Setup(WarSide side)
    {
        symbol.Sprite = AtlasControl.GetCommonIcon(AtlasControl.CLAN_SYMBOL + side.MarkIndex);
        clanLevel.Text = $"Lv.{side.Level}";
        clanName.Text = side.Clan.ClanName;
        clanPoint.Text = MainControl.ParseProperty(side.Clan.Point);
        clanResult.Text = StringsHelper.GetMessage(Message.ClanWarResult, side.Clan.Win, side.Clan.Lose);
    }
}

/// <summary>The player's decks as they stand beside the opponents.</summary>
public sealed class ClanWarLobbyDeckItem : StoredDeckPanel
{
    private readonly ClanWarLobbyUIItem heroes = new ClanWarLobbyUIItem(97, 60).At(20, 66);

    /// <summary>
    /// Only adds the row of heroes to the panel; the deck arrives through ShowDeck.
    /// </summary>
    public ClanWarLobbyDeckItem(string icon) : base(icon, 584, 152) => Add(heroes);

    protected override void ShowDeck(int accountLevel, List<AutoSettingCharacterData> deck) => heroes.SetDeck(accountLevel, deck);
}

/// <summary>A member of the other clan: to be challenged, or how it went.</summary>
public sealed class ClanWarLobbyOpponentDeckItem : View
{
    /// <summary>
    /// Has no width of its own here, because Arrange measures the text to place the level after it.
    /// </summary>
    private readonly Label nickname = new Label(Texts.Body.Plain).At(20, 8, 0, 34);
    private readonly Label level = new Label(Texts.Caption.Coloured(Colours.Gold)).At(0, 8, 90, 34);
    private readonly ClanWarLobbyUIItem heroes = new ClanWarLobbyUIItem(65, 52).At(18, 42);
    /// <summary>
    /// Shares its place with challenge. Setup activates at most one of them, and both do the same;
    /// they differ in their look and in their name.
    /// </summary>
    private readonly Button next = new Button(Looks.Gold).At(422, 22, 148, 72).Named("ChallengeNext");
    private readonly Button challenge = new Button(Looks.Green).At(422, 22, 148, 72).Named("Challenge");
    private readonly ColourBox dimGO = new ColourBox(Colours.Night.WithAlpha(0x9e), 14).At(2.5f, 2.5f, 579, 110);
    private readonly Label result = new Label(Texts.Outlined.Sized(26).Centred).At(426, 44, 144, 44);

    protected override Node Build()
    {
        next.Label.Style = Texts.Button.Sized(22);
        challenge.Label.Style = Texts.Button.Sized(22);
        return new Node { new Picture("ui", "row").Stretched(), nickname, level, heroes, dimGO, result, next, challenge }.Sized(584, 116);
    }

    /// <param name="isNext">The first one who is still to be fought.</param>
    public void Setup(ClanWarUserData opponent, bool isNext, Action<ClanWarUserData> attack)
    {
        nickname.Text = opponent.Nickname;
        level.Text = $"LV.{opponent.AccountLevel}";
        heroes.SetDeck(opponent.AccountLevel, opponent.Deck);
        // A member not fought yet can be challenged, and so can one whose state is Walkover. All
        // other states count as settled: the row is dimmed, shows the result and has no button.
        var isOpen = opponent.State is BattleResult.None or BattleResult.Walkover;
        result.Text = isOpen ? "" : PopupBattleEnd.GetText(opponent.State);
        // Only the colour is replaced, so size and alignment survive however often the row is set
        // up.
        result.Style = result.Style.Coloured(opponent.State switch
        {
            BattleResult.Win => Colours.Good,
            BattleResult.Lose => Colours.Bad,
            _ => Colours.Cream,
        });
        dimGO.Active = !isOpen;
        next.Active = isOpen && isNext;
        challenge.Active = isOpen && !isNext;
        next.Text = challenge.Text = StringsHelper.GetMessage(Message.ClanWarChallenge);
        // Bound in Setup because Attack holds on to the opponent and the action of this very call.
        On(next, Attack);
        On(challenge, Attack);

        void Attack()
        {
            SoundManager.PlayClickLevel2();
            attack(opponent);
        }
    }

    /// <summary>
    /// Puts the level 14 units behind the nickname, but counts no more than 270 for the name. A
    /// text 100 wide gives 20 + 100 + 14 = 134; one of 400 gives 304, so the level ends at 394,
    /// before the buttons at 422.
    /// </summary>
    protected override void Arrange() => level.X = nickname.X + Math.Min(nickname.TextSize.Width, 270) + 14;
}
