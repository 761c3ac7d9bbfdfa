/*
 * Shows the open page's heroes in slots above and the owned and unowned heroes in one grid below.
 * DeckControl holds the open page's index and the chosen order, and asks the servers for changes;
 * this screen reads from it and draws. Setup takes over the saved page, fills everything through
 * Refresh and then hooks the listeners. A page turn comes back from DeckControl as Refresh, a
 * moved hero as the lighter ShowMovedHeroes. Cards come from the object pool, and three lists
 * remember which of them must go back before new ones are made or the screen is disposed.
 */
using ClientDataContainer;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>The deck editor: the open page above, all heroes below. Heroes move up by dragging.</summary>
[View("Prefabs/Deck/DeckSettingUI")]
public sealed class DeckSettingUI : UIItem
{
    private const float FirstSlotX = 44;
    private const float SlotY = 164;
    /// <summary>
    /// From one slot's left edge to the next: a card of 124 and a gap of 13. Slot 5 begins at 44 +
    /// 5 × 137 = 729.
    /// </summary>
    private const float SlotStep = 137;
    /// <summary>
    /// Nine cards of 124 and eight gaps of 7 make 1172, which just fits the list's width of 1180.
    /// </summary>
    private const int Columns = 9;

    private readonly MenuFrame frame = new();
    private readonly PropertyUI property = new PropertyUI(hasClanPoint: false, hasTrophy: false).At(608, 10);

    private readonly Tab[] deckSelects;
    private readonly Button left = new Button(Looks.RoundBlue) { Icon = Pieces.Icon("arrow-left", 30) }.At(752, 80, 60, 60).Named("PageLeft");
    private readonly Button right = new Button(Looks.RoundBlue) { Icon = Pieces.Icon("arrow-right", 30) }.At(820, 80, 60, 60).Named("PageRight");
    private readonly DeckSlot[] deckSlots = [.. Enumerable.Range(0, Consts.MaxChoosableCharacter).Select(static i => new DeckSlot(i, FirstSlotX + i * SlotStep, SlotY))];

    /// <summary>Under the slots: who leads, or who fights together.</summary>
    private readonly Node leaderFrameGO;
    private readonly Node atkDefFrameGO;

    private readonly Label pageName = new Label(Texts.CardTitle).At(928, 112, 312, 32);
    private readonly LobbyHero leader = new("Fighter", 1084, 312, 0.36f);
    private readonly Label level = new Label(Texts.Value.Coloured(Colours.Gold)).At(928, 330, 84, 36);
    private readonly ProgressBar experienceBar = Pieces.Bar("experience", 1012, 335, 140, 28);
    private readonly Label experience = new Label(Texts.Body.Right).At(1156, 330, 84, 36);

    private readonly Label ownCharacter = new(Texts.CardTitle);
    private readonly Label ownCharacterCount = new(Texts.Value.Coloured(Colours.Lilac));
    private readonly Choice orderLevel;
    private readonly Choice orderGrade;
    private readonly Grid cards = new(Columns) { Cell = new(DeckUIItem.CardWidth, DeckUIItem.FullHeight), Gap = new(7, 10) };

    /// <summary>Stands between the player's heroes and the others.</summary>
    private readonly Node unownedSign = new Node().Sized(DeckUIItem.CardWidth, DeckUIItem.CardHeight);
    private readonly Label unownedCharacter = new Label(Texts.CardTitle.Centred.Wrapped.Coloured(Colours.Muted)).At(8, 20, 108, 82);
    private readonly ScrollArea inventory = new ScrollArea { FadesInto = Colours.Plum }.At(44, 464, 1180, 236);

    private readonly List<DeckUIItem> slotCards = [];
    private readonly List<DeckUIItem> ownCards = [];
    private readonly List<DeckUIItem> unownedCards = [];

    public DeckSettingUI()
    {
        var pages = new ToggleGroup();
        deckSelects = [.. Enumerable.Range(0, Consts.MaxDeckIndex).Select(i => new Tab(pages, 40 + i * 120, 88, 112) { Text = $"{i + 1}" }.Named($"Page{i}"))];
        var orders = new ToggleGroup();
        orderLevel = new Choice(orders, 860, 408, 180).Named("OrderLevel");
        orderGrade = new Choice(orders, 1048, 408, 180).Named("OrderGrade");
        leaderFrameGO = new Picture("ui", "icon-crown").At(FirstSlotX + 46, 334, 32, 32);
        atkDefFrameGO = new Node { MakeTeamMark(0, "1"), MakeTeamMark(3, "2") }.Stretched();
        // The marks' node stretches over the whole screen and comes after the slots, so it would
        // otherwise catch the drops that are meant for them.
        atkDefFrameGO.IgnoresPointer = true;
        unownedSign.Add([unownedCharacter, new Picture("ui", "icon-arrow-right") { Tint = Colours.Muted }.At(42, 104, 40, 40)]);
        // The sign is a cell of the same grid as the cards and stays there when they are recycled;
        // SetupInventory moves it to its place each time.
        cards.Add(unownedSign);
        inventory.Add(cards);
    }

