using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;

namespace Vorn.Client;

/// <summary>Leaderboards and achievements outside of the game.</summary>
public interface IGamesService
{
    bool IsSignedIn { get; }

    Task<bool> SignInAsync();

    void ShowLeaderboard();

    void ShowAchievements();

    void ReportScore(string leaderboard, long score);

    void ReportAchievement(string achievement, double percentage);
}

public static class SocialControl
{
    public const int VALUE_WIN_5 = 5;
    public const int VALUE_WIN_10 = 10;
    public const int VALUE_WIN_50 = 50;

    private const string LEADERBOARD_ARENA = "arena-wins";
    private static readonly (int Wins, string Name)[] Achievements = [(VALUE_WIN_5, "win-5"), (VALUE_WIN_10, "win-10"), (VALUE_WIN_50, "win-50")];

    /// <summary>The desktop has none; whoever wants one sets it before the start.</summary>
    [ProgramWide]
    public static IGamesService? Service { get; set; }

    public static void Init()
    {
    }

    public static void ShowLeaderboard() => WhenSignedIn(static service => service.ShowLeaderboard());

    public static void ShowAchievement() => WhenSignedIn(static service => service.ShowAchievements());

    /// <param name="isWin">The win is counted already.</param>
    public static void UpdateLeaderboardArena(bool isWin)
    {
        if (isWin && Service is { IsSignedIn: true })
            UpdateLeaderboardArena();
    }

    public static void UpdateLeaderboardArena() => Service?.ReportScore(LEADERBOARD_ARENA, UserInfo.Instance.UserResourceData.Win);

    /// <summary>Reports again what is reached already: the service keeps the first time.</summary>
    public static void UpdateAchievement()
    {
        if (Service is not { IsSignedIn: true } service)
            return;

        foreach (var (wins, name) in Achievements)
        {
            if (UserInfo.Instance.UserResourceData.Win >= wins)
                service.ReportAchievement(name, 100);
        }
    }

    private static async void WhenSignedIn(Action<IGamesService> show)
    {
        if (Service is { } service && (service.IsSignedIn || await service.SignInAsync()))
            show(service);
        else
            Prompts.Tell(StringsHelper.Message.SocialLoginFailed);
    }
}
