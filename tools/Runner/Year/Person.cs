using ClientDataContainer;
using Protocol.GameWebAndClient;

namespace Runner.Year;

/// <summary>A player without a window, and what they know of their own deeds.</summary>
internal sealed class Person(string name, double presence)
{
    public string Account => Auth.AccountName;

    public string Nickname { get; private set; } = name;

    /// <summary>The share of days on which they come.</summary>
    public double Presence => presence;

    public AuthInfo Auth { get; } = new() { AccountName = "person/" + name };

    /// <summary>The answer to the last login.</summary>
    public LoginResponse State { get; private set; } = new();

    public string ClanName => State.ClanData?.Name ?? "";

    public PersonsDay Day { get; } = new();

    /// <summary>How often goods were bought that are sold in small numbers.</summary>
    public Dictionary<int, int> Purchases { get; } = [];

    /// <summary>Of the running week, by the clan for which they were earned.</summary>
    public Dictionary<string, int> DungeonPoints { get; } = [];

    public int TournamentPoints { get; set; }

    public bool HasPlayedTournament { get; set; }

    /// <summary>Of today's war.</summary>
    public int WarPoints { get; set; }

    public bool IsWarOver { get; set; }

    /// <summary>For which the person has fought.</summary>
    public string WarClan { get; set; } = "";

    /// <summary>Of the running season.</summary>
    public bool IsInRankingWar { get; set; }

    /// <summary>Whose chests have come, by the title of the mail and the end.</summary>
    public HashSet<(string Title, DateTime End)> Seasons { get; } = [];

    /// <summary>Since the diary was written last.</summary>
    public List<string> Deeds { get; } = [];

    /// <summary>The last mail that has been explained.</summary>
    public long LastMail { get; set; }

    /// <summary>What the next mails have to be.</summary>
    public List<Gift> Due { get; } = [];

    public void Expect(TournamentRewardType type) =>
        Due.Add(Gift.Box("TournamentTitle", TemplateContainer<TournamentRewardsTemplate>.Values.Single(row => row.Category == type).RewardBoxRef));

    public async Task RegisterAsync(Town town)
    {
        var created = await SendAsync(town, new CreateAccount(Account, Nickname, "", DeviceType.PcType, ""));
        Difference.Unless(created.Result == CreateAccountResult.Success, $"{Nickname} gets an account", created.Result);
        Auth.Password = created.Password;
        await LogInAsync(town);
        await AskAsync(town, new UpdateFirstHeroId(State.CharacterUpgradedDatas[0].TemplateId));
    }

    public async Task<LoginResponse> LogInAsync(Town town)
    {
        State = await AskAsync(town, new Login(0));
        Nickname = State.Nickname;
        return State;
    }

    /// <summary>For what can't be refused.</summary>
    public async Task<TResponse> AskAsync<TResponse>(Town town, CommonRequest<TResponse> request) where TResponse : class, ICommonResponse
    {
        var answer = await TryAsync(town, request);
        Difference.Unless(answer.Ok, $"{Nickname}'s {request} is answered", answer.FailReason);
        return answer;
    }

    public Task<TResponse> TryAsync<TResponse>(Town town, CommonRequest<TResponse> request) where TResponse : class, ICommonResponse
    {
        request.AuthInfo = Auth;
        request.AppVersion = new AppVersion { Big = 1 };
        return SendAsync(town, request);
    }

    private async Task<TResponse> SendAsync<TResponse>(Town town, IWebRequest<TResponse> request) where TResponse : class =>
        await town.AskAsync(request) ?? throw new Difference($"{Nickname}'s {request.GetType().Name} is answered", "no answer");
}
