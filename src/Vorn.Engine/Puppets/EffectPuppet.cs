using System.Numerics;
using MorvelUtils.Log;
using SkiaSharp;
using Vorn.Engine.Particles;

namespace Vorn.Engine.Puppets;

/// <summary>
/// Shows the named effects of a battle: a blow, a spell, a state. Counts in the units of a puppet, from the same ground
/// point, so it can simply be laid over one. When an effect is over, nothing is left of it.
/// </summary>
public sealed class EffectPuppet(PuppetStore? store = null, EffectAtlas? atlas = null)
{
    private static readonly SKSamplingOptions Linear = new(SKFilterMode.Linear);

    private readonly MotionLibrary motions = (store ?? PuppetStore.Game).Motions;
    private readonly EffectAtlas atlas = atlas ?? EffectAtlas.Game;
    private SKRect[] sources = [];
    private PuppetMotion? shown;

    public PuppetTrack Track { get; } = new();

    /// <summary>How fast its time passes.</summary>
    public float TimeScale { get; set; } = 1;

    /// <summary>Whether there is something to see.</summary>
    public bool IsShown => Track.Current is { Motion: not null } entry && (entry.Loops || entry.Motion.Holds || !entry.IsComplete || Track.Entries.Count > 1);

    public PuppetEntry Play(string effect, bool loops = false, Action? completed = null) => Track.Set(FindOrReport(effect), loops, completed);

    public PuppetEntry Queue(string effect, bool loops = false, float delay = 0, Action? completed = null)
        => Track.Queue(FindOrReport(effect), loops, delay, completed);

    public void Clear() => Track.Set(null);

    public void Step(float seconds) => Track.Step(seconds * TimeScale);

    public void Draw(SKCanvas canvas)
    {
        if (!IsShown || atlas.Image is not { } image)
            return;
        var entry = Track.Current!;
        var pictures = entry.Motion!.Pictures;
        if (shown != entry.Motion)
        {
            shown = entry.Motion;
            sources = [.. pictures.Select(picture => atlas.Find(picture.Name))];
        }

        for (var i = 0; i < pictures.Length; i++)
        {
            var picture = pictures[i];
            var pose = picture.Track?.At(entry.MotionTime) ?? PartPose.Rest;
            if (pose.Alpha <= 0)
                continue;

            canvas.Save();
            var m = Matrix3x2.CreateScale(pose.ScaleX, pose.ScaleY) * Matrix3x2.CreateRotation(pose.Rotate * MathF.PI / 180);
            canvas.Concat(new SKMatrix(m.M11, m.M21, picture.At.X + pose.X, m.M12, m.M22, picture.At.Y + pose.Y, 0, 0, 1));
            picture.Paint.Color = SKColors.White.WithAlpha((byte)(Math.Min(1, pose.Alpha) * 255));
            canvas.DrawImage(image, sources[i], SKRect.Create(-picture.Size / 2, -picture.Size / 2, picture.Size, picture.Size), Linear, picture.Paint);
            canvas.Restore();
        }
    }

    private PuppetMotion? FindOrReport(string name)
    {
        var effect = motions.FindEffect(name);
        if (effect is null)
            Log.Error($"There is no effect {name}");
        return effect;
    }
}
