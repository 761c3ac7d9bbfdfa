/*
 * Shows the hero of one deck slot together with the heroes that could take its place, and saves
 * the exchange the player confirms. SetDeckSlot fills and opens the popup; a click on a candidate
 * runs Ask, which opens UISubstitutePopup beside that candidate. Its OK button invokes the
 * callback stored by Show, which leads to Replace, where a changed copy of the page is saved and
 * onComplete tells the opener. While the popup is open, currentDeck holds the slot marked as
 * chosen, and Choose keeps the field and the mark in step.
 */
using ClientDataContainer;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>One hero of a deck, and those who are free to take over.</summary>
public sealed class UIDeckPopup : Node
{
    private const int Columns = 5;

    private readonly Ribbon characterJobText = new(308, -38);
    private readonly Portrait portrait = new Portrait(168).At(224, 52);
    private readonly Button close = new Button(Looks.Close).At(560, -24).Named("Close");
    private readonly ScrollArea candidates = new ScrollArea { FadesInto = Colours.Cream }.At(24, 244, 568, 344);
    private readonly Grid deckGridLayoutGroup = new Grid(Columns, 8).At(8, 8);
    private readonly UISubstitutePopup substitutePopup = new();
    /// <summary>
    /// The slot that carries the chosen mark, or null. The slot belongs to the page and may be
    /// destroyed while it is held here.
    /// </summary>
    private OldDeckSlot? currentDeck;

    public UIDeckPopup()
    {
        this.Sized(616, 608);
        candidates.Add(deckGridLayoutGroup);
        Add([Pieces.Popup(0, 0, 616, 608), portrait, candidates, characterJobText, close, substitutePopup]);
        close.Clicked += OnCloseButtonClick;
        Pointer.Clicked = _ => OnCloseButtonClick();
    }

    /// <param name="page">On which the slot's hero stands.</param>
    public void SetDeckSlot(OldDeckSlot slot, DeckInfo page, Action onComplete)
    {
        SoundManager.PlayClickLevel1();
        if (slot.Hero.IsInvalid())
        {
            Log.Error($"character template is Invalid! template id : {slot.Hero.Id}");
            return;
        }

        // Comes after the check above, so an invalid hero changes neither the mark nor what the
        // popup shows.
        Choose(slot);
        Active = true;
        substitutePopup.Active = false;
        characterJobText.Title.Text = slot.Hero.NameRef.Get();
        portrait.Show(slot.Hero);
        foreach (var old in deckGridLayoutGroup.Children.ToList())
            old.Destroy();
        // Otherwise the list would open at the place to which it was scrolled for the previous
        // hero.
        candidates.Offset = 0;
        foreach (var hero in OldDecksUI.FindUnplaced())
            deckGridLayoutGroup.Add(new OldDeckSlot(TemplateContainer<CharactersTemplate>.Find(hero.TemplateId), 104, Ask));

        void Ask(OldDeckSlot candidate)
        {
            SoundManager.PlayClickLevel1();
            // The difference of the two world positions is the candidate's place within this
            // popup, with the scrolling already counted in. The question is a child of the popup
            // and needs it in those terms.
            var place = candidate.ToWorld(default) - ToWorld(default);
            substitutePopup.Show(candidate.Hero, slot.Hero, place, candidate.SiblingIndex % Columns, () => Replace(page, slot.Hero, candidate.Hero, onComplete));
        }
    }

    private async void Replace(DeckInfo page, CharactersTemplate old, CharactersTemplate hero, Action onComplete)
    {
        // A copy is sent, so the page in hand keeps its old heroes if saving fails. With 8
        // replaced by 12, the characters 3, 8, 5 become 3, 12, 5.
        var changed = new DeckInfo { Index = page.Index, Characters = page.Characters.ConvertAll(id => id == old.Id ? hero.Id : id) };
        if (!await OldDecksUI.SaveAsync(changed))
            Log.Trace("SetUpDeck Failed!");
        else if (ActiveInTree)
            onComplete();
    }

    private void OnCloseButtonClick()
    {
        SoundManager.PlayClickLevel2();
        Choose(null);
        Active = false;
    }

    /// <summary>
    /// Moves the mark to the given slot; null just takes it away. The previous slot is touched only
    /// if it is still alive.
    /// </summary>
    private void Choose(OldDeckSlot? slot)
    {
        if (currentDeck is { IsAlive: true } before)
            before.IsChosen = false;
        currentDeck = slot;
        if (slot is not null)
            slot.IsChosen = true;
    }
}

/// <summary>Asks beside the clicked hero whether it is the right one. A click on it means no.</summary>
public sealed class UISubstitutePopup : Node
{
    private const float PopupWidth = 392;
    private const float PopupHeight = 204;
    private const float Below = 116;

    private readonly Portrait portrait = new Portrait(116).At(24, 28);
    private readonly Label jobText = new Label(Texts.Outlined.Sized(26)).At(164, 24, 210, 40);
    private readonly Label descText = new Label(Texts.Caption).At(164, 64, 210, 32);
    private readonly Button substitute = new Button(Looks.Green, "OK").At(164, 108, 204, 68);
    private Action? onComplete;

    public UISubstitutePopup()
    {
        this.Sized(PopupWidth, PopupHeight);
        Add([new Picture("ui", "panel-tooltip") { BlocksPointer = true }.Stretched(), portrait, jobText, descText, substitute]);
        Pointer.Clicked = _ =>
        {
            SoundManager.PlayClickLevel2();
            Active = false;
        };
        substitute.Clicked += () =>
        {
            SoundManager.PlayClickLevel2();
            onComplete?.Invoke();
        };
    }

    /// <param name="place">Of the clicked hero.</param>
    /// <param name="column">At the edges it opens towards the middle.</param>
    public void Show(CharactersTemplate hero, CharactersTemplate old, System.Numerics.Vector2 place, int column, Action onReplace)
    {
        const float size = 104;
        onComplete = onReplace;
        portrait.Show(hero);
        jobText.Text = hero.NameRef.Get();
        descText.Text = $"{old.NameRef.Get()} >> {hero.NameRef.Get()}";
        // Column 0 aligns the left edges, column 4 the right edges (104 - 392 = -288), and the
        // columns between centre the question on the hero (-144).
        var left = column switch { 0 => 0, 4 => size - PopupWidth, _ => (size - PopupWidth) / 2 };
        // A hero at y 252 has room below, as 252 + 116 + 204 = 572. At y 364 the sum is 684, so
        // the question goes above, to 364 - 204 - 8 = 152.
        var isRoomBelow = place.Y + Below + PopupHeight <= 616;
        this.At(place.X + left, isRoomBelow ? place.Y + Below : place.Y - PopupHeight - 8);
        Active = true;
    }
}
