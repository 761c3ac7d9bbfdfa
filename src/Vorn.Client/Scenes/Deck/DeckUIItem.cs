/*
 * Shows one hero in three roles: in a slot of the page, in the lists, and as the copy that follows
 * the pointer during a drag. SlotIndex tells the first two apart, and CharacterData, null for an
 * unowned hero, decides between the grade and the lock. A drag spawns a second card on the overlay
 * while this one stays in place, half transparent, as the source that DeckSlot examines. Cards are
 * pooled, so Setup must undo what an earlier use has left, and OnRecycle ends an open drag.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Input;
using Vorn.Engine.Motion;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>A hero as a card. A click opens the hero; the player's own can be dragged into the deck.</summary>
[View("Prefabs/Deck/DeckUIItem")]
public sealed class DeckUIItem : View, IJinterObjectPoolItem
{
    public const float CardWidth = 124;
    public const float CardHeight = 166;

    /// <summary>With the pieces below it.</summary>
    public const float FullHeight = 194;

    private const float DraggedAlpha = 0.5f;
    private static readonly string[] Frames = ["card-frame-normal", "card-frame-rare", "card-frame-heroic", "card-frame-legendary"];

    private readonly Picture outDeckGrade = new Picture().At(0, 0, CardWidth, CardHeight);
    private readonly Picture portrait = new Picture().At(7, 14, 110, 117);
    private readonly ColourBox dim = new ColourBox(Colours.Night.WithAlpha(150), 10).At(6, 8, 112, 150);
    private readonly Picture frame = new Picture().At(0, 0, CardWidth, CardHeight);
    private readonly Label outDeckName = new Label(Texts.Outlined.Centred).At(8, 130, 108, 30);
    private readonly ColourBox levelGO = new ColourBox(Colours.Outline.WithAlpha(0xd8), 10).At(7, 7, 58, 28);
    private readonly GradeMark level = new GradeMark(Texts.Body, 22).At(5, 1);
    private readonly Picture inDeckGO = new Picture("ui", "check-on").At(88, 2, 34, 34);
    private readonly Picture unowned = new Picture("ui", "icon-lock").At(84, 6, 32, 32);
    private readonly HeroPieces experience = new(0, 170, CardWidth, 24);
    /// <summary>
    /// Set only from BeginDrag to EndDrag, and thereby also the mark that a drag is on. This card
    /// spawned it and must recycle it.
    /// </summary>
    private DeckUIItem? copy;

    public DeckUIItem()
    {
        Pointer.Clicked = _ => OnClickDetail();
        Pointer.DragBegan = _ => BeginDrag();
        Pointer.Dragged = args => Drag(args);
        Pointer.DragEnded = _ => EndDrag();
    }

    public CharactersTemplate CharactersTemplate { get; private set; } = TemplateContainer<CharactersTemplate>.InvalidData;

    /// <summary>Null for a hero that the player has still to meet.</summary>
    public CharacterUpgradedData? CharacterData { get; private set; }

    /// <summary>Its place on the open page; null for a card of the lists.</summary>
    public int? SlotIndex { get; private set; }

    /// <summary>False as soon as the card has been given to another hero under the player's hand.</summary>
    public bool IsDragged => copy is not null;

    protected override Node Build()
    {
        levelGO.Add(level);
        return new Node { outDeckGrade, portrait, dim, frame, outDeckName, levelGO, inDeckGO, unowned, experience }.Sized(CardWidth, FullHeight);
    }

    public void Setup(CharactersTemplate charactersTemplate, CharacterUpgradedData? characterData, int? slotIndex = null)
    {
        // Comes before Refresh, which reads SlotIndex to decide about the pieces and the tick.
        SlotIndex = slotIndex;
        // The card may last have been a drag's copy, which ignores the pointer.
        IgnoresPointer = false;
        Alpha = 1;
        this.Sized(CardWidth, slotIndex is null ? FullHeight : CardHeight);
        Refresh(charactersTemplate, characterData);
    }

    public void Refresh(CharactersTemplate charactersTemplate, CharacterUpgradedData? characterData)
    {
        CharactersTemplate = charactersTemplate;
        CharacterData = characterData;
        Name = charactersTemplate.StringId;
        outDeckGrade.Sprite = AtlasControl.GetCommonIcon(AtlasControl.DECK_BACKGROUND + charactersTemplate.Tier);
        // Tiers beyond the four frames take the nearest one: tier 5 gets the legendary frame.
        frame.Sprite = Pieces.Ui(Frames[Math.Clamp(charactersTemplate.Tier, 0, Frames.Length - 1)]);
        portrait.Sprite = AtlasControl.GetCharacterPortrait(charactersTemplate, SkinControl.GetEquippedSkin(characterData));
        outDeckName.Text = charactersTemplate.NameRef.Get();
        levelGO.Active = characterData is not null;
        dim.Active = unowned.Active = characterData is null;
        experience.Active = characterData is not null && SlotIndex is null;
        if (characterData is not null)
        {
            level.Grade = CharacterStatHelper.Instance.GetExternalLevel(characterData);
            experience.Show(characterData);
        }

        SetPick();
    }

    /// <summary>Ticked in the lists while it stands on the open page.</summary>
    public void SetPick() => inDeckGO.Active = SlotIndex is null && DeckControl.IsValidateCharacter(CharactersTemplate.Id);

    public void OnClickDetail()
    {
        SoundManager.PlayClickLevel1();
        if (CharacterData is { } hero)
            DeckControl.OpenHero(hero);
        else
            this.Play(Clip.Sequence(this.TurnTo(2.5f, 0.05f), this.TurnTo(-2.5f, 0.08f), this.TurnTo(0, 0.05f)), unscaled: true); // not there yet
    }

    private void BeginDrag()
    {
        // Unowned heroes stay where they are. A second begin during a drag would overwrite the
        // first copy, which could then never be recycled.
        if (CharacterData is null || copy is not null)
            return;

        copy = JinterObjectPool.Spawn<DeckUIItem>(Game.Overlay);
        // −1 is no place on the page, but as it isn't null, the copy gets the lower card without
        // pieces and tick.
        copy.Setup(CharactersTemplate, CharacterData, slotIndex: -1);
        // The copy lies under the pointer and would otherwise take the drop in place of the slot.
        copy.IgnoresPointer = true;
        // Starts exactly over this card; from there Drag adds the pointer's steps, so the hero
        // stays at the point where it was gripped.
        copy.Position = ToWorld(default);
        copy.Play(copy.ScaleTo(1.06f, 0.1f), unscaled: true);
        Alpha = DraggedAlpha;
        DeckControl.DeckSettingUI.Current?.ShowTargets(true);
    }

    private void Drag(PointerArgs args)
    {
        if (copy is not null)
            copy.Position += args.Delta;
    }

    private void EndDrag()
    {
        // OnRecycle calls this for cards without a drag too, and so for the copy itself when it is
        // recycled below.
        if (copy is null)
            return;

        // Setup doesn't reset the scale, so the enlarged copy must shrink before the pool hands it
        // out again.
        copy.Scale = new(1);
        JinterObjectPool.Recycle(copy);
        copy = null;
        Alpha = 1;
        DeckControl.DeckSettingUI.Current?.ShowTargets(false);
    }

    /// <summary>
    /// When the lists are rebuilt under the player's hand, this removes the copy from the overlay
    /// and puts out the lit slots.
    /// </summary>
    public void OnRecycle() => EndDrag();
}
