/*
 * Popup with a ribbon, one button and one of four layouts: plain text, text beside an icon,
 * level-up rows or reward tiles. JinterUIManager calls one Setup overload, which passes a panel
 * height to Arrange and switches its own sections on afterwards; Arrange hides them all, so that
 * order matters. The button, a key and a click on the dim all end in OnClickConfirm, which closes
 * the popup and runs the callback.
 */
using System.Numerics;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Input;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client.Framework;

/// <summary>What a new account level changes; each pair is before and after.</summary>
public sealed record AlertLevelUp(
    (int Previous, int Current) Level, (int Previous, int Current) HealthPoint, (int Previous, int Current) Speed,
    (int Previous, int Current) PhysicalAttack, (int Previous, int Current) MagicAttack, (int Previous, int Current) CriticalDamage);

/// <summary>Tells the player something; one button closes it.</summary>
[View("Prefabs/Popup/Alert")]
public sealed class Alert : UIItem
{
    private const string ADD = "+ ";
    private const float PanelWidth = 536;
    private const float LevelRowStep = 29.5f;

    private readonly Node panel = new();
    private readonly Picture body = Pieces.Popup(0, 0, PanelWidth, 220);
    private readonly Ribbon title = new(PanelWidth / 2, -34) { LongestTitle = 420 };
    private readonly Label description = new(Texts.Ink.Centred.Wrapped with { Size = 22, SmallestSize = 18 });
    private readonly Button label = new Button(Looks.Green).Sized(208, 64);
    private readonly Node effectGO = new Node().Hidden();
    private readonly Picture effectIcon = new Picture().At(12, 12, 88, 88);
    private readonly Node levelUpGO = new Node().Hidden();
    private readonly Picture levelWell = Pieces.LightWell(24, 44, PanelWidth - 48, 0);
    /// <summary>
    /// Setup fills these by index, so the order here must match the order there. Null makes the
    /// taller row.
    /// </summary>
    private readonly LevelRow[] levelRows =
    [
        new(null), new("icon-stat-health"), new("icon-stat-speed"), new("icon-stat-physical-attack"), new("icon-stat-magic-attack"), new("icon-stat-critical-damage"),
    ];
    private readonly Row rewardsGO = new Row { Gap = 10, Along = 0.5f }.At(28, 44, 480, 132).Hidden();
    private readonly RewardTile gold = new("Acquire_Icon_Gold");
    private readonly RewardTile trophy = new("ui:icon-trophy");
    private readonly RewardTile reward = new("LabyrinthCards");
    private Action? callback;

    public Alert() => PopsUp();

    protected override Node Build()
    {
        effectGO.Add(Pieces.LightWell(32, 48, 112, 112));
        effectIcon.At(44, 60, 88, 88);
        effectGO.Add(effectIcon);

        levelUpGO.Add(levelWell);
        levelUpGO.Add(Pieces.Line(44, 92, PanelWidth - 88));
        foreach (var row in levelRows)
            levelUpGO.Add(row);

        rewardsGO.Add(gold);
        rewardsGO.Add(trophy);
        rewardsGO.Add(reward);

        panel.Add(body);
        panel.Add(description);
        panel.Add(effectGO);
        panel.Add(levelUpGO);
        panel.Add(rewardsGO);
        panel.Add(title);
        panel.Add(label.Named("OK"));
        label.Clicked += OnClickConfirm;
        return panel;
    }

    /// <summary>All layouts share one panel, as high as its contents, in the middle of the screen.</summary>
    private void Arrange(string titleText, string caption, float height, bool isGood, Action? onClosed)
    {
        title.Title.Text = titleText;
        title.Active = titleText.Length > 0;
        title.IsGold = isGood;
        label.Text = caption;
        callback = onClosed;
        body.Size = new Vector2(PanelWidth, height);
        panel.Size = body.Size;
        panel.Position = new Vector2((Game.SurfaceWidth - PanelWidth) / 2, (Game.SurfaceHeight - height) / 2 + 10);
        // The button is 64 high, so its lower edge stays 30 above that of the panel, whatever the
        // height.
        label.Position = new Vector2((PanelWidth - label.Width) / 2, height - 94);
        // An earlier Setup may have left a section on. Callers set Active only after this call, or
        // it is lost here.
        description.Active = effectGO.Active = levelUpGO.Active = rewardsGO.Active = false;
    }

    private static string DefaultLabel => StringsHelper.GetMessage(Message.Confirm);

