using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>The leaderboard of arena wins, and the achievements for them. The servers keep both, so whoever is logged in there is signed in here.</summary>
public static class SocialControl
{
    public const int VALUE_WIN_5 = 5;
    public const int VALUE_WIN_10 = 10;
    public const int VALUE_WIN_50 = 50;

    internal static readonly int[] Achievements = [VALUE_WIN_5, VALUE_WIN_10, VALUE_WIN_50];

    private static int Wins => UserInfo.Instance.UserResourceData.Win;

    public static void Init()
    {
    }

    /// <summary>Reports what the servers may have missed: games whose end nobody saw, and answers that got lost.</summary>
    public static void TakeLogin(LoginResponse login, LoginNews news)
    {
        UpdateLeaderboardArena(isWin: Wins > 0);
        UpdateAchievement();
    }

    public static async void ShowLeaderboard()
    {
        if (await Ask(new LoadArenaWinRankers()) is { } board)
            JinterUIManager.AddAbsoluteUI<LeaderboardUI>().Setup(board.Rankers);
    }

    public static async void ShowAchievement()
    {
        if (await Ask(new LoadArenaAchievements()) is { } own)
            JinterUIManager.AddAbsoluteUI<AchievementsUI>().Setup(own.Achievements, Wins);
    }

    /// <param name="isWin">The win is counted already.</param>
    public static void UpdateLeaderboardArena(bool isWin)
    {
        if (isWin && UserInfo.Instance.IsLogin())
            UpdateLeaderboardArena();
    }

    public static void UpdateLeaderboardArena() => _ = Servers.AskQuietly(new ReportArenaWins(Wins));

    /// <summary>Reports again what is reached already: the servers keep the first time.</summary>
    public static void UpdateAchievement()
    {
        if (!UserInfo.Instance.IsLogin())
            return;

        foreach (var wins in Achievements.Where(static wins => Wins >= wins))
            _ = Servers.AskQuietly(new ReportArenaAchievement(wins));
    }

    private static Task<TResponse?> Ask<TResponse>(ICommonRequest<TResponse> request) where TResponse : class, ICommonResponse =>
        Servers.Ask(request, static _ => TellFailure(), TellFailure);

    private static void TellFailure() => Prompts.Tell(Message.SocialLoginFailed);
}
