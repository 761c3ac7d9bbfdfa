/*
 * Adds a notice dot to a lobby button. The dot is a child of the icon picture, so it goes where
 * the icon goes. Setting HasNotice shows or hides the dot and sets the animator flag, which leads
 * to the state whose clip scales the dot.
 */
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>A part of the lobby's lower bar. A red dot says that something waits there; it pops once when it comes.</summary>
public sealed class MenuButton : Button
{
    public const string ANIMATOR_NOTICE = "IsNotice";

    private readonly Picture notice = new Picture("ui", "badge-dot").At(26, -10, 28, 28).Hidden();

    public MenuButton(string icon) : base(new ButtonLook("ui", "bar-screen", "bar-screen", "bar-screen", Texts.Outlined, 0, 2))
    {
        var picture = Pieces.Icon(icon, 46);
        picture.Add(notice);
        Icon = picture;
        Label.Style = Label.Style with { Align = Engine.Text.HorizontalAlign.Centre };
        Animator = new Animator { IsWanted = () => IsAlive };
        Animator.State("Quiet");
        // OutBack overshoots its end value before it settles, and that gives the pop.
        Animator.State("Notice", Clip.Value(0.2f, 1, 0.3f, scale => notice.Scale = new(scale), Ease.OutBack)).When(ANIMATOR_NOTICE);
    }

    public Animator Animator { get; }

    public bool HasNotice
    {
        get => notice.Active;
        set
        {
            // The getter reads Active back, so the dot itself is the record of the notice.
            notice.Active = value;
            Animator.SetBool(ANIMATOR_NOTICE, value);
        }
    }
}
