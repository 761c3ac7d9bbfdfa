using Protocol.GameWebAndClient;

namespace Vorn.Client.Dummy;

/// <summary>One bot's account and what the last login said about it. Bots share nothing.</summary>
public sealed class DummyUserInfo
{
    private const string Letters = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ";

    private static int currentUserIndex = -1;

    /// <summary>Counts the bots of this process.</summary>
    public int Index { get; } = Interlocked.Increment(ref currentUserIndex);

    public AuthInfo AuthInfo { get; } = new();

    public string Nickname { get; set; } = "";

    public string MatchServerOneTimeToken { get; private set; } = "";

    public string GameServerOneTimeToken { get; private set; } = "";

    public UserData UserResourceData { get; private set; } = new();

    public int DeckIndex { get; private set; }

    /// <summary>A game that this player left and that still runs.</summary>
    public GameToReconnectInfo? GameToReconnectInfo { get; private set; }

    /// <summary>Names that nobody else has: from the time, the process and the bot's number.</summary>
    public void ChooseNames()
    {
        AuthInfo.AccountName = $"{DateTime.Now:yyyyMMddHHmmssfff}-{Environment.ProcessId}-{Index}";
        var number = (DateTime.Now.Ticks / TimeSpan.TicksPerMillisecond * 10_000) + Index;
        Span<char> name = stackalloc char[Consts.MaxNicknameLength];
        for (var i = name.Length - 1; i >= 0; i--)
        {
            name[i] = Letters[(int)(number % Letters.Length)];
            number /= Letters.Length;
        }

        Nickname = name.ToString();
    }

    public void SetUser(LoginResponse login)
    {
        Nickname = login.Nickname;
        UserResourceData = login.UserData;
        DeckIndex = login.DeckIndex;
        GameToReconnectInfo = login.GameToReconnectInfo;
        SetTokens(login.MatchServerOneTimeToken, login.GameServerOneTimeToken);
    }

    public void SetTokens(string matchToken, string gameToken)
    {
        MatchServerOneTimeToken = matchToken;
        GameServerOneTimeToken = gameToken;
    }
}
