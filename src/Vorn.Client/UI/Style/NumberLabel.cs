using Vorn.Engine.Motion;
using Vorn.Engine.Text;
using Vorn.Engine.Widgets;

namespace Vorn.Client.UI.Style;

/// <summary>A number that runs to its new value, so that the player sees what was won or spent.</summary>
/// <param name="format">Plain digits without it.</param>
public sealed class NumberLabel(TextStyle style, Func<int, string>? format = null) : Label(style)
{
    private const float Seconds = 0.4f;

    private Tween? running;
    private int shown;

    public void Show(int value)
    {
        running?.Stop();
        shown = value;
        Text = Write(value);
    }

    /// <summary>From what it shows now; at once when nobody has seen it yet.</summary>
    public void RunTo(int value)
    {
        if (Text.Length == 0 || !ActiveInTree)
        {
            Show(value);
            return;
        }

        if (value == shown)
            return;

        running?.Stop();
        var (from, way) = (shown, (double)value - shown);
        shown = value;
        running = this.Play(Clip.Value(0, 1, Seconds, share => Text = Write((int)(from + way * share))), unscaled: true);
    }

    private string Write(int value) => format?.Invoke(value) ?? MainControl.ParseProperty(value);
}
