/*
 * Shows one item with its abilities, its two prices and the effects of its race and its material.
 * The controls are created once, with twelve ability boxes, and Setup fills them for the given
 * item. SetAbility then fits the window to the number of values: the foot, which carries the
 * prices and sets, moves up below the last line, and the panel is sized and centred from that.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Client.UI;
using Vorn.Client.UI.Parts;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Text;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>One item: what it gives, what it costs and which two sets it belongs to.</summary>
[View("Prefabs/Main/Book/BookUIItemInformationUI")]
public sealed class BookUIItemInformationUI : UIItem
{
    /// <summary>Its text has no name in the code.</summary>
    private const int ItemInformation = 30123;
    private const float PanelWidth = 600;
    private const float AbilitiesTop = 188;
    private const float AbilityStep = 50;

    private readonly Node panel = new();
    /// <summary>
    /// The height of 612 holds only until SetAbility sets the real one.
    /// </summary>
    private readonly Picture body = Pieces.Popup(0, 0, PanelWidth, 612);
    private readonly Ribbon title = new(PanelWidth / 2, -40);
    private readonly Button close = new Button(Looks.Close).At(PanelWidth - 44, -20).Named("Close");
    private readonly ItemPicture icon = new ItemPicture(128).At(24, 44);
    private readonly Label itemName = new Label(Texts.Ink.Sized(28)).At(172, 40, 404, 42);
    private readonly Label description = new Label(Texts.InkHint.Wrapped with { Size = 20, VerticalAlign = VerticalAlign.Top }).At(172, 84, 404, 92);
    /// <summary>
    /// Even indices go left and odd ones right: box 5 is in column 1 of row 2, at 304 and 288.
    /// </summary>
    private readonly AbilityItem[] abilities = [.. Enumerable.Range(0, 12).Select(static i => new AbilityItem(272).At(24 + i % 2 * 280, AbilitiesTop + i / 2 * AbilityStep))];
    /// <summary>
    /// SetAbility adds this height to the window. The material panel ends at 184 + 108 = 292, which
    /// leaves 32 below it.
    /// </summary>
    private readonly Node foot = new Node().Sized(PanelWidth, 324);
    private readonly PriceTag buy = new PriceTag().At(24, 4);
    private readonly PriceTag sell = new PriceTag().At(304, 4);
    private readonly SetLines race = new SetLines(108, 72).At(24, 68);
    private readonly SetLines material = new SetLines(108, 72).At(24, 184);

    public BookUIItemInformationUI() => FadesOut(0.12f);

    protected override Node Build()
    {
        foot.Add([buy, sell, race, material]);
        panel.Add([body, title, close, icon, itemName, description, .. abilities, foot]);
        return new Node { Pieces.Cover(), panel }.Stretched();
    }

    public static BookUIItemInformationUI Instantiate() => JinterUIManager.AddAbsoluteUI<BookUIItemInformationUI>();

    public void Setup(ItemsTemplate item)
    {
        title.Title.Text = StringsHelper.GetMessage(ItemInformation);
        icon.Show(item);
        itemName.Text = item.NameRef.Get();
        description.Text = StringsHelper.GetMessage(item.DescriptionRef.Get());
        SetAbility(item);
        var price = Consts.ItemPrice[(int)item.Tier];
        buy.Show(StringsHelper.GetMessage(Message.BookBuy), price);
        // Whole numbers are divided here, so a half is dropped: a price of 25 sells for 12.
        sell.Show(StringsHelper.GetMessage(Message.BookSell), price / 2);
        race.Show(new ItemSet(item.Race, null));
        material.Show(new ItemSet(null, item.Material));
        On(close, Close);
    }

    /// <summary>Two beside each other; the window is as high as they need.</summary>
    private void SetAbility(ItemsTemplate item)
    {
        var values = ItemHelper.GetItemSpecWithoutZeroValue(item);
        // Rounded up, so that an odd value gets a line of its own: 5 values need 3 lines.
        var lines = (values.Count + 1) / 2;
        for (var i = 0; i < abilities.Length; i++)
        {
            // Both boxes of a used line stay visible. With 5 values six are shown, the sixth
            // dimmed and without new text, and the other six are hidden.
            abilities[i].Active = i < lines * 2;
            abilities[i].SetDim(i >= values.Count);
            if (i >= values.Count)
                continue;

            abilities[i].SetAbilityName(values[i].Label);
            abilities[i].SetAbilityText(MainControl.ParseProperty(values[i].Value));
        }

        // With 3 lines the foot begins at 188 + 150 = 338, and the window becomes 338 + 324 = 662
        // high.
        foot.Y = AbilitiesTop + lines * AbilityStep;
        body.Size = panel.Size = new(PanelWidth, foot.Y + foot.Height);
        // Needs the size set just before. The panel is centred across and sits 16 below the
        // middle.
        panel.Position = new((Game.SurfaceWidth - PanelWidth) / 2, (Game.SurfaceHeight - panel.Height) / 2 + 16);
    }
}