    public void Setup(string titleText, string text, Action? onClosed) => Setup(titleText, text, DefaultLabel, onClosed);

    public void Setup(string titleText, string text, string caption, Action? onClosed)
    {
        // The measured height depends on style, text and width, so all three are set before
        // TextSize is read.
        description.Style = Texts.Ink.Centred.Wrapped with { Size = 22 };
        description.Text = text;
        description.Size = new Vector2(440, 0);
        // Turns the measured height into whole lines; the 22 is the font size set above and must
        // change with it. Five lines give an extra of 84, a panel of 304 and a description of 158.
        // Two lines or fewer keep the panel at 220, and from twelve on it stays at 500.
        var lines = Math.Max(2, (int)MathF.Round(description.TextSize.Height / (22 * description.Style.LineHeight)));
        var extra = Math.Min(10, lines - 2) * 28;
        Arrange(titleText, caption, 220 + extra, isGood: false, onClosed);
        description.At(48, 38, 440, 74 + extra);
        description.Active = true;
    }

    public void Setup(string titleText, string icon, string text, string caption, Action? onClosed)
    {
        // The height is fixed here: a long text gets no more than its box of 332 by 120 beside the
        // icon.
        Arrange(titleText, caption, 280, isGood: true, onClosed);
        effectIcon.Sprite = AtlasControl.GetSetEffectIcon(icon);
        description.Style = Texts.Ink.Wrapped with { Size = 22 };
        description.Text = text;
        description.At(164, 44, 332, 120);
        description.Active = effectGO.Active = true;
    }

    public void Setup(string titleText, AlertLevelUp levelUp, Action? onClosed)
    {
        levelRows[0].Setup(Message.Level, levelUp.Level);
        levelRows[1].Setup(Message.HealthPointBonus, levelUp.HealthPoint);
        levelRows[2].Setup(Message.SpeedBonus, levelUp.Speed);
        levelRows[3].Setup(Message.PhysicalAttackBonus, levelUp.PhysicalAttack);
        levelRows[4].Setup(Message.MagicAttackBonus, levelUp.MagicAttack);
        levelRows[5].Setup(Message.CriticalDamageBonus, levelUp.CriticalDamage);
        // Each visible row adds 29.5, so hidden ones leave no gap. With all six, height ends at
        // 206, the last row stands at 213.5 and the panel becomes 390 high.
        var height = 29f;
        foreach (var row in levelRows.Where(static row => row.Active))
            row.Y = 7.5f + (height += LevelRowStep);
        // The level row is taller and belongs above the line at 92; the loop puts it at 66 when it
        // shows.
        levelRows[0].Y = 50;
        levelWell.Sized(PanelWidth - 48, height);

        Arrange(titleText, DefaultLabel, height + 184, isGood: true, onClosed);
        description.Style = Texts.Ink.Centred.Sized(20);
        description.Text = StringsHelper.GetMessage(Message.BonusLevel); // else it reads as if one hero had no attack at all
        description.At(32, height + 50, PanelWidth - 64, 32);
        description.Active = levelUpGO.Active = true;
    }

    /// <summary>What a battle brought. Lost trophies keep their minus.</summary>
    /// <param name="text">Stands over it. Empty when the numbers say it all.</param>
    public void Setup(string titleText, int goldAmount, int trophyPoint, int rewardAmount, Action? onClosed, string text)
    {
        description.Style = Texts.Ink.Centred.Wrapped with { Size = 22 };
        description.Text = text;
        description.Size = new Vector2(440, 0);
        // Text and gap push the tiles down and the panel's height up by the same amount. A text 48
        // high gives 64, so the panel is 360 high and the tiles stand at 108; without text it is
        // 296 and 44.
        var textHeight = text.Length > 0 ? description.TextSize.Height + 16 : 0;
        // One gain is enough for the gold ribbon: 50 gold with -12 trophies counts as good, -12
        // trophies alone do not.
        Arrange(titleText, DefaultLabel, 296 + textHeight, isGood: goldAmount > 0 || trophyPoint > 0 || rewardAmount > 0, onClosed);
        description.At(48, 38, 440, textHeight);
        description.Active = text.Length > 0;
        rewardsGO.Y = 44 + textHeight;
        rewardsGO.Active = true;
        gold.Setup(goldAmount);
        trophy.Setup(trophyPoint);
        reward.Setup(rewardAmount);
    }

