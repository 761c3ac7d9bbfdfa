/*
 * Lists the heroes of every deck page in one scroll area, and below them those that are on no
 * page. SettingDeck draws the whole list anew from UserInfo. A click on a placed hero opens the
 * popup, which is handed SettingDeck as its callback, and the Fill button tops up the current
 * page. SaveAsync asks the server first and changes the local pages only after an answer, so the
 * list shows what was accepted.
 */
using ClientDataContainer;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>All pages of the deck at once, and who could take whose place.</summary>
[View("Prefabs/Main/OldDecksUI")]
public sealed class OldDecksUI : UIItem
{
    /// <summary>
    /// From one face to the next: 88 for the face and 8 for the gap.
    /// </summary>
    private const float Step = 96;

    private readonly MenuFrame frame = new();
    private readonly Button makeDefaultDeck = new Button(Looks.Blue, "Fill").At(392, 8, 240, 64).Named("Fill");
    private readonly ScrollArea heroes = new ScrollArea { FadesInto = Colours.Plum }.At(32, 108, 584, 584);
    private readonly UIDeckPopup deckPopup = new UIDeckPopup().At(648, 96);

    public OldDecksUI() => FadesOut();

    private static UserInfo User => UserInfo.Instance;

    protected override Node Build() => new Node { frame, makeDefaultDeck, Pieces.Window(16, 96, 616, 608), heroes, deckPopup }.Stretched();

    public void Setup()
    {
        frame.Title = "Decks";
        SettingDeck();
        On(frame.Back, OnClickClose);
        On(makeDefaultDeck, SoundManager.WithClickLevel2(MakeDefaultDeckAsync));
    }

    private void SettingDeck()
    {
        // The popup belongs to a slot that is about to be destroyed, so it is hidden first.
        deckPopup.Active = false;
        // Runs over a copy, because destroying a child changes the collection of children.
        foreach (var old in heroes.Content.Children.ToList())
            old.Destroy();

        var y = AddHeading("In a deck", 0);
        foreach (var page in User.DeckInfos)
            y = AddRows(page.Characters, y, slot => deckPopup.SetDeckSlot(slot, page, SettingDeck));
        // Heroes without a page get no click handler, so they are only shown here.
        AddRows([.. FindUnplaced().Select(static hero => hero.TemplateId)], AddHeading("Not in a deck", y + 12), onClick: null);
    }

    private float AddHeading(string text, float y)
    {
        heroes.Add(new Label(Texts.Value.Coloured(Colours.Lilac), text).At(8, y, 500, 40));
        return y + 48;
    }

    /// <returns>Where the next row goes.</returns>
    private float AddRows(List<int> ids, float y, Action<OldDeckSlot>? onClick)
    {
        for (var i = 0; i < ids.Count; i++)
        {
            var hero = TemplateContainer<CharactersTemplate>.Find(ids[i]);
            // An invalid hero is logged but still gets its slot, so the others keep their places
            // in the row.
            if (hero.IsInvalid())
                Log.Warn("character template invalid!");
            heroes.Add(new OldDeckSlot(hero, 88, onClick).At(8 + i % Consts.MaxChoosableCharacter * Step, y + i / Consts.MaxChoosableCharacter * Step));
        }

        // Rounds up to whole rows. If a row held 3, 4 heroes would give (4 + 2) / 3 = 2 rows, and
        // none would give 0, which leaves y unchanged.
        return y + (ids.Count + Consts.MaxChoosableCharacter - 1) / Consts.MaxChoosableCharacter * Step;
    }

    /// <summary>Heroes of the player that are on no page.</summary>
    public static List<CharacterUpgradedData> FindUnplaced() =>
        User.CharacterUpgradedDatas.FindAll(static hero => !User.DeckInfos.Exists(page => page.Characters.Contains(hero.TemplateId)));

    /// <summary>The page that fights gets as many heroes as it has room for.</summary>
    private async void MakeDefaultDeckAsync()
    {
        // A player may have no page yet under the current index; then an empty one is the start.
        var page = User.DeckInfos.Find(static page => page.Index == User.DeckIndex) ?? new DeckInfo { Index = User.DeckIndex };
        var others = User.CharacterUpgradedDatas.Select(static hero => hero.TemplateId).Except(page.Characters);
        // Heroes already on the page stay in front, and the rest follow in the order of the
        // player's list. With room for 3, a page of 1000 and 1003 and a further hero 1001 become
        // 1000, 1003, 1001. The result is a new object, so a refusal leaves the known page
        // untouched. The view may be gone after the wait, hence IsRegistered.
        if (!await SaveAsync(new DeckInfo { Index = page.Index, Characters = [.. page.Characters.Concat(others).Take(Consts.MaxChoosableCharacter)] }))
            Log.Warn("Failed SetUp Deck!");
        else if (IsRegistered)
            SettingDeck();
    }

    public static async Task<bool> SaveAsync(DeckInfo page)
    {
        // No answer counts as a failure, and the local pages stay as they are.
        if (await Servers.Ask(new SetUpDeck(page), "[OldDecksUI] SetUpDeck() request : ") is null)
            return false;

        // Pages are matched by Index, not by their position. The given object itself goes into the
        // list, so callers shouldn't change it afterwards.
        var place = User.DeckInfos.FindIndex(known => known.Index == page.Index);
        if (place < 0)
            User.DeckInfos.Add(page);
        else
            User.DeckInfos[place] = page;
        return true;
    }
}

/// <summary>A hero's face that can be clicked.</summary>
public sealed class OldDeckSlot : Button
{
    private readonly Node mark;

    /// <param name="onClick">Null where there is nothing to choose.</param>
    public OldDeckSlot(CharactersTemplate hero, float size, Action<OldDeckSlot>? onClick)
    {
        Hero = hero;
        Name = hero.StringId;
        this.Sized(size, size);
        var portrait = new Portrait(size);
        portrait.Show(hero);
        // Reaches 5 beyond the slot on each side and is added before the portrait, so it shows as
        // a golden rim.
        mark = new ColourBox(Colours.Gold, 18).Stretched(-5).Hidden();
        Add([mark, portrait]);
        if (onClick is not null)
            Clicked += () => onClick(this);
    }

    public CharactersTemplate Hero { get; }

    public bool IsChosen
    {
        set => mark.Active = value;
    }
}
