using System.Numerics;
using SkiaSharp;
using Vorn.Engine.Motion;
using Vorn.Engine.Pictures;
using Vorn.Engine.Text;

namespace Vorn.Engine.Widgets;

/// <summary>The faces of a button.</summary>
/// <param name="Lip">The rim below the face, on which nothing stands.</param>
/// <param name="Sink">How far what stands on the face goes down with it when it is pressed.</param>
/// <param name="Calls">It swells now and then, because it is what the player should do next.</param>
public sealed record ButtonLook(string Folder, string Normal, string Pressed, string Disabled, TextStyle Label, float Lip = 0, float Sink = 0, bool Calls = false);

/// <summary>Something to click. What is added to it stands on its face and moves with it.</summary>
public class Button : Node
{
    private const float PressSeconds = 0.06f;
    private const float ReleaseSeconds = 0.14f;
    private const float PressedScale = 0.96f;
    private const float CallInterval = 2;
    private const float CallSeconds = 0.5f;
    private const float Margin = 12;

    private readonly Sprite? normal;
    private readonly Sprite? pressed;
    private readonly Sprite? disabled;
    private readonly float sink;
    private bool isHovered;
    private float sincePress = PressSeconds;
    private float sinceRelease = ReleaseSeconds;

    public Button(ButtonLook? look = null, string text = "")
    {
        if (look is not null)
        {
            normal = Sprites.Get(look.Folder, look.Normal);
            pressed = Sprites.Get(look.Folder, look.Pressed);
            disabled = Sprites.Get(look.Folder, look.Disabled);
            sink = look.Sink;
            Calls = look.Calls;
            Size = new Vector2(normal.Size.Width, normal.Size.Height);
        }

        Face = new Node { Name = "Face" }.Stretched(0, 0, 0, look?.Lip ?? 0);
        Label = new Label(look?.Label, text).Stretched(Margin, 0, Margin, 0);
        Face.Add(Label);
        base.Add(Face);

        Pointer.Entered = _ => isHovered = true;
        Pointer.Left = _ => isHovered = false;
        Pointer.Pressed = _ => Press(true);
        Pointer.Released = _ => Press(false);
        Pointer.Clicked = _ => Click();
    }

    public event Action? Clicked;

    /// <summary>A button that looks disabled still answers a click, so that it can say why.</summary>
    public bool Enabled { get; set; } = true;

    /// <inheritdoc cref="ButtonLook.Calls"/>
    public bool Calls { get; }

    public Node Face { get; }

    public Label Label { get; }

    /// <summary>Beside the text, both together in the middle.</summary>
    public Picture? Icon
    {
        get;
        set
        {
            field?.Destroy();
            field = value;
            Add(value);
            if (value is null)
                Label.Stretched(Margin, 0, Margin, 0); // it has the button to itself again
        }
    }

    /// <summary>The icon stands over the text.</summary>
    public bool IsIconAbove { get; set; }

    public string Text
    {
        get => Label.Text;
        set => Label.Text = value;
    }

    public bool IsDown { get; private set; }

    /// <summary>Parts that stand on the face.</summary>
    public override void Add(Node? child)
    {
        if (child is not null)
            Face.Add(child);
    }

    public void Click()
    {
        Clicked?.Invoke();
        OnClicked();
    }

    protected virtual void OnClicked()
    {
    }

    public void ClearListeners() => Clicked = null;

    private void Press(bool isDown)
    {
        IsDown = isDown;
        if (isDown)
            sincePress = 0;
        else
            sinceRelease = 0;
    }

    protected override void OnDisabled()
    {
        IsDown = isHovered = false;
        sincePress = sinceRelease = ReleaseSeconds;
    }

    protected override void OnEveryFrame()
    {
        sincePress += Game.Clocks.UnscaledDeltaTime;
        sinceRelease += Game.Clocks.UnscaledDeltaTime;
    }

    protected override void Arrange()
    {
        Face.Y = IsDown && Enabled ? sink : 0;
        if (Icon is not { } icon)
            return;
        if (!icon.Active)
        {
            Label.Stretched(Margin, 0, Margin, 0);
            return;
        }

        // The label is as wide as its text, so that both stand in the middle together.
        const float gap = 8;
        var (width, height) = (Face.Width, Face.Height);
        if (IsIconAbove)
        {
            var line = Label.Style.Size * Label.Style.LineHeight;
            var top = (height - icon.Height - line) / 2;
            icon.Position = new((width - icon.Width) / 2, top);
            Label.At(Margin, top + icon.Height, width - 2 * Margin, line).AnchorMax = default;
            return;
        }

        var text = Text.Length == 0 ? 0 : MathF.Min(MathF.Ceiling(Label.FullWidth) + 2, width - 2 * Margin - icon.Width - gap);
        var left = (width - icon.Width - (text > 0 ? gap + text : 0)) / 2;
        icon.Position = new(left, (height - icon.Height) / 2);
        Label.At(left + icon.Width + gap, 0, Math.Max(1, text), height).AnchorMax = default;
    }

    private float Swelling()
    {
        if (IsDown)
            return 1 - (1 - PressedScale) * Ease.OutQuad.Apply(Math.Min(1, sincePress / PressSeconds));
        if (sinceRelease < ReleaseSeconds)
            return PressedScale + (1 - PressedScale) * Ease.OutBack.Apply(sinceRelease / ReleaseSeconds);

        var since = Calls && Enabled ? Game.Clocks.UnscaledTime % CallInterval : CallInterval;
        return since < CallSeconds ? 1 + 0.03f * MathF.Sin(MathF.PI * (float)since / CallSeconds) : 1;
    }

    protected override void Draw(SKCanvas canvas)
    {
        if (Swelling() is var scale && scale != 1)
            canvas.Scale(scale, scale, Width / 2, Height / 2);
        var sprite = !Enabled ? disabled : IsDown ? pressed : normal;
        sprite?.Draw(canvas, SKRect.Create(Width, Height), isHovered && !IsDown && Enabled ? Highlight.Paint : null);
    }
}

/// <summary>What lies under the pointer and can be clicked is a little lighter.</summary>
internal static class Highlight
{
    public static readonly SKPaint Paint = new() { ColorFilter = SKColorFilter.CreateLighting(SKColors.White, new SKColor(0x18, 0x18, 0x18)) };
}
