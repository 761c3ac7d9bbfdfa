/*
 * Lays out the battle's header at the upper edge: a strip, a plaque for the round over its middle,
 * and the turn's text on the strip. SetRoundText decides the layout: a text brings the plaque and
 * a wide strip, an empty one takes the plaque away and narrows the strip around the turn. All of
 * it is hidden until Show. Derived classes add a button or a node below the round's text, and
 * override SetRound if they need the number, as here it does nothing.
 */
using SkiaSharp;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>The middle of the upper edge: which round it is, and how long it can last. A single battle has only turns.</summary>
public abstract class RoundHeader : Node, IRoundInformation
{
    private const float PlaqueWidth = 200;

    private readonly Picture strip = Pieces.Strip(404, 8, 472, 56);
    private readonly Plaque plaque = new();
    private readonly Label currentRoundText = new(Texts.Outlined.Sized(26).Centred);
    private readonly Label currentTurnText = new(Texts.Body.Centred);

    protected RoundHeader()
    {
        this.Stretched().Hidden();
        Add([strip, plaque.At(540, 4, PlaqueWidth, 64), currentRoundText.At(552, 8, PlaqueWidth - 24, 50), currentTurnText.At(412, 8, 124, 52)]);
        // Starts in the narrow layout. An override runs here before the derived constructor's
        // body, so it can rely on field initialisers but not on what that body sets.
        SetRoundText("");
    }

    /// <summary>Where a header has something to say about the rounds to come.</summary>
    protected Button AddMapButton()
    {
        var button = new Button(Looks.RoundBlue) { Icon = Pieces.Icon("campaign", 42) }.Named("round map").At(776, 4, 64, 64);
        Add(button);
        return button;
    }

    /// <summary>Below the text.</summary>
    protected void AddToPlaque(Node node)
    {
        // The plaque grows from 64 to 72 and the label shrinks from 50 to 36, which leaves the
        // space from 44 to 76. The node becomes a child of the header: its place counts from
        // there, and it does not go when the plaque does.
        plaque.Height72();
        currentRoundText.Size = new(currentRoundText.Width, 36);
        Add(node);
    }

    public virtual void SetRoundText(string text)
    {
        currentRoundText.Text = text;
        plaque.Active = text.Length > 0;
        // Both widths keep their middle at 640, as the plaque does: 404 + 472 / 2 and 552 + 176 /
        // 2. In the wide layout the turn ends at 536, just before the plaque at 540.
        strip.At(plaque.Active ? 404 : 552, 8, plaque.Active ? 472 : 176, 56);
        currentTurnText.At(plaque.Active ? 412 : 560, 8, plaque.Active ? 124 : 160, 52);
    }

    public virtual void SetTurnText(string text) => currentTurnText.Text = text;

    public virtual void SetRound(int round)
    {
    }

    public virtual void Show() => Active = true;

    private sealed class Plaque : Node
    {
        private static readonly SKPaint Edge = new() { Color = Colours.Outline, IsAntialias = true };
        private static readonly SKPaint Dark = new() { Color = new SKColor(0x3f, 0x2a, 0x86), IsAntialias = true };
        private static readonly SKPaint Light = new() { Color = new SKColor(0xa9, 0x93, 0xff), IsAntialias = true };

        private static readonly SKPaint Face = new()
        {
            IsAntialias = true,
            Shader = SKShader.CreateLinearGradient(new(0, 8), new(0, 66), [new(0x7c, 0x5d, 0xdb), new(0x5a, 0x3f, 0xae)], SKShaderTileMode.Clamp),
        };

        public void Height72() => Size = new(PlaqueWidth, 72);

        protected override void Draw(SKCanvas canvas)
        {
            // Each shape covers part of the one before, so the order makes the rims. At a height
            // of 64 the dark one ends at 60.5 and the face at 56.5, which leaves a dark edge of 4
            // below.
            canvas.DrawRoundRect(0, 0, Width, Height, 18, 18, Edge);
            canvas.DrawRoundRect(3.5f, 3.5f, Width - 7, Height - 7, 14.5f, 14.5f, Dark);
            canvas.DrawRoundRect(3.5f, 3.5f, Width - 7, Height - 11, 14.5f, 14.5f, Light);
            canvas.DrawRoundRect(3.5f, 6.5f, Width - 7, Height - 14, 13.5f, 13.5f, Face);
        }
    }
}
