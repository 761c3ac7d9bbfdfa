using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>The way into a mode. A lock hangs on it until the player has come far enough.</summary>
public class ModeCard : Button
{
    public const string LOCKED = "Locked";
    public const string UNLOCK = "UnLock";

    private const float LockX = 50;
    private const float LockY = 40;

    private readonly Picture padlock = new Picture("ui", "icon-lock").At(LockX, LockY, 44, 44);
    private readonly ColourBox shade = new ColourBox(Colours.Night.WithAlpha(88), 18) { IgnoresPointer = true }.Stretched();
    private readonly Node contents = new Node().Stretched();

    public ModeCard(string colour, string icon) : base(Looks.Card(colour))
    {
        Size = new(288, 92);
        Add(Pieces.Icon(icon, 72).At(10, 7));
        Add(Title);
        Add(Note);
        base.Add(contents);
        base.Add(shade.Hidden());
        base.Add(padlock.Hidden());
        padlock.IgnoresPointer = true;

        LockAnimator = new Animator { IsWanted = () => IsAlive };
        LockAnimator.State("Open");
        LockAnimator.State(LOCKED, Clip.Call(() => ShowLock(true))).On(LOCKED);
        LockAnimator.State(UNLOCK, Clip.Sequence(
            Clip.Together(padlock.MoveBy(0, 90, 0.45f, Ease.InQuad), padlock.TurnTo(24, 0.45f, Ease.InQuad), padlock.FadeTo(0, 0.45f, Ease.InQuad), shade.FadeTo(0, 0.45f)),
            Clip.Call(() => ShowLock(false)))).On(UNLOCK);
    }

    public Label Title { get; } = new Label(Texts.Outlined.Sized(24)).At(92, 0, 184, 86);

    public Label Note { get; } = new Label(Texts.Caption.Coloured(new(0xe8, 0xd9, 0xff))).At(92, 47, 184, 28);

    public Animator LockAnimator { get; }

    protected virtual float TitleWidth => 184;

    protected override void Arrange()
    {
        base.Arrange();
        var hasNote = Note.Text.Length > 0;
        Title.At(92, hasNote ? 12 : 0, TitleWidth, hasNote ? 36 : 86);
    }

    /// <summary>A lock lies over all of it.</summary>
    public override void Add(Node? child) => contents.Add(child);

    private void ShowLock(bool isLocked)
    {
        padlock.Active = shade.Active = isLocked;
        padlock.Alpha = shade.Alpha = 1;
        padlock.Rotation = 0;
        padlock.At(LockX, LockY, 44, 44);
    }
}
