/*
 * Plays the motions of a node by id through a TweenSet, driving the shared Tweens.Player by hand.
 */
using System.Numerics;
using Vorn.Engine.Motion;
using Xunit;

namespace Vorn.Engine.Tests.Motion;

public sealed class NodeMotionTests
{
    [Fact]
    public void A_view_plays_its_motions_by_id_and_they_end_with_it()
    {
        var view = new Node().At(10, 20);
        // Both "show" motions run together.
        var tweens = new TweenSet(view)
            .Add("show", view.MoveBy(0, 100, 1, Ease.Linear))
            .Add("show", view.FadeTo(0, 1, Ease.Linear))
            .Add("turn", view.TurnTo(90, 1, Ease.Linear));

        tweens.Restart("show");
        Step(0.5f);
        // Halfway, y is 20 + 50 and alpha 0.5; a quarter second backwards then gives 45 and 0.75.
        Assert.Equal((new Vector2(10, 70), 0.5f, 0f), (view.Position, view.Alpha, view.Rotation));

        tweens.PlayBackwards("show");
        Step(0.25f);
        Assert.Equal((new Vector2(10, 45), 0.75f), (view.Position, view.Alpha));
        tweens.Restart("show");
        // Restart puts the start values back at once, without a step.
        Assert.Equal((new Vector2(10, 20), true, false), (view.Position, tweens.IsPlaying("show"), tweens.IsPlaying("turn")));

        view.Destroy();
        Step(0.5f);
        Assert.Equal((new Vector2(10, 20), 0), (view.Position, Tweens.Player.Count));
    }

    private static void Step(float seconds) => Tweens.Player.Step(seconds, seconds);
}
