/*
 * Lays out a card with icon, title and note, and plays the lock that can cover it. The override of
 * Add puts what the card shows into an inner node, while the shade and the padlock are added to
 * the button itself, after that node. LockAnimator takes the LOCKED and UNLOCK triggers, and both
 * end in ShowLock, which shows or hides the lock and puts it back in its first pose.
 */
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

    protected const float FullWidth = 288;

    private const float LockX = 50;
    private const float LockY = 40;

    private readonly float textX;
    private readonly Picture padlock = new Picture("ui", "icon-lock").At(LockX, LockY, 44, 44);
    private readonly ColourBox shade = new ColourBox(Colours.Night.WithAlpha(88), 18) { IgnoresPointer = true }.Stretched();
    private readonly Node contents = new Node().Stretched();

    public ModeCard(string colour, string icon, float width = FullWidth, float iconSize = 72) : base(Looks.Card(colour))
    {
        Size = new(width, 92);
        // The icon stands 10 from the edge, which leaves 10 between it and the text: an icon of 72
        // puts the text at 92.
        textX = iconSize + 20;
        Add(Pieces.Icon(icon, iconSize).At(10, 7));
        Add(Title);
        Add(Note);
        // These go through base.Add because the override would put them inside contents. Children
        // that a subclass adds later still land under the lock.
        base.Add(contents);
        base.Add(shade.Hidden());
        base.Add(padlock.Hidden());
        padlock.IgnoresPointer = true;

        LockAnimator = new Animator { IsWanted = () => IsAlive };
        LockAnimator.State("Open");
        LockAnimator.State(LOCKED, Clip.Call(() => ShowLock(true))).On(LOCKED);
        // The padlock falls, turns and fades while the shade fades; hiding them has to wait until
        // that is over.
        LockAnimator.State(UNLOCK, Clip.Sequence(
            Clip.Together(padlock.MoveBy(0, 90, 0.45f, Ease.InQuad), padlock.TurnTo(24, 0.45f, Ease.InQuad), padlock.FadeTo(0, 0.45f, Ease.InQuad), shade.FadeTo(0, 0.45f)),
            Clip.Call(() => ShowLock(false)))).On(UNLOCK);
    }

    public Label Title { get; } = new(Texts.Outlined.Sized(24));

    public Label Note { get; } = new(Texts.Caption.Coloured(new(0xe8, 0xd9, 0xff)));

    public Animator LockAnimator { get; }

    /// <summary>Kept free beside the title.</summary>
    protected virtual float TitleMargin => 0;

    protected override void Arrange()
    {
        base.Arrange();
        var hasNote = Note.Text.Length > 0;
        var textWidth = Width - textX - 12;
        // Without a note the title takes the height of the card; with one it moves up to make
        // room. At a width of 288 and an icon of 72 the text has 184, and a TitleMargin of 62
        // leaves the title 122 of it.
        Title.At(textX, hasNote ? 12 : 0, textWidth - TitleMargin, hasNote ? 36 : 86);
        Note.At(textX, 47, textWidth, 28);
    }

    /// <summary>A lock lies over all of it.</summary>
    public override void Add(Node? child) => contents.Add(child);

    private void ShowLock(bool isLocked)
    {
        padlock.Active = shade.Active = isLocked;
        // Undoes what the unlock clip did to them. Without this, a card locked again would show a
        // faded padlock out of its place.
        padlock.Alpha = shade.Alpha = 1;
        padlock.Rotation = 0;
        padlock.At(LockX, LockY, 44, 44);
    }
}
