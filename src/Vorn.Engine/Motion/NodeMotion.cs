/*
 * Turns changes to a node's alpha, scale, position or rotation into clips, and plays them.
 * Building a clip reads nothing from the node: the start is taken in Begin, so a clip can be made
 * long before its turn in a timeline. From then on Show writes the property directly, and of two
 * clips moving the same one, the last shown wins.
 */
using System.Numerics;

namespace Vorn.Engine.Motion;

/// <summary>
/// Motions of a node, from where it is when they begin. <c>Play</c> starts one at once and ends it with the node:
/// <code>window.Play(Clip.Together(window.FadeTo(1, 0.22f), window.ScaleTo(1, 0.22f, Ease.OutBack)), unscaled: true);</code>
/// </summary>
public static class NodeMotion
{
    public static Clip FadeTo(this Node node, float alpha, float duration, Ease ease = Ease.OutQuad)
        => Clip.Value(() => node.Alpha, alpha, duration, value => node.Alpha = value, ease);

    public static Clip ScaleTo(this Node node, float scale, float duration, Ease ease = Ease.OutQuad) => node.ScaleTo(new Vector2(scale), duration, ease);

    public static Clip ScaleTo(this Node node, Vector2 scale, float duration, Ease ease = Ease.OutQuad)
        => new VectorClip(() => node.Scale, _ => scale, duration, value => node.Scale = value, ease);

    public static Clip MoveTo(this Node node, float x, float y, float duration, Ease ease = Ease.OutQuad)
        => new VectorClip(() => node.Position, _ => new Vector2(x, y), duration, value => node.Position = value, ease);

    /// <summary>
    /// The end is fixed once, in Begin: from x 10, moving by 5 ends at 15, and a loop's rounds
    /// don't add up.
    /// </summary>
    public static Clip MoveBy(this Node node, float x, float y, float duration, Ease ease = Ease.OutQuad)
        => new VectorClip(() => node.Position, start => start + new Vector2(x, y), duration, value => node.Position = value, ease);

    public static Clip TurnTo(this Node node, float degrees, float duration, Ease ease = Ease.OutQuad)
        => Clip.Value(() => node.Rotation, degrees, duration, value => node.Rotation = value, ease);

    /// <summary>
    /// When the node dies, the next step ends the tween without running completed.
    /// </summary>
    public static Tween Play(this Node node, Clip clip, Action? completed = null, bool unscaled = false, bool loops = false, bool swings = false)
        => new Tween(clip) { Unscaled = unscaled, Loops = loops, Swings = swings, Completed = completed, IsWanted = () => node.IsAlive }.Start();

    private sealed class VectorClip(Func<Vector2> start, Func<Vector2, Vector2> end, float duration, Action<Vector2> apply, Ease ease) : Clip
    {
        private Vector2 from;
        private Vector2 to;

        public override float Length => duration;

        protected internal override void Begin()
        {
            from = start();
            to = end(from);
        }

        /// <summary>
        /// The first case also keeps a duration of 0 from dividing by zero. Lerp doesn't clamp, so
        /// OutBack can overshoot.
        /// </summary>
        protected internal override void Show(float time)
            => apply(time >= duration ? to : Vector2.Lerp(from, to, ease.Apply(time / duration)));
    }
}
