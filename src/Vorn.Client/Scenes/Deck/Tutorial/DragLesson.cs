/*
 * Plays an endless hand movement from one point to another beside a board with a short text. The
 * derived classes give the two points, the place of the board and the message. Build puts board
 * and hand on a stretched node; Setup writes the text and starts the loop, which runs until
 * DisposeUI stops it.
 */
using System.Numerics;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>A hand shows how something is dragged until the player has done it. It takes no click.</summary>
public abstract class DragLesson : UIItem
{
    private readonly Vector2 from;
    private readonly Vector2 to;
    private readonly Message text;
    private readonly Label information = new Label(Texts.Ink.Centred.Wrapped.Sized(22)).At(24, 8, 432, 64);
    private readonly Node board = new Node().Sized(480, 84);
    private readonly Picture finger = Pieces.Icon("finger", 96);
    private Tween? showing;

    protected DragLesson(Vector2 from, Vector2 to, Vector2 boardPlace, Message text)
    {
        (this.from, this.to, this.text) = (from, to, text);
        board.Position = boardPlace;
        // The player has to do the real drag underneath while the lesson is shown, so the pointer
        // must pass through it.
        IgnoresPointer = true;
        FadesOut(0.12f);
    }

    public override bool IsGuide => true;

    protected override Node Build()
    {
        board.Add([Pieces.Popup(0, 0, 480, 84), information]);
        return new Node { board, finger }.Stretched();
    }

    public void Setup()
    {
        information.Text = StringsHelper.GetMessage(text);
        // Setup may run again: without this stop two loops would move the same finger.
        showing?.Stop();
        // One round takes 0.2 + 0.2 + 0.9 + 0.2 + 0.2 + 0.4 = 2.1 seconds. The finger fades out at
        // the goal before the next round puts it back at the start, so the jump isn't seen.
        // Unscaled time keeps it independent of the game's speed.
        showing = finger.Play(
            Clip.Sequence(
                Clip.Call(() => finger.Position = from), finger.FadeTo(1, 0.2f), Clip.Wait(0.2f), finger.MoveTo(to.X, to.Y, 0.9f, Ease.InOutQuad), Clip.Wait(0.2f),
                finger.FadeTo(0, 0.2f), Clip.Wait(0.4f)),
            unscaled: true, loops: true);
    }

    /// <summary>
    /// The loop has no end of its own.
    /// </summary>
    public override void DisposeUI() => showing?.Stop();
}

/// <summary>There is one hero more than the deck has places.</summary>
[View("Prefabs/Tutorial/OutGameTutorialChangeCharacterUI")]
public sealed class OutGameTutorialChangeCharacterUI() : DragLesson(new(880, 540), new(650, 240), new(400, 398), Message.TutorialChangeCharacter);

/// <summary>The hero knows a skill more than the set has places.</summary>
[View("Prefabs/Tutorial/OutGameTutorialChangeSkillUI")]
public sealed class OutGameTutorialChangeSkillUI() : DragLesson(new(560, 620), new(840, 200), new(0, 620), Message.TutorialChangeSkill);
