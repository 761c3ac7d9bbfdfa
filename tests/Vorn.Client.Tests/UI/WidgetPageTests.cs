/*
 * Lays widgets of the client out on one page of 1280 by 720, once per language, saves a picture of
 * it and checks that no shown text contains the word "invalid". The test fills the page through
 * the Add methods, which place their parts in fixed coordinates, so moving one part means checking
 * its neighbours in the picture. AddControls also hands back one input field, which gets the focus
 * after the first step. States that would normally need a user are set directly on the widgets.
 */
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Input;
using Vorn.Engine.Widgets;
using static Vorn.Client.UI.StringsHelper;

namespace Vorn.Client.Tests.UI;

public class WidgetPageTests
{
    private const string LongText = "Longer than its line: ";

    [Theory]
    [ClassData(typeof(Languages))]
    public void Every_widget_in_every_state(string language)
    {
        using var client = new ClientScreen(language);
        var page = new Node().Sized(1280, 720);
        client.Screen.Game.Root.Add(page);
        page.Add(new Picture("backgrounds", "deck").At(-160, 0));
        page.Add(new Button(Looks.Back).At(16, 8));
        page.Add(new Label(Texts.ScreenTitle, GetMessage(Message.Settings)).At(116, 16, 300, 48));
        AddTabs(page);
        page.Add(Pieces.Window(16, 144, 1248, 560));
        AddButtons(page);
        var input = AddControls(page);
        AddList(page);
        AddTexts(page);

        client.Screen.Step();
        // Focus has to come before the branch below, because the other languages read
        // Focus.Current without a null check. English shows selected text in the field, the others
        // a composition that is not finished yet.
        input.Focus();
        if (language == "English")
            client.Screen.Press(Key.SelectAll);
        else
            client.Screen.Game.Focus.Current!.Compose(GetMessage(Message.Confirm), 1);
        client.Screen.StepSeconds(1.2);
        client.SavePng($"widgets-{language}");

        Assert.All(client.Screen.Texts, static text => Assert.DoesNotContain("invalid", text, StringComparison.OrdinalIgnoreCase));
    }

    private static void AddTabs(Node page)
    {
        var group = new ToggleGroup();
        Message[] names = [Message.Sound, Message.Settings, Message.ChangeLanguage];
        // Tabs stand 192 apart, at 40, 232 and 424; the badges below are computed from the same 40
        // and 192 and must change with them.
        for (var i = 0; i < names.Length; i++)
            page.Add(new Tab(group, 40 + i * 192, 88) { Text = GetMessage(names[i]) });
        group.Toggles[0].IsOn = true;
        // This one lands at 212, before the second tab at 232. The two counted ones land at 404
        // and 596, 20 short of where the next tab starts or would start.
        page.Add(new Badge(40 + 184 - 12, 102) { IsOn = true });
        page.Add(new Badge(40 + 2 * 192 - 20, 106) { Count = 7 });
        page.Add(new Badge(40 + 3 * 192 - 20, 106) { Count = 120 });
    }

    private static void AddButtons(Node page)
    {
        ButtonLook[] looks = [Looks.Gold, Looks.Green, Looks.Blue, Looks.Red];
        for (var row = 0; row < looks.Length; row++)
        {
            // The columns show one state each: untouched, entered, pressed and disabled, at x 40,
            // 148, 256 and 364. The handlers are called directly, since one pointer could not
            // hover over one button and press others in the same picture.
            for (var state = 0; state < 4; state++)
            {
                // Gold and blue rows say Confirm, green and red ones Cancel.
                var button = new Button(looks[row], GetMessage(row % 2 == 0 ? Message.Confirm : Message.Cancel)).At(40 + state * 108, 168 + row * 72, 100, 64);
                button.Label.Style = button.Label.Style.Sized(22);
                page.Add(button);
                if (state == 1)
                    button.Pointer.Entered!(default);
                else if (state == 2)
                    button.Pointer.Pressed!(default);
                else if (state == 3)
                    button.Enabled = false;
            }
        }

        page.Add(new Button(Looks.Blue, GetMessage(Message.Refresh)) { Icon = Pieces.Icon("refresh", 38) }.At(40, 460, 208, 64));
        page.Add(new Button(Looks.Gold, GetMessage(Message.Confirm)) { Icon = Pieces.Icon("campaign", 56) }.At(256, 456, 212, 76));
        page.Add(new Button(Looks.Blue, GetMessage(Message.ChangeLanguage)) { Icon = Pieces.Icon("language", 56), IsIconAbove = true }.At(40, 540, 184, 112));
        page.Add(new Button(Looks.RoundBlue) { Icon = Pieces.Icon("info", 40) }.At(240, 544));
        page.Add(new Button(Looks.RoundGreen) { Icon = Pieces.Icon("plus", 36) }.At(312, 544));
        page.Add(new Button(Looks.Close).At(384, 544));
        page.Add(new Row(8) { new Tag("violet") { Text = "Lv.5" }, new Tag("red") { Text = GetMessage(Message.Cancel) }, new Tag("teal") { Text = "1/1" } }.At(240, 620));
    }

