using Vorn.Engine;
using Vorn.Engine.Motion;

namespace Vorn.Client.UI.Parts;

public static class Unasked
{
    private const float DeafSeconds = 0.5f;

    /// <summary>For what appears by itself. Whoever clicks in the first moment meant something that was there before.</summary>
    public static void ComeUnasked(this Node node)
    {
        node.IgnoresPointer = true;
        node.Play(Clip.Sequence(Clip.Wait(DeafSeconds), Clip.Call(() => node.IgnoresPointer = false)), unscaled: true);
    }
}
