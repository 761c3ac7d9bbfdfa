namespace Vorn.Engine.Motion;

/// <summary>Everything that moves by itself at the moment. The frame steps it once.</summary>
public sealed class TweenPlayer
{
    private readonly List<Tween> tweens = [];

    public int Count => tweens.Count;

    /// <param name="scaled">Seconds of game time since the last frame.</param>
    /// <param name="unscaled">Seconds of real time since the last frame.</param>
    /// <param name="report">Hears of motions that fail. They are stopped, and the others go on; without it the error goes to the caller.</param>
    public void Step(float scaled, float unscaled, Action<Exception>? report = null)
    {
        var last = tweens.Count; // what starts during the step has shown its first picture already
        for (var i = 0; i < last; i++)
        {
            if (!tweens[i].IsPlaying)
                continue;

            try
            {
                tweens[i].Step(tweens[i].Unscaled ? unscaled : scaled);
            }
            catch (Exception error) when (report is not null)
            {
                tweens[i].Stop();
                report(error);
            }
        }

        tweens.RemoveAll(static tween => !(tween.IsListed = tween.IsPlaying));
    }

    internal void Add(Tween tween)
    {
        if (tween.IsListed)
            return;
        tween.IsListed = true;
        tweens.Add(tween);
    }
}

public static class Tweens
{
    [ThreadStatic]
    private static TweenPlayer? player;

    /// <summary>Of this thread: the game moves things only on its main thread, and tests that run side by side each have their own.</summary>
    public static TweenPlayer Player => player ??= new TweenPlayer();
}
