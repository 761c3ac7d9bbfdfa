/*
 * Draws one column as a tile with a caption, a lock state, a gold border and a row of portraits.
 * The owner sets the caption through one of the three floor methods, then calls SetLock and after
 * it SetBorder, because both decide whether the plain caption shows. AddUnit and RemoveUnit change
 * the row of portraits and let Arrange spread it anew. Clicks come out through Button without a
 * look at the lock, so whoever listens has to ask IsLock.
 */
using SkiaSharp;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Pictures;
using Vorn.Engine.Text;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>One column to start on.</summary>
public sealed class ChoiceFloor : Node
{
    private const int Front = 10079;
    private const int Back = 10080;
    private const int Centre = 10081;
    private const float FloorWidth = 212;
    private const float FloorHeight = 196;
    private const float PortraitSize = 72;

    private static readonly TextStyle Caption = Texts.Button with { Size = 22 };
    private static readonly TextStyle ChosenCaption = Caption with { Colour = Colours.Ink, Outline = SKColors.Transparent };

    private readonly Picture open = new Picture(Pieces.Ui("row")).At(0, 0, FloorWidth, FloorHeight);
    private readonly Picture closed = new Picture(Pieces.Ui("panel-inner")).At(0, 0, FloorWidth, FloorHeight - 2);
    private readonly Picture floor;
    private readonly Picture lockImage = Pieces.Icon("lock", 56).At(78, 54);
    private readonly Node border = new Node().Sized(FloorWidth, FloorHeight);
    private readonly Node gridLayoutGroup = new Node().At(0, 22, FloorWidth, PortraitSize);
    private readonly Label desc = new Label(Caption).At(8, FloorHeight - 44, FloorWidth - 16, 32);
    private readonly Label borderDesc = new Label(ChosenCaption).At(24, FloorHeight - 46, FloorWidth - 48, 36);
    /// <summary>
    /// Runs parallel to portraits: one index means one unit in both lists, so whatever adds to or
    /// removes from one must do the same to the other.
    /// </summary>
    private readonly List<string> nicknames = [];
    private readonly List<Picture> portraits = [];
    private bool isLock = true;

    /// <param name="side">"own", "centre" or "enemy": the colour of the floor.</param>
    public ChoiceFloor(string side)
    {
        this.Sized(FloorWidth, FloorHeight);
        floor = new Picture(Pieces.Ui("floor-" + side)).At(14, 46);
        border.Add(new Frame().Stretched());
        border.Add(new ColourBox(Colours.Outline, 14).At(24, FloorHeight - 46, FloorWidth - 48, 40));
        // Lies 3 inside the dark box to the left, right and top and 4 at the bottom (153 + 33 =
        // 186 against 190), which leaves a dark rim around the gold.
        border.Add(new ColourBox(Colours.Gold, 10).At(27, FloorHeight - 43, FloorWidth - 54, 33));
        border.Add(borderDesc);
        Button.Sized(FloorWidth, FloorHeight);
        Add([open, closed, floor, lockImage, gridLayoutGroup, desc, border.Hidden(), Button]);
        // The initial value of isLock changes no picture by itself; this call brings them in line
        // with it.
        SetLock(true);
    }

    public Button Button { get; } = new();

    public void SetBackFloor() => SetText(Back);

    public void SetFrontFloor() => SetText(Front);

    public void SetCenterFloor() => SetText(Centre);

    /// <summary>
    /// Both labels get the same words, since SetBorder swaps one for the other on an open floor.
    /// </summary>
    private void SetText(int textId) => desc.Text = borderDesc.Text = StringsHelper.GetMessage(textId);

    public void SetLock(bool isLock)
    {
        this.isLock = isLock;
        lockImage.Active = closed.Active = isLock;
        // Unlocking shows the plain caption even while the border is on, so SetBorder has to come
        // after SetLock to hide it again.
        desc.Active = open.Active = !isLock;
        floor.Tint = isLock ? new SKColor(0x80, 0x70, 0x98) : SKColors.White;
    }

    public void SetBorder(bool isActive)
    {
        border.Active = isActive;
        // A locked floor keeps its plain caption hidden, even when the border goes away.
        if (!isLock)
            desc.Active = !isActive;
    }

    public bool IsLock() => isLock;

    public void AddUnit(Sprite? charactersPortrait, string nickname)
    {
        var portrait = new Picture(Pieces.Ui("portrait-rare")) { Name = nickname, IgnoresPointer = true }.Sized(PortraitSize, PortraitSize);
        portrait.Add(new Picture(charactersPortrait) { IgnoresPointer = true }.At(6, 6, PortraitSize - 12, PortraitSize - 12));
        gridLayoutGroup.Add(portrait);
        nicknames.Add(nickname);
        portraits.Add(portrait);
        // Gives the newcomer its X before the motion below reads it, so that it drops straight
        // down from -18 to 0 in its own place.
        Arrange(portraits);
        portrait.Y = -18;
        portrait.Play(portrait.MoveTo(portrait.X, 0, 0.22f, Ease.OutBounce));
    }

    public void RemoveUnit(string nickname)
    {
        // A nickname that is not here is no error: the caller may ask every floor without knowing
        // where the unit stands. Of two equal nicknames only the first goes.
        var index = nicknames.IndexOf(nickname);
        if (index < 0)
            return;

        portraits[index].Destroy();
        portraits.RemoveAt(index);
        nicknames.RemoveAt(index);
        Arrange(portraits);
    }

    private static void Arrange(List<Picture> portraits)
    {
        // One or two portraits stand 76 apart; from three on they share 132 between the outer two.
        // Three get a step of 66 and stand at 4, 70 and 136, the last ending at 208 of 212; with
        // more they overlap. The case for few also keeps a single portrait from a division by
        // zero.
        var step = portraits.Count < 3 ? PortraitSize + 4 : (FloorWidth - PortraitSize - 8) / (portraits.Count - 1);
        for (var i = 0; i < portraits.Count; i++)
            portraits[i].X = FloorWidth / 2 - PortraitSize / 2 + (i - (portraits.Count - 1) / 2f) * step;
    }

    /// <summary>The golden rim of the chosen floor.</summary>
    private sealed class Frame : Node
    {
        private static readonly SKPaint Edge = new() { Color = Colours.Outline, Style = SKPaintStyle.Stroke, StrokeWidth = 11, IsAntialias = true };
        private static readonly SKPaint Gold = new() { Color = new SKColor(0xff, 0xc9, 0x4d), Style = SKPaintStyle.Stroke, StrokeWidth = 6, IsAntialias = true };

        protected override void Draw(SKCanvas canvas)
        {
            // The order counts: the gold stroke of 6 covers the middle of the dark one of 11 and
            // leaves 2.5 of it on either side.
            canvas.DrawRoundRect(2, 2, Width - 4, Height - 6, 15, 15, Edge);
            canvas.DrawRoundRect(2, 2, Width - 4, Height - 6, 15, 15, Gold);
        }
    }
}