    private static TextInput AddControls(Node page)
    {
        var volume = Pieces.Slider(500, 160, 340);
        volume.Value = 0.7f;
        var music = Pieces.Slider(500, 212, 340);
        page.Add([volume, music]);

        var group = new ToggleGroup();
        Toggle[] toggles = [Pieces.Check(500, 276), Pieces.Check(560, 276), Pieces.Radio(group, 624, 276), Pieces.Radio(group, 684, 276), Pieces.Switch(748, 276), Pieces.Switch(748, 336)];
        // Even places are on: the toggles come in pairs of a kind, so each kind shows one on and
        // one off. The radio pair shares a group and gets just one that is on.
        for (var i = 0; i < toggles.Length; i++)
            toggles[i].IsOn = i % 2 == 0;
        page.Add(toggles);

        page.Add(Pieces.Bar("player", 500, 346, 232));
        // Children[^1] is the bar added just before, so nothing may be added between the two
        // lines.
        page.Children[^1].FillBar(0.8f);
        page.Add(Pieces.Bar("enemy", 500, 380, 110, 20));
        page.Children[^1].FillBar(0.3f);
        page.Add(Pieces.Bar("experience", 620, 380, 112, 20));
        // Almost empty on purpose: 0.02 of a width of 112 is little more than 2.
        page.Children[^1].FillBar(0.02f);

        // The three fields show a hint without text, a text that is too long, and a short text for
        // the focus.
        var empty = Pieces.Input(500, 416, 340, 64);
        empty.Hint = GetMessage(Message.ServiceAgreeNotice);
        var filled = Pieces.Input(500, 488, 340, 64);
        filled.Text = LongText + GetMessage(Message.ServiceAgreeNotice);
        var focused = Pieces.Input(500, 560, 340, 64);
        focused.Text = GetMessage(Message.Settings);
        page.Add([empty, filled, focused]);
        // Only this field goes back to the caller, which focuses it once the page has been
        // stepped.
        return focused;
    }

    private static void AddList(Node page)
    {
        page.Add(Pieces.Well(864, 164, 376, 246));
        var list = Pieces.List<NameRow>(874, 174, 332, 226);
        // Twenty rows of 72 need 1440, far more than the 226 of the list, so the offset and the
        // scroll bar have something to show.
        list.Fill(Enumerable.Range(1, 20), static (row, number) => row.Show(number));
        list.Offset = 40;
        page.Add(list);
        page.Add(Pieces.ScrollBar(list, 1212, 176, 222));
    }

    private static void AddTexts(Node page)
    {
        page.Add(Pieces.Popup(864, 440, 376, 230));
        page.Add(new Ribbon(1052, 408) { Title = { Text = GetMessage(Message.Notice) } });
        page.Add(new Label(Texts.Ink.Wrapped.Centred, GetMessage(Message.ServiceDescription)).At(892, 484, 320, 72));
        page.Add(new Label(Texts.InkHint, GetMessage(Message.ServiceAgreeNotice)).At(892, 566, 320, 30)); // shrinks, narrows, is cut
        // Covers markup in two forms: a colour given in hex digits, and a named colour nested
        // inside a size.
        page.Add(new Label(Texts.Ink, $"{GetMessage(Message.TournamentNoRank)} <color=#2d7a33ff>(+12)</color> <size=12><color=red>Lv.3</color></size>").At(892, 604, 320, 30));
    }

    private sealed class NameRow : Node
    {
        private readonly Label name = new(Texts.Body);

        public NameRow()
        {
            // The width equals that of the list in AddList; the name inside ends at 68 + 250 = 318
            // and so leaves 14 free.
            Size = new(332, 72);
            Add(new Picture("ui", "row").Stretched());
            Add(Pieces.Icon("trophy", 44).At(12, 12));
            Add(name.At(68, 0, 250, 68));
        }

        /// <summary>
        /// The message is a format string that takes the number; a null provider means the current
        /// culture.
        /// </summary>
        public void Show(int number) => name.Text = string.Format(null, GetMessage(Message.TournamentRank), number);
    }
}

internal static class Bars
{
    /// <summary>
    /// Takes any node because Children hands out plain nodes; one that is not a ProgressBar throws
    /// InvalidCastException.
    /// </summary>
    public static void FillBar(this Node bar, float value) => ((ProgressBar)bar).Value = value;
}