    private static UserInfo User => UserInfo.Instance;

    /// <summary>
    /// Later children lie over earlier ones, so each window comes before the things that stand on
    /// it, and the marks come after the slots.
    /// </summary>
    protected override Node Build() => new Node
    {
        frame, property, deckSelects, left, right,
        Pieces.Window(16, 144, 872, 240), deckSlots, leaderFrameGO, atkDefFrameGO,
        Pieces.Window(904, 96, 360, 288), new Picture("ui", "pedestal").At(984, 280, 200, 60), leader, pageName, level, experienceBar, experience,
        Pieces.Window(16, 392, 1248, 320), new Row(16) { ownCharacter, ownCharacterCount }.At(44, 408, 0, 48), orderLevel, orderGrade,
        inventory, Pieces.ScrollBar(inventory, 1230, 468, 224),
    }.Stretched();

    /// <summary>A line under three slots with the team's number on it.</summary>
    private static Node MakeTeamMark(int firstSlot, string team)
    {
        // From the left edge of the first slot to the right edge of the third: 2 × 137 + 124 =
        // 398. The second team starts at slot 3, so its line runs from 455 to 853.
        var (x, width) = (FirstSlotX + firstSlot * SlotStep, 2 * SlotStep + DeckUIItem.CardWidth);
        return new Node { new ColourBox(Colours.VioletLight, 2).At(x, 350, width, 4), new Tag("violet", x + width / 2 - 20, 336) { Text = team } };
    }

    public static DeckSettingUI Instantiate() => JinterUIManager.AddUI<DeckSettingUI>();

    public void Setup()
    {
        SetTransition();
        property.Setup();
        // Page and order must be set before Refresh, which reads both from DeckControl. The saved
        // index is clamped to the range of pages there.
        DeckControl.CurrentPageIndex = User.DeckIndex;
        DeckControl.CurrentOrderType = CharacterOrderType.LevelDescending;
        orderLevel.SetSilently(true);
        inventory.NormalizedOffset = 0;
        Refresh();
        // Needs the cards that Refresh has just put into ownCards.
        DeckControl.ShowReservedHeroIndication(ownCards);

        On(frame.Back, OnClickClose);
        On(left, () => Turn(DeckControl.CurrentPageIndex - 1));
        On(right, () => Turn(DeckControl.CurrentPageIndex + 1));
        for (var i = 0; i < deckSelects.Length; i++)
        {
            // A copy for each round: the lambda would otherwise share the loop's variable and,
            // when clicked, ask for the page after the last tab.
            var page = i;
            On(deckSelects[i], isOn => Choose(isOn, () => DeckControl.OnClickPage(page)));
        }

        On(orderLevel, isOn => Choose(isOn, () => SetOrder(CharacterOrderType.LevelDescending)));
        On(orderGrade, isOn => Choose(isOn, () => SetOrder(CharacterOrderType.Tier)));
        OutGameTutorialControl.IsTutorialChangeCharacter();
        OutGameTutorialControl.IsTutorialDeck();
    }

    /// <summary>
    /// Cards go back to the pool here, and a card still being dragged ends its drag as it is
    /// recycled.
    /// </summary>
    public override void DisposeUI()
    {
        property.ClearListeners();
        ClearListeners();
        foreach (var cards in new[] { slotCards, ownCards, unownedCards })
            Recycle(cards);
    }

    private void SetTransition()
    {
        frame.Title = StringsHelper.GetMessage(Message.EditDeck);
        ownCharacter.Text = StringsHelper.GetMessage(Message.AcquiredHeroes);
        orderLevel.Text = StringsHelper.GetMessage(Message.OrderLevel);
        orderGrade.Text = StringsHelper.GetMessage(Message.OrderGrade);
        unownedCharacter.Text = StringsHelper.GetMessage(Message.UnacquiredHeroes);
    }

    private static void Recycle(List<DeckUIItem> cards)
    {
        cards.ForEach(static card => JinterObjectPool.Recycle(card));
        // A card left in the list would be recycled a second time by the next call, perhaps when
        // it already shows another hero elsewhere.
        cards.Clear();
    }

    /// <summary>After everything that can change the page or the heroes.</summary>
    public void Refresh()
    {
        var page = DeckControl.CurrentPageIndex;
        // When the servers refuse a new page, DeckControl puts the old index back before it calls
        // Refresh, so this also returns the light to the old tab. It has to be silent: the tab's
        // listener calls OnClickPage, which ends in Refresh again.
        deckSelects[page].SetSilently(true);
        SetFrame(page);
        SetLevel();
        SetupDeck();
        SetupInventory();
    }

    // The page

    private void SetFrame(int page)
    {
        // The two clan war pages show the two teams, the others show the crown; one of the two
        // marks is visible at a time.
        atkDefFrameGO.Active = page is Consts.AutoSettingOffenceDeckIndex or Consts.AutoSettingDefenceDeckIndex;
        leaderFrameGO.Active = !atkDefFrameGO.Active;
        pageName.Text = StringsHelper.GetMessage(page switch
        {
            Consts.AutoSettingOffenceDeckIndex => Message.ClanWarMyAtkDeck,
            Consts.AutoSettingDefenceDeckIndex => Message.ClanWarMyDefDeck,
            _ => Message.BattleDeck,
        });
    }