    /// <summary>True when the alert tells this already, under whatever title. Both who wanted it told hear of the answer.</summary>
    public bool SaysAlso(string text, Action? onClosed)
    {
        // A reward alert without text hides its description and so matches nothing, not even
        // another empty text.
        if (!description.Active || description.Text != text)
            return false;

        // Delegates are equal by target and method, so asking again with the very callback held
        // here does not run it twice. A different one is appended and runs after it; null adds
        // nothing.
        if (callback != onClosed)
            callback += onClosed;
        return true;
    }

    /// <summary>There is only one way on, wherever the player clicks.</summary>
    public override void OnDimClick() => OnClickConfirm();

    /// <summary>
    /// Takes whatever key comes as the confirmation and reports it as handled.
    /// JinterUIManager.AnswerKey passes keys on only while the popup is in its Show state and
    /// nothing is loading.
    /// </summary>
    public override bool OnKey(Key key)
    {
        OnClickConfirm();
        return true;
    }

    public void OnClickConfirm()
    {
        Steps.Trace(this, nameof(OnClickConfirm));
        SoundManager.PlayClickLevel2();
        var closed = callback;
        callback = null; // a second click while the popup goes must not do it again
        JinterUIManager.Close(this);
        // Runs after Close, so what it opens comes once this popup was told to go. Confirm does it
        // the other way round.
        closed?.Invoke();
    }

    /// <summary>
    /// One line of the level-up table: name, old value, arrow, new value. Without an icon the name
    /// starts at 24 instead of 56, as no picture needs the room.
    /// </summary>
    private sealed class LevelRow : Node
    {
        private readonly Label name;
        private readonly Label previous;
        private readonly Picture arrow;
        private readonly NumberLabel current;

        /// <param name="icon">Of a bonus. None for the level itself.</param>
        public LevelRow(string? icon)
        {
            var isFirst = icon is null;
            this.At(24, 0, PanelWidth - 48, isFirst ? 40 : 29);
            name = new Label(Texts.Ink.Sized(isFirst ? 24 : 20)).At(isFirst ? 24 : 56, 0, 240, Height);
            previous = new Label((Texts.Ink with { Size = isFirst ? 24 : 20, Colour = Colours.InkHint }).Right).At(220, 0, 88, Height);
            current = new NumberLabel((Texts.Ink with { Size = isFirst ? 28 : 20, Colour = Colours.InkGood }).Right).At(360, 0, 92, Height);
            if (icon is not null)
                Add(new Picture("ui", icon).At(18, 1, 27, 27));
            Add(name);
            Add(previous);
            Add(arrow = new Picture("ui", "icon-arrow-right") { Tint = Colours.InkHint }.At(328, (Height - 20) / 2, 20, 20));
            Add(current);
        }

        public void Setup(Message caption, (int Previous, int Current) values)
        {
            Active = values != (0, 0); // some begin at later levels
            name.Text = StringsHelper.GetMessage(caption);
            previous.Text = MainControl.ParseProperty(values.Previous);
            // With (8, 8) only the second number shows, in plain ink; with (8, 10) both numbers
            // and the arrow show, and the second has the good colour.
            previous.Active = arrow.Active = values.Current != values.Previous;
            current.Style = current.Style.Coloured(arrow.Active ? Colours.InkGood : Colours.Ink);
            current.Show(values.Previous);
            current.RunTo(values.Current);
        }
    }

    private sealed class RewardTile : Node
    {
        /// <summary>
        /// Only gains get the plus; zero and losses go to ParseProperty without a prefix.
        /// </summary>
        private readonly NumberLabel amount = new NumberLabel(Texts.Ink.Centred.Sized(22), static value => (value > 0 ? ADD : "") + MainControl.ParseProperty(value)).At(4, 92, 140, 32);

        public RewardTile(string icon)
        {
            Size = new Vector2(148, 132);
            Add(Pieces.LightWell(0, 0, 148, 132));
            // The prefix chooses the source: "ui:icon-trophy" loses its first three characters and
            // Pieces.Ui gets "icon-trophy", while a name without it goes to AtlasControl.
            Add(new Picture(icon.StartsWith("ui:", StringComparison.Ordinal) ? Pieces.Ui(icon[3..]) : AtlasControl.GetCommonIcon(icon)).At(36, 12, 76, 76));
            Add(amount);
        }

        public void Setup(int value)
        {
            // Zero hides the tile; a loss is not zero and stays in sight.
            Active = value != 0;
            amount.Show(0);
            amount.RunTo(value);
        }
    }
}
