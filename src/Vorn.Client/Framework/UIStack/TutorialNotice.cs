using System.Numerics;
using System.Text.RegularExpressions;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Input;
using Vorn.Engine.Motion;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Framework;

/// <summary>
/// The board on which the book that tells the tale speaks to new players. A click anywhere goes on. Where it is on the button that
/// a finger points at, or that the text names, the button hears of it as well: whoever does as told needs no second click.
/// </summary>
[View("Prefabs/Tutorial/TutorialNotice")]
public sealed partial class TutorialNotice : View
{
    private const float Book = 120;
    private const float LeastHeight = 112;
    private const float LongestLine = 500;

    /// <summary>Above the lower edge, where it covers least.</summary>
    private static readonly Vector2 DefaultPlace = new(640, 580);

    private readonly ColourBox background = new ColourBox(Colours.Night.WithAlpha(0x80)).Stretched();
    private readonly Node noticeBoard = new();
    private readonly Picture panel = new(Pieces.Ui("panel-popup"));
    private readonly Label text = new(Texts.Ink.Wrapped with { Size = 22, IsEven = true });
    private readonly Picture next = Pieces.Icon("arrow-down", 28);
    private Vector2 place = DefaultPlace;
    private string[] namedButtons = [];
    private PointerInput? pointer;

    public TutorialNotice()
    {
        this.Stretched();
        BlocksPointer = true;
        Pointer.Clicked = _ => OnPointerClickDelegate?.Invoke();
    }

    /// <summary>A word about the screen on which it stands. It keeps no click from it.</summary>
    /// <param name="middle">Of the board.</param>
    public static TutorialNotice MakeAdvice(string message, Vector2 middle)
    {
        var notice = new TutorialNotice { IsVeiled = false, IsAsking = true };
        notice.BuildOnce();
        notice.SetText(message);
        notice.MoveNoticeBoardToPosition(middle);
        return notice;
    }

    public Action? OnPointerClickDelegate { get; set; }

    /// <summary>Where the tip of the finger is that helps the text, if there is one.</summary>
    public Func<Vector2?> Finger { get; set; } = static () => JinterUIManager.FingerTip;

    /// <summary>What lies behind is darker. Not where the player is to click it.</summary>
    public bool IsVeiled
    {
        set => background.Active = value;
    }

    protected override Node Build()
    {
        noticeBoard.Add([panel, new Picture(Pieces.Ui("narrator")).At(0, -4, Book, Book), text, next]);
        return new Node { background, noticeBoard }.Stretched();
    }

    /// <summary>The player is to do something elsewhere, and a click on the board does nothing.</summary>
    public bool IsAsking
    {
        set
        {
            IgnoresPointer = value;
            next.Active = !value;
        }
    }

    public void SetActive(bool set) => Active = set;

    /// <summary>The next page, or the first one if the board isn't shown yet. It is as large as the lines need.</summary>
    public void SetText(string message)
    {
        Game.Pointer.Introduce(this, isUnasked: !ActiveInTree);
        if (text.Text == message)
            return;

        text.Text = message;
        namedButtons = [.. Quoted().Matches(message).Select(static quoted => quoted.Groups[1].Value)];
        text.Size = new(LongestLine, 0);
        var size = text.TextSize;
        var height = MathF.Max(LeastHeight, size.Height + 40);
        noticeBoard.Size = new(Book + size.Width + 64, height);
        panel.At(Book / 2, 0, noticeBoard.Width - Book / 2, height);
        text.At(Book + 12, (height - size.Height) / 2 - 2, text.Width, size.Height);
        next.Position = new(noticeBoard.Width - 40, height - 40);
        MoveNoticeBoardToPosition(place);
        noticeBoard.Alpha = 0;
        noticeBoard.Play(noticeBoard.FadeTo(1, 0.14f), unscaled: true);
    }

    /// <param name="middle">Of the board.</param>
    public void MoveNoticeBoardToPosition(Vector2 middle)
    {
        place = middle;
        noticeBoard.Position = middle - noticeBoard.Size / 2;
    }

    public void MoveNoticeBoardToDefault() => MoveNoticeBoardToPosition(DefaultPlace);

    // Clicks on what it speaks of

    protected override bool Contains(Vector2 point) =>
        base.Contains(point) && (IsOnBoard(point) || !IsMeant(Game.Pointer.ClickableBelow(this, ToWorld(point))));

    private bool IsOnBoard(Vector2 point)
    {
        var onBoard = point - noticeBoard.Position;
        return onBoard.X >= 0 && onBoard.Y >= 0 && onBoard.X < noticeBoard.Width && onBoard.Y < noticeBoard.Height;
    }

    private bool IsMeant(Node? clickable) => clickable is Button button && (namedButtons.Contains(button.Text) || IsPointedAt(button));

    /// <summary>Its twin is as good: there are two dice, and one finger.</summary>
    private bool IsPointedAt(Button button) => Finger() is { } tip && Game.Pointer.ClickableBelow(this, tip) is Button pointed
        && (pointed == button || (pointed.Text.Length > 0 && pointed.Text == button.Text));

    protected override void OnEnabled()
    {
        pointer = Game.Pointer;
        pointer.Clicking += GoOnWith;
    }

    protected override void OnDisabled() => pointer!.Clicking -= GoOnWith;

    private void GoOnWith(Node clicked)
    {
        if (!IgnoresPointer && clicked != this && IsMeant(clicked))
            OnPointerClickDelegate?.Invoke();
    }

    [GeneratedRegex("[\"“「『]([^\"”」』]+)[\"”」』]")]
    private static partial Regex Quoted();
}