    private void SetLevel()
    {
        // The account's level comes from the data of all the player's heroes together, not from
        // the heroes on this page.
        var (current, max, accountLevel) = AccountLevelHelper.Instance.GetExpsAndAccountLevel(User.CharacterUpgradedDatas);
        level.Text = $"LV. {accountLevel}";
        experienceBar.Value = MainControl.ParseGraphAmount(current, max);
        experience.Text = $"{MainControl.ParseProperty(current)} / {MainControl.ParseProperty(max)}";
    }

    private void SetupDeck()
    {
        Recycle(slotCards);
        var page = DeckControl.CurrentPage;
        // Bounded by both counts: a short page leaves its last slots empty, and heroes beyond the
        // last slot are not drawn.
        for (var i = 0; i < Math.Min(page.Count, deckSlots.Length); i++)
        {
            // A hero without data of the player's leaves its slot empty. The others keep their
            // index on the page, because a drag hands that index to DeckControl to say which hero
            // moves.
            if (User.GetCharacterUpgradedData(page[i]) is { } hero)
                AddCard(slotCards, deckSlots[i], TemplateContainer<CharactersTemplate>.Find(page[i]), hero, i);
            else
                Log.Trace($"[DeckControl] SetupDeck() character id : {page[i]}");
        }

        // The first card that could be made, which is the hero of slot 1 if slot 0 had to stay
        // empty. With no card at all, the leader shown before remains.
        if (slotCards is [var first, ..])
            leader.Show(first.CharactersTemplate.Id);
    }

    /// <summary>Heroes have moved on the page. The list keeps its order, so that the player finds the next one where it was.</summary>
    public void ShowMovedHeroes()
    {
        SetupDeck();
        // Only the ticks are set anew, as the heroes and their order in the list are the same.
        // Unowned heroes need no tick, since their cards can't be dragged.
        ownCards.ForEach(static card => card.SetPick());
    }

    /// <summary>While a hero is carried about, the places that take it are lit.</summary>
    public void ShowTargets(bool isShown)
    {
        // Called by the dragged card itself, with true as the drag begins and false as it ends.
        foreach (var slot in deckSlots)
            slot.IsLit = isShown;
    }

    // All heroes

    private void SetupInventory()
    {
        Recycle(ownCards);
        Recycle(unownedCards);
        foreach (var hero in DeckControl.GetOrderCharacterData())
            AddCard(ownCards, cards, TemplateContainer<CharactersTemplate>.Find(hero.TemplateId), hero);
        // Set between the two loops, so that the sign follows the owned cards and the unowned ones
        // are added behind it. With 12 owned heroes they take places 0 to 11 and the sign takes
        // 12.
        unownedSign.SiblingIndex = ownCards.Count;
        foreach (var hero in DeckControl.GetUnownedCharacters())
            AddCard(unownedCards, cards, hero, null);
        unownedSign.Active = unownedCards.Count > 0;
        // Owned out of all that are listed: 12 owned and 28 unowned give "12/40".
        ownCharacterCount.Text = $"{ownCards.Count}/{ownCards.Count + unownedCards.Count}";
    }

    /// <summary>
    /// A null hero makes a locked card, a null slotIndex a card of the lists. The card may have
    /// shown another hero before, so Setup has to come before anything reads it.
    /// </summary>
    private static void AddCard(List<DeckUIItem> cards, Node place, CharactersTemplate template, CharacterUpgradedData? hero, int? slotIndex = null)
    {
        var card = JinterObjectPool.Spawn<DeckUIItem>(place);
        card.Setup(template, hero, slotIndex);
        cards.Add(card);
    }

    // Clicks

    private static void Choose(bool isOn, Action chosen)
    {
        // A toggle reports being switched off as well. Without this check, the tab that loses the
        // light would ask for its own page again.
        if (!isOn)
            return;

        SoundManager.PlayClickLevel1();
        chosen();
    }

    /// <summary>
    /// The page may be out of range: left on page 0 asks for −1, which CurrentPageIndex clamps to
    /// 0.
    /// </summary>
    private static void Turn(int page)
    {
        SoundManager.PlayClickLevel1();
        DeckControl.OnClickPage(page);
    }

    private void SetOrder(CharacterOrderType chosen)
    {
        DeckControl.CurrentOrderType = chosen;
        // The order concerns only the list, so the page and its slots are left as they are.
        SetupInventory();
    }

    protected override void OnClickClose()
    {
        SoundManager.PlayClickLevel2();
        Leave();
    }

    /// <summary>Back to the war for which the decks were changed, or to the lobby.</summary>
    public static void Leave() => JinterSceneManager.LoadSceneAsync(
        JinterSceneManager.PreviousSceneType is var previous and (SceneType.ClanWarLobbyScene or SceneType.ClanRankWarLobbyScene) ? previous : SceneType.MainScene);
}
