/*
 * Shows six tabs, each with a page of explanations. Build lays out the frame, the tabs, the window
 * and the pages; Setup fills the pages through SetTranslation, selects the first tab and connects
 * the tabs to their pages. Categories, tabs and pages share one index, and SetTranslation fills
 * the pages by that same index, so a change of order has to be made in all of them. The arena,
 * dungeon and labyrinth pages are made of cards, while abilities, buffs and debuffs become
 * Explained rows that MakeRows sets in two columns.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Parts;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Text;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;
using StatLabel = Vorn.Client.UI.StringsHelper.StatLabelType;

namespace Vorn.Client;

/// <summary>The game explained, a page for each thing. Numbers come from where the game itself has them.</summary>
[View("Prefabs/Main/Advice/AdviceUI")]
public sealed class AdviceUI : UIItem
{
    private const float TabWidth = 192;
    /// <summary>
    /// Leaves a gap of 8 between tabs; the sixth starts at 40 + 5 * 200 = 1040 and ends at 1232.
    /// </summary>
    private const float TabStep = 200;

    /// <summary>Its text has no name in the code.</summary>
    private const int DuelName = 10042;

    /// <summary>
    /// The order decides which page a tab opens, as SetTranslation fills pages[0] with the arena,
    /// pages[1] with the dungeon and so on.
    /// </summary>
    private static readonly Message[] Categories =
        [Message.Arena, Message.Dungeon, Message.Labyrinth, Message.TutorialStatus, Message.AdviceCategoryBuff, Message.AdviceCategoryDeBuff];

    private readonly MenuFrame frame = new();
    private readonly ToggleGroup group = new();
    private readonly Tab[] tabs;
    /// <summary>
    /// All start hidden; Setup makes the first one visible.
    /// </summary>
    private readonly Node[] pages = [.. Categories.Select(static _ => new Node().Stretched().Hidden())];

    public AdviceUI()
    {
        FadesOut();
        tabs = [.. Categories.Select((category, i) => new Tab(group, 40 + i * TabStep, 88, TabWidth).Named(category.ToString()))];
    }

    protected override Node Build()
    {
        var all = new Node { frame }.Stretched();
        all.Add(tabs);
        all.Add(Pieces.Window(16, 144, 1248, 560));
        all.Add(pages);
        return all;
    }

    public void Setup()
    {
        SetTranslation();
        for (var i = 0; i < tabs.Length; i++)
        {
            // A local of its own for each turn of the loop, for the handler below to capture. The
            // handler runs after the loop, when i has already reached tabs.Length and would point
            // past the last page.
            var page = pages[i];
            tabs[i].SetSilently(i == 0);
            page.Active = i == 0;
            On(tabs[i], isOn =>
            {
                page.Active = isOn;
                // The handler also runs for a tab that is switched off, which should hide its page
                // without a click.
                if (isOn)
                    SoundManager.PlayClickLevel1();
            });
        }

        On(frame.Back, OnClickClose);
    }

    private void SetTranslation()
    {
        frame.Title = StringsHelper.GetMessage(Message.Advice);
        for (var i = 0; i < tabs.Length; i++)
        {
            tabs[i].Text = StringsHelper.GetMessage(Categories[i]);
            // Empties the page before it is filled again, so that another Setup does not double
            // its contents. The loop runs over a copy, which stays the same whatever Destroy does
            // to Children.
            foreach (var old in pages[i].Children.ToArray())
                old.Destroy();
        }

        pages[0].Add([.. MakeArena()]);
        pages[1].Add([.. MakeDungeon()]);
        pages[2].Add([.. MakeLabyrinth()]);
        // Counts on from the first ability message, so the twelve messages must follow each other
        // in the enum in the order of Abilities. Split then takes name and explanation out of
        // each.
        pages[3].Add([.. MakeRows([.. Abilities.Select(static (stat, i) => new Explained(StatIcons.Make(stat, 44), Split(Message.AdviceCategoryAbilityText1 + i)))])]);
        pages[4].Add([.. MakeRows(Buffs())]);
        // Names and explanations alternate in the enum, hence the step of two: Stun, at index 2,
        // takes the messages four places after Text1 and Text2.
        pages[5].Add([.. MakeRows([.. Debuffs.Select(static (icon, i) =>
            new Explained(StateIcon(icon), (Text(Message.AdviceCategoryDeBuffText1 + i * 2), Text(Message.AdviceCategoryDeBuffText2 + i * 2))))])]);
    }

    private static string Text(Message message) => StringsHelper.GetMessage(message);

    private static Label Heading(string text, float x, float y) => new Label(Texts.Outlined.Sized(26), text).At(x, y, 1180, 36);

    // The arena: its rounds as the data have them

    private static IEnumerable<Node> MakeArena()
    {
        // The strip of rounds follows the order of the data and ends with the first 3vs3 round.
        // Both indexes are positions in this list, counted from 0.
        var rounds = TemplateContainer<RoundsTemplate>.Values.ToList();
        var duel = rounds.FindIndex(static round => round.BattleType == BattleType.Battle1vs1);
        var final = rounds.FindIndex(static round => round.BattleType == BattleType.Battle3vs3);
        var duelName = StringsHelper.GetMessage(DuelName);
        yield return Heading(Text(Message.AdviceCategoryArenaText1), 48, 176);
        yield return new Label(Texts.Caption.Sized(20), Text(Message.AdviceCategoryArenaText2)).At(48, 214, 1180, 32);
        yield return Pieces.Well(40, 256, 1200, 136);

        // Shares the width of 1200 among the rounds: with the final at index 9 each gets 120, and
        // the first picture has its middle at 40 + 60 = 100.
        var step = 1200f / (final + 1);
        var number = 0;
        for (var i = 0; i <= final; i++)
        {
            var isSpecial = i == duel || i == final;
            // Only ordinary rounds raise number, since ++number stands in the last branch. With
            // the duel at index 4, the rounds before it are called 1 to 4 and the one after it 5.
            // An ordinary round needs at least one enemy, whose name must be a member of
            // MonsterNames, or Enum.Parse throws.
            var (icon, name) = i == duel ? (AtlasControl.MonsterNames.MiddleBossRound, duelName)
                : i == final ? (AtlasControl.MonsterNames.FinalRound, Text(Message.AdviceCategoryArenaText7))
                : (Enum.Parse<AtlasControl.MonsterNames>(rounds[i].Enemy[0].Name), StringsHelper.GetMessage(Message.AdviceCategoryArenaText3, ++number));
            var middle = 40 + (i + 0.5f) * step;
            var size = isSpecial ? 80 : 68;
            yield return new Picture(AtlasControl.GetMonsterIcon(icon)).At(middle - size / 2f, 308 - size / 2f, size, size);
            yield return new Label(Texts.Body.Centred.Coloured(isSpecial ? Colours.Gold : Colours.Cream), name).At(middle - step / 2 + 4, 352, step - 8, 32);
            // The arrow is 36 wide and sits centred on the border between two rounds, so the first
            // round has none before it.
            if (i > 0)
                yield return new Picture("ui", "arrow-step").At(middle - step / 2 - 18, 290, 36, 36);
        }

        string[] titles = [Text(Message.AdviceCategoryArenaText4), duelName, Text(Message.AdviceCategoryArenaText7), Text(Message.AdviceCategoryArenaText9)];
        Picture[] icons = [new(AtlasControl.GetMonsterIcon(AtlasControl.MonsterNames.Goblin)), new("ui", "icon-arena"), new("ui", "icon-tournament"), new("ui", "icon-shop")];
        // Must come after the loop, which has by now counted the ordinary rounds in number. The
        // index of the duel, counted from 0, is also the number of rounds before it.
        string[] texts =
        [
            StringsHelper.GetMessage(Message.AdviceCategoryArenaText5, number), StringsHelper.GetMessage(Message.AdviceCategoryArenaText6, duel),
            StringsHelper.GetMessage(Message.AdviceCategoryArenaText8, number), Text(Message.AdviceCategoryArenaText10),
        ];
        // Titles, icons and texts are read by the same index and need equal lengths. Four cards of
        // 288 with gaps of 16 end at 1240, flush with the strip above.
        for (var i = 0; i < titles.Length; i++)
            yield return new Card(icons[i], titles[i], texts[i], 288, 222).At(40 + i * 304, 408);
        yield return Pieces.Icon("clock", 36).At(48, 640);
        yield return new Label(Texts.Body.Coloured(Colours.Gold), StringsHelper.GetMessage(Message.AdviceCategoryArenaText11, Consts.DamageUpTurn[0])).At(96, 642, 1140, 32);
    }

    private static IEnumerable<Node> MakeDungeon()
    {
        yield return Heading(Text(Message.Dungeon), 48, 176);
        yield return new Label(Texts.Caption.Wrapped.Sized(20), Text(Message.AdviceCategoryDungeonText1)).At(48, 214, 1180, 56);
        (string Figure, Message Name, Message Text)[] bosses =
        [
            ("Scarecrow", Message.Scarecrow, Message.AdviceCategoryDungeonText2), ("Golem", Message.Golem, Message.AdviceCategoryDungeonText3),
            ("Dragon", Message.Dragon, Message.AdviceCategoryDungeonText4),
        ];
        // Three cards of 384 with gaps of 24 fill the same width from 40 to 1240.
        for (var i = 0; i < bosses.Length; i++)
        {
            var (figure, name, text) = bosses[i];
            yield return new Card(new Picture("characters", figure), Text(name), Text(text), 384, 392, 196).At(40 + i * 408, 288);
        }
    }

    private static IEnumerable<Node> MakeLabyrinth()
    {
        yield return new Card(Pieces.Icon("labyrinth", 160), Text(Message.Labyrinth), Text(Message.AdviceCategoryLabyrinthText1), 592, 504, 240).At(40, 176);
        // The price in the text is read from Consts, so it follows a change made there.
        yield return new Card(
            Pieces.Icon("labyrinth-card", 160), Text(Message.DungeonReward),
            StringsHelper.GetMessage(Message.AdviceCategoryLabyrinthText2, Consts.PveCardOpenCost), 592, 504, 240).At(648, 176);
    }

    // The pages with a row for each thing

    private static readonly StatLabel[] Abilities =
    [
        StatLabel.HP, StatLabel.SPD, StatLabel.PAK, StatLabel.MAK, StatLabel.PDEF, StatLabel.MDEF, StatLabel.CRIR, StatLabel.CRID, StatLabel.PDI, StatLabel.MDI,
        StatLabel.CCA, StatLabel.CCR,
    ];

    /// <summary>
    /// The position of a name selects its two messages on the debuff page, so a new one in the
    /// middle shifts the texts of those after it.
    /// </summary>
    private static readonly string[] Debuffs = ["Poison", "Burning", "Stun", "Freezing", "Sleep", "Restrict", "Unrecoverable", "Fascinated"];

    private static Picture StateIcon(string name) => new(AtlasControl.GetContinuousState(name));

    private static List<Explained> Buffs()
    {
        (string Icon, StatLabel Stat, Message Text)[] raised =
        [
            ("SpeedUp", StatLabel.SPD, Message.AdviceCategoryBuffText12), ("PhysicalAttackUp", StatLabel.PAK, Message.AdviceCategoryBuffText13),
            ("MagicalAttackUp", StatLabel.MAK, Message.AdviceCategoryBuffText13), ("PhysicalDefenceUp", StatLabel.PDEF, Message.AdviceCategoryBuffText13),
            ("MagicalDefenceUp", StatLabel.MDEF, Message.AdviceCategoryBuffText13), ("CriticalRateUp", StatLabel.CRIR, Message.AdviceCategoryBuffText14),
            ("CriticalDamageUp", StatLabel.CRID, Message.AdviceCategoryBuffText16),
        ];
        var rows = raised.Select(static row => new Explained(StateIcon(row.Icon), (StringsHelper.GetStatLabel(row.Stat), Text(row.Text)))).ToList();
        // Puts critical defence between critical rate, at index 5, and critical damage. It stands
        // apart from the table because its name comes from a message and not from a stat label.
        rows.Insert(6, new Explained(StateIcon("CriticalDefence"), (Text(Message.AdviceCategoryBuffText1), Text(Message.AdviceCategoryBuffText15))));
        string[] states = ["Hide", "Shield", "Provoke", "Immunity", "BloodSuckingHit"];
        // Pairs of messages again: Hide takes Text2 and Text3, BloodSuckingHit at index 4 the pair
        // eight places on.
        rows.AddRange(states.Select(static (icon, i) =>
            new Explained(StateIcon(icon), (Text(Message.AdviceCategoryBuffText2 + i * 2), Text(Message.AdviceCategoryBuffText3 + i * 2)))));
        return rows;
    }

    /// <summary>Name and explanation of an ability stand in one text.</summary>
    private static (string Name, string Text) Split(Message message)
    {
        var text = Text(message);
        // Takes the first colon, plain or full-width, as translations may use either. "HP: life
        // left" becomes "HP" and "Life left"; a text without a colon is kept whole, with an empty
        // name.
        var colon = text.IndexOfAny([':', '：']);
        if (colon < 0)
            return ("", text);

        var said = text[(colon + 1)..].Trim();
        return (text[..colon], char.ToUpperInvariant(said[0]) + said[1..]);
    }

    private static IEnumerable<Node> MakeRows(List<Explained> rows)
    {
        // Rounds up, so the left column gets the odd row: 13 buffs make 7 and 6.
        var half = (rows.Count + 1) / 2;
        // Rows shrink to fit 496, the height of the well less 8 at top and bottom: 4 lines keep
        // 84, 7 lines get about 70.9.
        var height = Math.Min(84, 496f / half);
        yield return Pieces.Well(40, 168, 592, 512);
        yield return Pieces.Well(648, 168, 592, 512);
        for (var i = 0; i < rows.Count; i++)
        {
            var line = i % half;
            var row = rows[i].At(i < half ? 48 : 656, 176 + line * height, 576, height);
            // Goes by the line and not by i, so that the light stripes of both columns stand level
            // even when half is odd.
            if (line % 2 == 0)
                row.Lighten();
            yield return row;
        }
    }

    private sealed class Explained : Node
    {
        private readonly ColourBox light = new ColourBox(Colours.Plum, 12).Stretched().Hidden();

        public Explained(Picture icon, (string Name, string Text) said)
        {
            // Added before the icon and the labels, to lie behind them.
            Add(light);
            Add(icon.At(16, 12, 48, 48));
            Add(new Label(Texts.Value, said.Name).At(84, 4, 484, 34));
            // Ends at 63, which still fits the lowest rows, those of the buff page at about 70.9.
            Add(new Label(Texts.Caption, said.Text).At(84, 35, 484, 28));
        }

        public void Lighten() => light.Active = true;
    }

    /// <summary>A picture, what it is called, and what there is to know.</summary>
    private sealed class Card : Node
    {
        /// <param name="picture">Height of the picture above the text; without it, it stands beside the name.</param>
        public Card(Picture icon, string name, string text, float width, float height, float picture = 0)
        {
            this.Sized(width, height);
            Add(new ColourBox(Colours.Outline, 18).Stretched());
            // Slightly smaller than the box before it, which leaves a rim of the outline colour.
            Add(new ColourBox(Colours.Row, 16).Stretched(2, 2, 2, 4));
            if (picture > 0)
            {
                Add(icon.At((width - picture) / 2, 12, picture, picture));
                Add(new Label(Texts.Outlined.Centred.Sized(26), name).At(16, picture + 20, width - 32, 40));
            }
            else
            {
                Add(icon.At(16, 12, 52, 52));
                Add(new Label(Texts.Outlined.Sized(22), name).At(78, 18, width - 90, 40));
            }

            // Starts the text 8 below the name: with a picture of 196 the name ends at 256 and the
            // text begins at 264. What is left of the height, less 10, belongs to the text.
            var top = picture > 0 ? picture + 68 : 76;
            Add(new Label(Texts.Caption.Wrapped with { Size = picture > 0 ? 20 : 18, LineHeight = 1.45f, VerticalAlign = VerticalAlign.Top, Colour = new(0xe4, 0xd9, 0xf8) }, text)
                .At(20, top, width - 36, height - top - 10));
        }
    }
}
