using Vorn.Engine;
using Vorn.Engine.Motion;

namespace Vorn.Client.UI.Parts;

public static class Unasked
{
    private const float DeafSeconds = 0.5f;

    /// <summary>For offers that appear by themselves. Whoever clicks in the first moment was about to click something else.</summary>
    public static void ComeUnasked(this Node offer)
    {
        offer.IgnoresPointer = true;
        offer.Play(Clip.Sequence(Clip.Wait(DeafSeconds), Clip.Call(() => offer.IgnoresPointer = false)), unscaled: true);
    }
}
