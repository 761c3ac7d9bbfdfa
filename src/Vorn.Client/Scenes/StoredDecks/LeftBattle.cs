using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>Tells the player how a battle against a stored deck has ended that they left.</summary>
public static class LeftBattle
{
    public static void Tell(LeftBattleData left)
    {
        var (title, result) = left.Kind switch
        {
            StoredDeckBattle.ClanWar => (Message.ClanMainClanWar, WarLobbyControl.GetNoticeText(left.Result, left.Point)),
            StoredDeckBattle.RankingWar => (Message.ClanMainRankWar, WarLobbyControl.GetNoticeText(left.Result, left.Point)),
            _ => (Message.MainSceneDuel, GetDuelText(left)),
        };
        JinterUIManager.ShowAlert(StringsHelper.GetMessage(title), $"{StringsHelper.GetMessage(Message.LeftBattle, left.Opponent)}\n\n{result}");
    }

    private static string GetDuelText(LeftBattleData left)
    {
        var result = left.Result switch
        {
            BattleResult.Win => Message.ClanWarResultPopupWin,
            BattleResult.Lose => Message.ClanWarResultPopupLose,
            _ => Message.ClanWarResultPopupDraw,
        };
        return $"{StringsHelper.GetMessage(result)}\n{StringsHelper.GetMessage(Message.Score)} {left.Point:+0;-0;0}";
    }
}
