using System.Numerics;
using SkiaSharp;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Engine;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>
/// What the hero gains, in words over the field. Players shop between two rounds, when windows stand there: then there is one
/// line for it, below them. Under a popup it waits until somebody can read it.
/// </summary>
public sealed class GainLayer : Node
{
    /// <summary>Between what is asked between two rounds and the row of sets.</summary>
    public const float LineY = 460;

    private const float SetTextWidth = 300; // about

    private static readonly SKColor SetEffect = new(0xff, 0xc5, 0x2a);

    private readonly MainLayer mainLayer;
    private readonly List<Action> waiting = [];
    private readonly List<RisingText> setTexts = [];
    private double lineFreeAt;

    public GainLayer(MainLayer mainLayer)
    {
        this.mainLayer = mainLayer;
        IgnoresPointer = true;
        this.Stretched();
    }

    public void Tell(Action gain)
    {
        if (UIManager.IsFieldCovered)
            waiting.Add(gain);
        else
            gain();
    }

    protected override void OnEveryFrame()
    {
        if (waiting.Count == 0 || UIManager.IsFieldCovered)
            return;

        waiting.ForEach(static gain => gain());
        waiting.Clear();
    }

    /// <summary>Rises from the row of sets, which everybody looks at who has just put something on.</summary>
    /// <param name="findStart">The row moves with the player's panel, perhaps while this waits.</param>
    public void TellSetEffect(string text, Func<Vector2> findStart, float delay) => Tell(() => Rise(text, findStart(), delay));

    private void Rise(string text, Vector2 start, float delay)
    {
        if (setTexts.Exists(other => other.Active && other.Text == text))
            return; // two items, one set

        var free = setTexts.Find(static text => !text.Active);
        if (free is null)
        {
            free = new RisingText();
            setTexts.Add(free);
            Add(free);
        }

        if (!IsOnWindow(start + new Vector2(SetTextWidth, -RisingText.Rise)))
        {
            free.Show(text, SetEffect, start - new Vector2(0, setTexts.Count(static text => text.Active) * RisingText.LineHeight), RisingText.Rise, delay);
            return;
        }

        delay = MathF.Max(delay, (float)(lineFreeAt - Game.Clocks.Time));
        KeepLine(delay + RisingText.Seconds);
        free.Show(text, SetEffect, start with { Y = LineY - 8 }, 12, delay);
    }

    /// <summary>What rises comes later.</summary>
    public void KeepLine(float seconds) => lineFreeAt = Math.Max(lineFreeAt, Game.Clocks.Time + seconds);

    /// <summary>Where what has risen into the line ends.</summary>
    public float FindEndOfLine(float height) =>
        setTexts.Where(text => text.Active && MathF.Abs(text.Y + text.Height / 2 - LineY) < height).Select(static text => text.X + text.Width).DefaultIfEmpty().Max();

    /// <summary>Whatever takes clicks there and is no part of the field.</summary>
    public bool IsOnWindow(Vector2 place)
    {
        var hit = Game.Pointer.HitTest(ToWorld(place));
        var above = hit;
        while (above is not null && above != mainLayer)
            above = above.Parent;
        return hit is not null && above is null;
    }
}
