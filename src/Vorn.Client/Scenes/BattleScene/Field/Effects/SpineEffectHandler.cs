/*
 * Plays motions made of sprites and particles, in front of a unit and behind it. Initialized gives
 * the list; InvokeEffect starts its current entry, InvokeAllEffect the first with the rest queued,
 * and both show the start at once. From then on each frame throws the particles that have come
 * due, then moves the track forward, and Render draws the sprites for the track's time. The part
 * behind the unit draws from the same track, pictures and paints. A track that has run empty ends
 * the effect, but the index into the list stays until Clear.
 */
using System.Numerics;
using SkiaSharp;
using Vorn.Engine.Pictures;

namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

/// <summary>One entry of what an effect plays.</summary>
/// <param name="Delay">Seconds of pause before it.</param>
public sealed record SpineEffectData(float Delay, bool IsLoop, string AnimationName);

/// <summary>An effect that plays a short list of motions.</summary>
public sealed class SpineEffectHandler : BaseEffectObject
{
    private readonly EffectTrack track = new();
    private readonly SKColor colour;
    private readonly int addLayerOrder;
    private readonly BehindPart behind;
    private List<SpineEffectData> animationDatas = [];
    private EffectMotion? seen;
    /// <summary>
    /// Track time up to which particles have been thrown; -1 before a round, so that a spray at 0
    /// still counts as new.
    /// </summary>
    private float seenTime;
    private Sprite[] pictures = [];
    private SKPaint[] paints = [];
    private int index;

    /// <param name="colour">Of the hero whose effect it is.</param>
    public SpineEffectHandler(SKColor colour, int addLayerOrder = 1)
    {
        this.colour = colour;
        this.addLayerOrder = addLayerOrder;
        behind = new BehindPart(this);
        Add(behind);
        ChangeLayerOrder(1);
    }

    private static FieldEffects Library => FieldEffects.Instance;

    /// <summary>It goes on until it is cleared.</summary>
    public bool IsLooping => Active && track.IsLooping;

    /// <summary>Seconds from its start until it strikes.</summary>
    public float HitTime => animationDatas.Count > 0 ? Library.Find(animationDatas[0].AnimationName)?.Hit ?? 0 : 0;

    public void Initialized(List<SpineEffectData> spineEffectDatas) => animationDatas = spineEffectDatas;

    public override void InvokeEffect() => PlayCurrent();

    public void InvokeAllEffect()
    {
        Active = true;
        for (var i = 0; i < animationDatas.Count; i++)
        {
            if (i == 0)
                track.Set(Library.Find(animationDatas[0].AnimationName), animationDatas[0].IsLoop);
            else
                track.Queue(Library.Find(animationDatas[i].AnimationName), animationDatas[i].IsLoop, animationDatas[i].Delay);
        }

        ChangeAnimationSpeed();
        ShowFirst();
    }

    public void NextChangeAnimation()
    {
        // With three entries the index goes 0, 1, 2 and back to 0.
        index = index + 1 < animationDatas.Count ? index + 1 : 0;
        PlayCurrent();
    }

    public void ChangeAnimationSpeed() => track.TimeScale = UnitHandler.GetAnimationSpeed();

    public override void Clear()
    {
        Rest();
        index = 0;
        track.Set(null, false);
        track.TimeScale = 1;
        seen = null;
    }

    public override void ChangeLayerOrder(int layerOrder)
    {
        // With layer 5 and the usual addition of 1, the front is drawn at 6 and the back at 4,
        // leaving 5 between them for the unit.
        SortingOrder = layerOrder + addLayerOrder;
        behind.SortingOrder = layerOrder - 1;
    }

    public int GetLayerOrder() => SortingOrder;

    private void PlayCurrent()
    {
        Active = true;
        if (index < animationDatas.Count)
            track.Set(Library.Find(animationDatas[index].AnimationName), animationDatas[index].IsLoop);
        ChangeAnimationSpeed();
        ShowFirst();
    }

    /// <summary>Seen in the very frame that asks for it, and from the start when it plays already.</summary>
    private void ShowFirst()
    {
        // Forgetting the motion makes StepSprays begin it anew, with its shake and its first
        // particles, even when the same one is played again.
        seen = null;
        if (track.Motion is { } motion)
            StepSprays(motion);
    }

