/*
 * Draws one chat line as a bubble with the talk's label and the sender's name above it. Setup
 * fills in texts and colours and picks one of two backgrounds, the clickable one for others or the
 * plain picture for the player's own; Place then measures the text and sizes everything around it.
 * The text has to be set before Place runs.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.Network.Player;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Text;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>One line of a talk in a bubble: those of others on the left, one's own on the right.</summary>
[View("Prefabs/Main/Chat/ChatUIItem")]
public sealed class ChatUIItem : View
{
    public const float FullWidth = 816;

    private const float BubbleTop = 24;
    private const float TextLeft = 28;
    private const float LineHeight = 28;

    private static readonly TextStyle OthersText = Texts.Ink.Wrapped.Plain;
    private static readonly TextStyle OwnText = OthersText.Coloured(new(0x10, 0x30, 0x5a));
    private static readonly ButtonLook Bubble = new("ui", "bubble-other", "bubble-other", "bubble-other", Texts.Body, 0, 2);

    private readonly Label labelText = new(Texts.Caption);
    private readonly Label nicknameText = new(Texts.Caption);
    private readonly Label contentsText = new() { IgnoresPointer = true };
    private readonly Button share = new Button(Bubble).Named("Share");
    private readonly Picture own = new("ui", "bubble-own");

    protected override Node Build() => new Node { labelText, nicknameText, share, own, contentsText };

    /// <param name="onShared">For lines that lead somewhere.</param>
    public void Setup(ChatControl.State talk, IChat line, Action<ChatUIItem, IChat> onShared)
    {
        var isOwn = line.SenderName == UserInfo.Instance.LocalUserData.NickName;
        labelText.Style = Texts.Caption.Coloured(ChatLine.GetColour(talk));
        labelText.Text = ChatLine.GetLabel(talk);
        nicknameText.Style = Texts.Caption.Plain.Coloured(isOwn ? Colours.Gold : Colours.Cream);
        nicknameText.Text = line.SenderName;
        contentsText.Style = isOwn ? OwnText : OthersText;
        contentsText.Text = ChatLine.GetContents(line);
        own.Active = isOwn;
        share.Active = !isOwn;
        // Only lines that lead somewhere take the pointer. The player's own lines cannot be
        // clicked at all, because this button is inactive for them.
        share.IgnoresPointer = !LeadsSomewhere(line);
        On(share, SoundManager.WithClickLevel2(() => onShared(this, line)));
        Place(isOwn);
    }

    /// <summary>
    /// A clan's promotion is of use only to a player without a clan, while the codes can be
    /// followed by anybody.
    /// </summary>
    private static bool LeadsSomewhere(IChat line) => line.ChatType switch
    {
        ChatType.ClanPromotion => UserInfo.Instance.ClanData is null,
        ChatType.PvpCode or ChatType.LabyrinthCode or ChatType.DungeonCode or ChatType.ClanDungeonCode => true,
        _ => false,
    };

    public float BubbleWidth => share.Width;

    private void Place(bool isOwn)
    {
        // Text gets at most 816 - 56 = 760 before it wraps. A text 200.3 wide gets 205, so the
        // bubble is 261 wide, and one's own starts at 816 - 261 = 555.
        var width = MathF.Ceiling(Math.Min(contentsText.FullWidth + 4, FullWidth - 2 * TextLeft));
        // The width is set first because the wrapped height measured on the next line depends on
        // it; the final place follows once the height is known.
        contentsText.At(0, BubbleTop + 13, width, 0);
        // Turns the measured height into whole lines, at least one, of 28 each. Two lines give 56,
        // a bubble 86 high and a row of 24 + 56 + 34 = 114.
        var height = LineHeight * MathF.Max(1, MathF.Round(contentsText.TextSize.Height / (contentsText.Style.Size * contentsText.Style.LineHeight)));
        var bubble = width + 2 * TextLeft;
        var left = isOwn ? FullWidth - bubble : 0;
        contentsText.At(left + TextLeft, BubbleTop + 9, width, height);
        share.At(left, BubbleTop, bubble, height + 30);
        own.At(left, BubbleTop, bubble, height + 30);

        var (label, name) = (MathF.Ceiling(labelText.FullWidth) + 2, MathF.Min(400, MathF.Ceiling(nicknameText.FullWidth) + 2));
        // One's own heading ends 14 before the right edge: with a label of 40 and a name of 100 it
        // starts at 654 and ends at 802.
        var start = isOwn ? FullWidth - 14 - label - 8 - name : 14;
        labelText.At(start, 0, label, 24);
        nicknameText.At(start + label + 8, 0, name, 24);
        Size = Children[0].Size = new(FullWidth, BubbleTop + height + 34);
    }
}
