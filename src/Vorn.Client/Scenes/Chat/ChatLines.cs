using Protocol.GameWebAndClient;
using Vorn.Client.Network.Player;
using Vorn.Client.UI.Style;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>What was said in a talk. The newest line comes into sight by itself, unless the player reads older ones.</summary>
public sealed class ChatLines : ScrollArea
{
    private const int MostRows = 200;
    private const float RowGap = 4;
    private const float NearTheEnd = 120;

    private readonly Column contents = new(RowGap);
    private readonly List<ChatUIItem> rows = [];
    private Tween? scrolling;

    public ChatLines()
    {
        FadesInto = Colours.Well;
        Add(contents);
    }

    /// <summary>A line was clicked that leads somewhere.</summary>
    public Action<ChatUIItem, IChat>? Shared { get; set; }

    /// <summary>In place of those of another talk.</summary>
    public void Show(IEnumerable<IChat> said)
    {
        Clear();
        foreach (var line in said)
            AddRow(line);
        scrolling?.Stop();
        ArrangeTree(); // the new rows have no places yet
        NormalizedOffset = 1;
    }

    public void AddLine(IChat line)
    {
        var isAtEnd = scrolling is { IsPlaying: true } || Offset >= MaxOffset - NearTheEnd;
        var row = AddRow(line);
        row.Alpha = 0;
        row.Play(row.FadeTo(1, 0.2f), unscaled: true);
        var gone = Trim(MostRows);
        if (isAtEnd || line.SenderName == UserInfo.Instance.LocalUserData.NickName)
            ScrollToNewest();
        else
            Offset = Math.Max(0, Offset - gone);
    }

    public void Clear() => Trim(0);

    private ChatUIItem AddRow(IChat line)
    {
        var row = new ChatUIItem();
        row.BuildOnce();
        row.Setup(ChatControl.CurrentState, line, (clicked, shared) => Shared?.Invoke(clicked, shared));
        contents.Add(row);
        rows.Add(row);
        return row;
    }

    /// <returns>By how much the rest has moved up.</returns>
    private float Trim(int most)
    {
        var old = rows.GetRange(0, Math.Max(0, rows.Count - most));
        old.ForEach(static row => row.Destroy());
        rows.RemoveRange(0, old.Count);
        return old.Sum(static row => row.Height + RowGap);
    }

    /// <summary>New rows have their places one frame later.</summary>
    private void ScrollToNewest()
    {
        var from = Offset;
        scrolling?.Stop();
        scrolling = this.Play(
            Clip.Sequence(Clip.Wait(0.1f), Clip.Value(0, 1, 0.3f, share => Offset = from + (MaxOffset - from) * share, Ease.OutQuad)), unscaled: true);
    }
}
