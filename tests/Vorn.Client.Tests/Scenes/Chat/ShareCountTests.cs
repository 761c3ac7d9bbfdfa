using Protocol.GameWebAndClient;
using Vorn.Client.Framework;

namespace Vorn.Client.Tests.Scenes.Chat;

public sealed class ShareCountTests
{
    /// <summary>A lower count than before is that of a new day, which begins with a wait.</summary>
    [Theory]
    [InlineData(ChatType.ClanPromotion, true)]
    [InlineData(ChatType.DungeonCode, true)]
    [InlineData(ChatType.Normal, false)]
    public void Only_what_is_limited_is_counted(ChatType shared, bool isCounted)
    {
        using var client = new ClientScreen();
        ChatControl.SetUsedCount(shared, 9);
        Assert.Equal(shared == ChatType.ClanPromotion ? Consts.DailyMaxClanPromoteCount : 0, ChatControl.ClanPromoteCount);
        ChatControl.SetUsedCount(shared, 0);
        Assert.Equal(isCounted, ChatControl.HasToWait(shared));
        Assert.Equal(isCounted ? 1 : 0, JinterUIManager.PopupCount);
    }
}
