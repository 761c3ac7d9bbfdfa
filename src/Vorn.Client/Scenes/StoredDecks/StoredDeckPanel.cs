/*
 * Draws the frame of a stored deck with title, settings button and badge, and leaves the heroes to
 * the derived class through ShowDeck. Setup reads the deck from OneRoundBattleManager, so it has
 * to be called again after a new load.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>One of the player's two stored decks, and the way to its items.</summary>
public abstract class StoredDeckPanel : Node
{
    private readonly Label title = new Label(Texts.Outlined.Sized(24)).At(64, 12, 340, 44);
    private readonly Badge badge;

    protected StoredDeckPanel(string icon, float width, float height)
    {
        this.Sized(width, height);
        Set = new Button(Looks.Blue).At(width - 160, 8, 148, 60).Named("Set");
        badge = new Badge(width - 16, 14);
        Add([Pieces.Well(0, 0, width, height), Pieces.Icon(icon, 40).At(16, 14), title, Set, badge]);
    }

    public Button Set { get; }

    public void Setup(bool isOffense)
    {
        var deck = OneRoundBattleManager.Instance.GetDeck(isOffense);
        title.Text = StringsHelper.GetMessage(isOffense ? Message.ClanWarMyAtkDeck : Message.ClanWarMyDefDeck);
        Set.Text = StringsHelper.GetMessage(Message.Settings);
        Set.Active = deck.Count > 0;
        // TrueForAll is also true for an empty list, so the check of Set.Active keeps the badge
        // off when there is no deck. One hero with an item is enough to turn it off.
        badge.IsOn = Set.Active && deck.TrueForAll(static hero => hero.ItemDatas.Count == 0); // nobody wins bare-handed
        ShowDeck(OneRoundBattleManager.AccountLevel, deck);
    }

    protected abstract void ShowDeck(int accountLevel, List<AutoSettingCharacterData> deck);
}