    protected override void OnEveryFrame()
    {
        base.OnEveryFrame();
        if (track.Motion is { } motion)
            StepSprays(motion);
        track.Step(Game.Clocks.DeltaTime);
        if (track.IsEmpty)
            Active = false; // played to its end; its place is kept until somebody clears it
    }

    private void StepSprays(EffectMotion motion)
    {
        if (seen != motion || track.Time < seenTime)
            seenTime = -1; // another motion, or the next round of a loop
        if (seen != motion)
            Begin(motion);

        foreach (var spray in motion.Sprays)
        {
            // Due once in a round, whatever the frame rate: a burst at 0.3 with frames at 0.25 and
            // 0.35 comes with the second.
            if (spray.Count > 0 && spray.At > seenTime && spray.At <= track.Time)
                Throw(spray, spray.Count);
            if (spray.Rate > 0 && track.Time >= spray.At)
            {
                // Whole particles only: how many were due until now, less those that were due a frame ago.
                var before = MathF.Max(0, seenTime - spray.At);
                // At a rate of 10, going from 0.25 to 0.45 gives 4 less 2, so two; rounding each
                // frame by itself would lose the fractions.
                Throw(spray, (int)((track.Time - spray.At) * spray.Rate) - (int)(before * spray.Rate));
            }
        }

        seenTime = track.Time;
    }

    private void Begin(EffectMotion motion)
    {
        seen = motion;
        if (motion.Shake > 0)
            Space?.Camera.Shake(motion.Shake);
        // The arrays only grow, so they can be longer than the motion's sprites; loops must go by
        // motion.Sprites.
        if (pictures.Length < motion.Sprites.Length)
            (pictures, paints) = (new Sprite[motion.Sprites.Length], new SKPaint[motion.Sprites.Length]);
        for (var i = 0; i < motion.Sprites.Length; i++)
        {
            var sprite = motion.Sprites[i];
            pictures[i] = FieldEffects.PictureOf(sprite);
            paints[i] = Library.PaintOf(sprite.Own ? colour : sprite.Colour, sprite.Glows);
        }
    }

    private void Throw(EffectSpray spray, int count)
    {
        if (count <= 0 || Space is not { } space)
            return;

        var matrix = SceneMatrix;
        // Sprays count y downwards and the field upwards, hence the minus sign.
        var place = Vector2.Transform(new Vector2(spray.X, -spray.Y) * FieldParticles.Unit, matrix);
        space.Particles.Throw(spray.Style, spray.Own ? colour : SKColors.White, count, place, matrix.GetDeterminant() < 0);
    }

    protected internal override void Render(SKCanvas canvas) => Render(canvas, isBehind: false);

    private void Render(SKCanvas canvas, bool isBehind)
    {
        // Pictures and paints fit the motion in seen alone. When the track has gone on to a queued
        // one, drawing waits until Begin has loaded its own.
        if (track.Motion is not { } motion || motion != seen)
            return;

        canvas.Scale(FieldParticles.Unit, -FieldParticles.Unit);
        for (var i = 0; i < motion.Sprites.Length; i++)
        {
            var sprite = motion.Sprites[i];
            var time = track.Time;
            // From counts in and To does not; a To of 0 means no end.
            if (sprite.Behind != isBehind || time < sprite.From || (sprite.To > 0 && time >= sprite.To))
                continue;

            // The curves count from the sprite's own start.
            time -= sprite.From;
            var alpha = Math.Clamp(sprite.Alpha.At(time), 0, 1);
            var size = sprite.Size * sprite.Scale.At(time);
            if (alpha <= 0.01f || size <= 1)
                continue;

            paints[i].Color = SKColors.White.WithAlpha((byte)(alpha * 255));
            // Each sprite moves and turns the canvas, so it is put back before the next.
            var saved = canvas.Save();
            canvas.Translate(sprite.X.At(time), sprite.Y.At(time));
            canvas.RotateDegrees(sprite.Turn.At(time));
            var (halfWidth, halfHeight) = (size * sprite.Widen.At(time) / 2, size * sprite.Flat / 2);
            pictures[i].Draw(canvas, new SKRect(-halfWidth, -halfHeight, halfWidth, halfHeight), paints[i], isMoving: true);
            canvas.RestoreToCount(saved);
        }
    }

    /// <summary>What of the effect lies behind the unit.</summary>
    private sealed class BehindPart(SpineEffectHandler effect) : FieldObject
    {
        protected internal override void Render(SKCanvas canvas) => effect.Render(canvas, isBehind: true);
    }
}
