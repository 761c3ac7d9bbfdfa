namespace Vorn.Engine.Motion;

/// <summary>The prepared motions of a view, asked for by id. Several may share one.</summary>
public sealed class TweenSet(Node view)
{
    private readonly List<(string Id, Tween Tween)> tweens = [];

    public TweenSet Add(string id, Clip clip, bool unscaled = false, bool loops = false, bool swings = false, Action? completed = null)
    {
        tweens.Add((id, new Tween(clip) { Unscaled = unscaled, Loops = loops, Swings = swings, Completed = completed, IsWanted = () => view.IsAlive }));
        return this;
    }

    /// <summary>From the start, and the view goes back to where it was when this was played first.</summary>
    public void Restart(string id) => ForEach(id, static tween => tween.Restart());

    /// <summary>Forwards from where the motion stands.</summary>
    public void Play(string id) => ForEach(id, static tween => tween.Play());

    public void PlayBackwards(string id) => ForEach(id, static tween => tween.PlayBackwards());

    public void Rewind(string id) => ForEach(id, static tween => tween.Rewind());

    public void Stop(string id) => ForEach(id, static tween => tween.Stop());

    public bool IsPlaying(string id) => tweens.Exists(one => one.Id == id && one.Tween.IsPlaying);

    private void ForEach(string id, Action<Tween> action)
    {
        foreach (var (name, tween) in tweens)
        {
            if (name == id)
                action(tween);
        }
    }
}
