/*
 * Shows a short text above the pointer and fades it out. The static Say reaches the instance that
 * called Use last; without a living one the text is dropped. A new text replaces the one still
 * shown and starts the motion anew.
 */
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>Says at the pointer why something cannot be done: there the player looks.</summary>
public sealed class Refusal : Node
{
    private const float Seconds = 1.4f;
    private const float AbovePointer = 74;

    private static Refusal? current;

    private readonly Label label = new(Texts.Body.Centred.Coloured(Colours.Bad));
    private readonly Picture ground = Pieces.Strip(0, 0, 0, 44);
    private Tween? motion;

    public Refusal()
    {
        IgnoresPointer = true;
        Active = false;
        Add([ground, label]);
    }

    public string Text => Active ? label.Text : "";

    public static void Say(StringsHelper.Message reason) => Say(StringsHelper.GetMessage(reason));

    public static void Say(string reason)
    {
        if (current is { IsAlive: true })
            current.Show(reason);
    }

    /// <summary>The battle's screen on which it speaks from now on.</summary>
    public void Use() => current = this;

    private void Show(string reason)
    {
        // Stopped first, or the old motion would go on fading and hide the new text at its end.
        motion?.Stop();
        label.Text = reason;
        var width = MathF.Ceiling(label.FullWidth) + 40;
        var pointer = Game.Pointer.Position;
        // Keeps 8 from the edges: a pointer at y 50 gives 8, not -24. Math.Clamp throws if its
        // bounds cross, so the width may not exceed the surface's less 16.
        this.At(Math.Clamp(pointer.X - width / 2, 8, Game.SurfaceWidth - width - 8), MathF.Max(8, pointer.Y - AbovePointer), width, 44);
        ground.At(0, 0, width, 44);
        label.At(8, 0, width - 16, 42);
        // Moves it behind its siblings in the order, which needs a parent.
        SiblingIndex = Parent!.Children.Count;
        Active = true;
        Alpha = 1;
        Scale = new(0.7f);
        motion = this.Play(Clip.Sequence(this.ScaleTo(1, 0.18f, Ease.OutBack), Clip.Wait(Seconds), this.FadeTo(0, 0.2f)), () => Active = false, unscaled: true);
    }
}
