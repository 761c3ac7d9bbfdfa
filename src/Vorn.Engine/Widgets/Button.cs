using System.Numerics;
using SkiaSharp;
using Vorn.Engine.Pictures;
using Vorn.Engine.Text;

namespace Vorn.Engine.Widgets;

/// <summary>The faces of a button.</summary>
/// <param name="Lip">The rim below the face; the label stands above it and sinks by about half when pressed.</param>
public sealed record ButtonLook(string Folder, string Normal, string Pressed, string Disabled, TextStyle Label, float Lip = 0, float Sink = 0);

/// <summary>Something to click. What is added to it stands on its face and moves with it.</summary>
public class Button : Node
{
    private static readonly SKPaint Hover = new() { ColorFilter = SKColorFilter.CreateLighting(SKColors.White, new SKColor(0x18, 0x18, 0x18)) };

    private const float IconGap = 8;

    private readonly Sprite? normal;
    private readonly Sprite? pressed;
    private readonly Sprite? disabled;
    private readonly float sink;
    private bool isHovered;
    private bool isDown;

    public Button(ButtonLook? look = null, string text = "")
    {
        if (look is not null)
        {
            normal = Sprites.Get(look.Folder, look.Normal);
            pressed = Sprites.Get(look.Folder, look.Pressed);
            disabled = Sprites.Get(look.Folder, look.Disabled);
            sink = look.Sink;
            Size = new Vector2(normal.Size.Width, normal.Size.Height);
        }

        Face = new Node { Name = "Face" }.Stretched(0, 0, 0, look?.Lip ?? 0);
        Label = new Label(look?.Label, text).Stretched(12, 0, 12, 0);
        Face.Add(Label);
        base.Add(Face);

        Pointer.Entered = _ => isHovered = true;
        Pointer.Left = _ => isHovered = false;
        Pointer.Pressed = _ => isDown = true;
        Pointer.Released = _ => isDown = false;
        Pointer.Clicked = _ => Click();
    }

    public event Action? Clicked;

    /// <summary>A button that looks disabled still answers a click, so that it can say why.</summary>
    public bool Enabled { get; set; } = true;

    public Node Face { get; }

    public Label Label { get; }

    /// <summary>Stands before the label; the two are in the middle together.</summary>
    public Node? Icon
    {
        get;
        init
        {
            field = value;
            if (value is null)
                return;

            Label.Stretched(12 + value.Width + IconGap, 0, 12, 0);
            Face.Add(value);
        }
    }

    public string Text
    {
        get => Label.Text;
        set => Label.Text = value;
    }

    public bool IsDown => isDown;

    /// <summary>Parts that stand on the face.</summary>
    public new void Add(Node? child)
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

    protected override void Arrange()
    {
        if (Icon is null)
            return;

        var text = Label.Text.Length > 0 ? Math.Min(Label.TextSize.Width, Label.Width) + IconGap : -IconGap;
        Icon.Position = new Vector2((Face.Width - Icon.Width - text) / 2, (Face.Height - Icon.Height) / 2);
    }

    protected override void OnDisabled() => isDown = isHovered = false;

    protected override void Draw(SKCanvas canvas)
    {
        Face.Y = isDown && Enabled ? sink : 0;
        var sprite = !Enabled ? disabled : isDown ? pressed : normal;
        sprite?.Draw(canvas, SKRect.Create(Width, Height), isHovered && !isDown && Enabled ? Hover : null);
    }
}
