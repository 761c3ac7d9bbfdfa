using MorvelCore.Network;
using Protocol.GameWebAndClient;
using Vorn.Client.Network.Player;

namespace Vorn.Client.Network;

/// <summary>
/// What the network module wants of the client around it. The module itself knows no screen, so it also serves clients
/// without a window. Everything but <see cref="MakeGameSerializers"/> is called on the main thread.
/// </summary>
public interface IClientShell
{
    /// <summary>Names this device; new guest accounts are called after it.</summary>
    string DeviceId { get; }

    /// <summary>Where the client keeps what belongs to the player.</summary>
    string DataFolder { get; }

    /// <summary>Seconds left of the monthly subscription, as the clock counts them down.</summary>
    long LeftPremiumSeconds { get; }

    /// <summary>The game server has announced the end of the game: losing the connection is no loss any more.</summary>
    bool ReceivedEndGame { get; }

    void HideLoading();

    void ShowAlert(string title, string description, Action? onClosed = null);

    void ShowConfirm(string title, string description, string confirmLabel, string cancelLabel, Action? onConfirm, Action? onCancel = null);

    void ShowLevelUp(string title, AccountLevel previous, AccountLevel current, Action onClosed);

    /// <summary>Back to the start, where the player logs in anew.</summary>
    void LoadStartScene();

    void OpenStorePage();

    void Quit();

    /// <summary>Shown when the lobby opens.</summary>
    void AddNotice(Action notice);

    void ShowTournamentMatchResult(List<TournamentMatcherInfo> blueMatchers, List<TournamentMatcherInfo> redMatchers, bool blueWin);

    void ShowTournamentSeasonEnd(List<TournamentMatcherInfo> rankers);

    /// <summary>Has the running event's reward sent to the mailbox, and then reads the mail anew.</summary>
    void RequestEventReward();

    /// <summary>
    /// Hands the features what is theirs in a login: the clock its remaining times, the chat its messages, ids and daily
    /// counts, the advertisements their chances, the lobby the dungeon of today. The player model is up to date already.
    /// </summary>
    void ApplyLogin(LoginResponse login);

    /// <summary>The player has joined a team by a code from the chat: the team takes the place of the open chat.</summary>
    void ShowTeamInsteadOfChat();

    /// <summary>For each connection to a game server, the handler of its messages.</summary>
    SessionSerializers MakeGameSerializers();
}

/// <summary>Holds the shell for the modules that are made on first use.</summary>
public static class ClientShell
{
    private static IClientShell? current;

    public static IClientShell Current
    {
        get => current ?? throw new InvalidOperationException("The client must name its shell before it uses the network.");
        set => current = value;
    }
}
