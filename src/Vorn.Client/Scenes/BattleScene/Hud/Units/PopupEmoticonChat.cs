using Protocol.GameWebAndClient;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Pictures;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>What the player of this hero has to say, in a bubble beside its head.</summary>
public sealed class PopupEmoticonChat : Node
{
    private const float BubbleSize = 116;
    private const float ScaleBelowFace = 0.85f; // fits between the names and the windows between two rounds
    private const float FaceTop = 16;
    private const float FaceSize = 76;
    private const float Seconds = 1.8f;
    private const float BesideBar = 6;

    private readonly Picture bubble = new Picture(Pieces.Ui("bubble-other")).At(0, 0, BubbleSize, BubbleSize);
    private readonly Picture face = new Picture().At(20, FaceTop, FaceSize, FaceSize);
    private Tween? motion;

    public PopupEmoticonChat()
    {
        this.Sized(BubbleSize, BubbleSize);
        IgnoresPointer = true;
        Active = false;
        Add([bubble, face]);
    }

    /// <summary>In the corner of the team, where it has its place. Else it stands beside the hero's bar.</summary>
    public bool IsBelowFace { get; init; }

    public static Sprite SpriteOf(Consts.EmoticonIndex index) => Pieces.Ui("emote-" + index.ToString().ToLowerInvariant());

    /// <param name="isReverse">For enemies: on the other side of the hero. The face itself is never turned.</param>
    public void Setting(int index, bool isReverse)
    {
        if (index is < 0 or >= (int)Consts.EmoticonIndex.Max)
            return;

        motion?.Stop();
        face.Sprite = SpriteOf((Consts.EmoticonIndex)index);
        var side = isReverse ? 1 : -1;
        if (IsBelowFace)
        {
            bubble.Scale = new(-side, -1);
            face.Y = BubbleSize - FaceSize - FaceTop;
            Pivot = new(isReverse ? 1 : 0, 0);
        }
        else
        {
            bubble.Scale = new(side, 1);
            Position = new(isReverse ? CharacterStatus.FullWidth + BesideBar : -BubbleSize - BesideBar, -46);
            Pivot = new(isReverse ? 0 : 1, 1);
        }

        Active = true;
        Alpha = 1;
        Scale = new(0.3f);
        face.Rotation = 0;
        var nod = Clip.Sequence(face.TurnTo(-12, 0.15f), face.TurnTo(12, 0.25f), face.TurnTo(-8, 0.25f), face.TurnTo(0, 0.2f));
        motion = this.Play(
            Clip.Sequence(this.ScaleTo(IsBelowFace ? ScaleBelowFace : 1, 0.25f, Ease.OutBack), nod, Clip.Wait(Seconds - 0.85f), this.FadeTo(0, 0.2f)), () => Active = false, unscaled: true);
    }
}
