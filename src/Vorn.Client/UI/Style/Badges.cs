using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;

namespace Vorn.Client.UI.Style;

/// <summary>Something new waits there. Pops once when it appears; hidden at 0.</summary>
public sealed class Badge : Node
{
    private readonly Picture dot = new(Pieces.Ui("badge-dot"));
    private readonly Picture plate = new(Pieces.Ui("badge-number"));
    private readonly Label number = new(Texts.Outlined.Sized(18).Centred);

    /// <param name="x">Of its middle, as is <paramref name="y"/>: badges sit on corners.</param>
    public Badge(float x, float y)
    {
        this.At(x, y, 0, 0);
        Add(dot.At(-16, -16));
        Add(plate);
        Add(number);
        IgnoresPointer = true;
        Active = false;
    }

    /// <summary>Just a dot.</summary>
    public bool IsOn
    {
        set => Show(value, "");
    }

    public int Count
    {
        set => Show(value > 0, value > 99 ? "99+" : value.ToString(System.Globalization.CultureInfo.InvariantCulture));
    }

    private void Show(bool isShown, string text)
    {
        dot.Active = text.Length == 0;
        plate.Active = number.Active = text.Length > 0;
        number.Text = text;
        if (isShown && !Active)
        {
            Scale = new(0.4f);
            this.Play(this.ScaleTo(1, 0.3f, Ease.OutBack), unscaled: true);
        }

        Active = isShown;
    }

    protected override void Arrange()
    {
        var width = MathF.Max(40, number.Width + 22);
        plate.At(-width / 2, -18, width, 36);
        number.Position = new(-number.Width / 2, -2 - number.Height / 2);
    }
}

/// <summary>A small word on a coloured plate, as wide as it needs.</summary>
public sealed class Tag : Node
{
    private readonly Picture plate;
    private readonly Label label = new(Texts.Body.Sized(18));

    /// <param name="colour">violet, red, teal or blue.</param>
    public Tag(string colour, float x = 0, float y = 0)
    {
        this.At(x, y);
        plate = new Picture(Pieces.Ui("tag-" + colour)).Stretched();
        Add(plate);
        Add(label);
    }

    public string Text
    {
        get => label.Text;
        set => label.Text = value;
    }

    protected override void Arrange()
    {
        label.Position = new(14, 16 - label.Height / 2);
        FitSize(new(MathF.Ceiling(label.Width) + 28, 32));
    }
}
