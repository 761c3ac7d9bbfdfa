/*
 * Plays the part of the game's client towards the web server. CreateAsync registers a new account,
 * keeps the password that the server issued and logs in, after which Ask sends requests in the
 * account's name. State and Nickname change only with Login, so a test has to log in again to see
 * the effect of a request. Merge is the exception: it writes granted rewards into the heroes of
 * State without asking the server.
 */
using ClientDataContainer;
using MorvelCore.Network;
using Protocol.GameWebAndClient;

namespace Vorn.LocalServer.Tests;

/// <summary>A player without a window: sends what the game sends, the way it sends it.</summary>
internal sealed class TestClient(Func<string> address)
{
    /// <summary>
    /// Shared by all tests of the process and raised with Interlocked, because clients are also
    /// created in parallel and two must not get the same name.
    /// </summary>
    private static int accounts;

    public AuthInfo Auth { get; private set; } = new();

    public string Nickname { get; private set; } = "";

    /// <summary>The answer to the last login.</summary>
    public LoginResponse State { get; private set; } = new();

    public static async Task<TestClient> CreateAsync(Func<string> address)
    {
        var client = new TestClient(address) { Auth = { AccountName = "device" + Interlocked.Increment(ref accounts) } };
        // Goes through Send, since there is no password yet for Ask to add.
        var created = await client.Send(new CreateAccountRandomNickname(client.Auth.AccountName, "", DeviceType.PcType, ""));
        Assert.Equal(CreateAccountResult.Success, created!.Result);
        client.Auth.Password = created.Password;
        await client.Login();
        return client;
    }

    /// <summary>
    /// The address is looked up for each request, so the client goes on working after a restart at
    /// another one.
    /// </summary>
    public static Task<TestClient> CreateAsync(TestServers servers) => CreateAsync(() => servers.Running.Address.Web);

    public async Task<LoginResponse> Login()
    {
        State = await Ask(new Login(0));
        Assert.True(State.Ok, State.FailReason);
        Nickname = State.Nickname;
        return State;
    }

    /// <summary>With the player's account and the version of the game.</summary>
    public async Task<TResponse> Ask<TResponse>(CommonRequest<TResponse> request) where TResponse : class, ICommonResponse
    {
        // Only gaps are filled, so a test can send other credentials. The request object itself is
        // changed and keeps them if it is sent again.
        request.AuthInfo ??= Auth;
        request.AppVersion ??= new AppVersion { Big = 1 };
        // The type name of the request is the last part of its address. A missing answer becomes
        // an exception, so callers need no null check.
        return await HttpRequester.PostByJson<TResponse>(() => address() + request.GetType().Name, request, TimeSpan.FromMinutes(2)) ?? throw new InvalidOperationException($"no answer to {request}");
    }

    /// <summary>Brings the heroes of the last login up to date with what was granted, as the game does it.</summary>
    public void Merge(Rewards rewards)
    {
        foreach (var entry in rewards.CharacterRewardDatas)
        {
            var hero = State.CharacterUpgradedDatas.Find(owned => owned.TemplateId == entry.TemplateId);
            if (hero is null)
            {
                // A hero not owned yet starts with no experience, and the lines below then add the
                // entry to it as to any other.
                hero = new CharacterUpgradedData(entry.TemplateId, 0, 0, CharacterStatHelper.Instance.MakeDefaultCharacterSkills(entry.TemplateId)!);
                State.CharacterUpgradedDatas.Add(hero);
            }

            hero.EarnedExp += entry.Exp;
            // An entry may bring no skill. The flag of a new one is true only while fewer than
            // MaxSkillCount are aligned.
            if (!TemplateContainer<SkillsTemplate>.Find(entry.AcquiredSkill).IsInvalid())
                hero.Skills.Add(new CharacterSkill(entry.AcquiredSkill, hero.SkillAlignmentInfo.SkillTemplateIds.Count < Consts.MaxSkillCount));
            if (!TemplateContainer<SkinsTemplate>.Find(entry.AcquiredSkin).IsInvalid())
                hero.Skins.Add(new Skin(entry.AcquiredSkin, false));
        }
    }

    /// <summary>
    /// Adds neither account nor version, fixes the address at the time of the call and may return
    /// null.
    /// </summary>
    public Task<TResponse?> Send<TResponse>(IWebRequest<TResponse> request) where TResponse : class =>
        HttpRequester.PostByJson<TResponse>(address() + request.GetType().Name, request);
}
