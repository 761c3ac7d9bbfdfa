/*
 * Turns the record of a battle or live game that went on without the player into an alert. The two
 * Tell overloads choose a title by kind or mode and put the outcome into words. The one for live
 * games collects its lines first and passes them to TellGains, which also takes gold, trophies and
 * cards. Nothing is kept between calls.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>Tells the player how a battle has ended that they left.</summary>
public static class LeftBattle
{
    public static void Tell(LeftBattleData left)
    {
        // Title and result are chosen together so that they can't disagree. Whatever is neither
        // clan war nor ranking war is told as a duel.
        var (title, result) = left.Kind switch
        {
            StoredDeckBattle.ClanWar => (Message.ClanMainClanWar, WarLobbyControl.GetNoticeText(left.Result, left.Point)),
            StoredDeckBattle.RankingWar => (Message.ClanMainRankWar, WarLobbyControl.GetNoticeText(left.Result, left.Point)),
            _ => (Message.MainSceneDuel, GetDuelText(left)),
        };
        JinterUIManager.ShowAlert(StringsHelper.GetMessage(title), $"{StringsHelper.GetMessage(Message.LeftBattle, left.Opponent)}\n\n{result}");
    }

    /// <summary>A live game: what it brought stands below.</summary>
    public static void Tell(LeftGameData left)
    {
        // A broken game has no outcome to tell, so this returns before any result or gain is read.
        if (left.IsBroken)
        {
            JinterUIManager.ShowAlert(GetTitle(left.Mode), StringsHelper.GetMessage(Message.LeftGameBroken));
            return;
        }

        // Arena and clan dungeon are told as won or lost, the other modes by the rounds reached.
        List<string> lines =
        [
            left.Mode is GameMode.PVP or GameMode.PVEClanDungeon
                ? StringsHelper.GetMessage(Message.LeftGame, GetResult(left.IsWon ? BattleResult.Win : BattleResult.Lose))
                : StringsHelper.GetMessage(Message.LeftGameRounds, left.Rounds),
        ];
        if (left is { IsWon: true, IsEarned: false })
            lines.Add(StringsHelper.GetMessage(Message.LeftGameUnearned));
        // Zero or fewer points add no line here, while a duel states its score even at 0.
        if (left.ClanPoints > 0)
            lines.Add(GetScore(left.ClanPoints));
        if (left.Mode != GameMode.PVP)
            lines.Add(StringsHelper.GetMessage(Message.LeftGameEntry));
        TellGains(GetTitle(left.Mode), string.Join('\n', lines), left.Gold, left.Trophies, left.Cards);
    }

    /// <summary>Only what has changed is shown.</summary>
    public static void TellGains(string title, string text, int gold, int trophies, int cards)
    {
        // One amount other than 0 is enough for the alert with gains: (0, 0, 5) passes all three
        // numbers on, zeros included.
        if ((gold, trophies, cards) == (0, 0, 0))
            JinterUIManager.ShowAlert(title, text);
        else
            JinterUIManager.ShowAlert(title, gold, trophies, cards, null, text);
    }

    /// <summary>
    /// The last arm takes the clan dungeon and also any mode not named above it.
    /// </summary>
    private static string GetTitle(GameMode mode) => StringsHelper.GetMessage(mode switch
    {
        GameMode.PVP => Message.Arena,
        GameMode.PVE => Message.Labyrinth,
        GameMode.PVEScarecrow => Message.Scarecrow,
        GameMode.PVEDragon => Message.Dragon,
        GameMode.PVEGolem => Message.Golem,
        _ => Message.ClanMainClanDungeon,
    });

    private static string GetDuelText(LeftBattleData left) => $"{GetResult(left.Result)}\n{GetScore(left.Point)}";

    private static string GetResult(BattleResult result) => StringsHelper.GetMessage(result switch
    {
        BattleResult.Win => Message.ClanWarResultPopupWin,
        BattleResult.Lose => Message.ClanWarResultPopupLose,
        _ => Message.ClanWarResultPopupDraw,
    });

    /// <summary>
    /// The format has parts for positive, negative and zero: 12 becomes "+12", -5 becomes "-5" and
    /// 0 stays "0" without a sign.
    /// </summary>
    private static string GetScore(int points) => $"{StringsHelper.GetMessage(Message.Score)} {points:+0;-0;0}";
}
