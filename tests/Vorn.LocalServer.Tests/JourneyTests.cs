/*
 * Takes one account through its first requests over the web protocol, from hero and story to mail,
 * training, a purchase and a deck. Every answer is checked on the way, so that there is something
 * real to lose. Then it keeps the login answer, restarts the servers and compares it with the
 * answer to a new login.
 */
using System.Text.Json;
using MorvelCore.Network;
using Protocol.GameWebAndClient;

namespace Vorn.LocalServer.Tests;

public class JourneyTests
{
    private const int Fighter = 1000;
    private const int SomeGold = 1001;

    [Fact]
    public async Task What_a_player_did_is_there_after_a_restart()
    {
        await using var servers = await TestServers.StartAsync();
        var client = await TestClient.CreateAsync(servers);
        var start = client.State;
        Assert.Equal((1000, 60, 3, 6, 0), (start.UserData.Gold, start.UserData.Cash, start.UserData.DiceCount, start.CharacterUpgradedDatas.Count, start.FirstHeroId));

        Assert.True((await client.Ask(new UpdateFirstHeroId(Fighter))).Ok);
        var cleared = await client.Ask(new ClearStory(Stars(1000, true, true, true)));
        Assert.True(cleared.Ok, cleared.FailReason);
        var mails = (await client.Ask(new PostList())).PostDatas;
        // The order counts here as well as the kinds, since the two lists are compared entry by
        // entry.
        Assert.Equal([SystemEnums.ItemType.Box, SystemEnums.ItemType.Box, SystemEnums.ItemType.FirstHeroExp, SystemEnums.ItemType.Cash], mails.Select(mail => mail.ItemType));
        var taken = await client.Ask(new ReceivePosts([.. mails.Select(mail => mail.Id)]));
        Assert.Contains(taken.Rewards, rewards => rewards.CharacterRewardDatas.Exists(entry => entry.AcquiredSkin > 0));

        var raised = await client.Ask(new IncreaseCharacterExp(Fighter, 10));
        Assert.True(raised.Ok, raised.FailReason);
        // Costs are told as negative differences: this request for 10 takes 100 gold.
        Assert.Equal(-100, raised.DecreasedGold);
        var bought = await client.Ask(new PurchaseGoods(SomeGold));
        Assert.True(bought.Ok, bought.FailReason);
        Assert.True((await client.Ask(new SetUpDeck(new DeckInfo { Index = 1, Characters = [1003, Fighter] }))).Ok);
        Assert.True((await client.Ask(new SaveDeckIndex(1))).Ok);

        var before = Lasting(await client.Login());
        await servers.RestartAsync();
        await Assert.ThrowsAnyAsync<IOException>(() => LocalServers.StartAsync(servers.Settings)); // a second client finds them running
        var after = Lasting(await client.Login());
        Assert.Equal(before, after);
        // Equal answers would not show that a step was lost before the first of them, so single
        // values are checked as well.
        Assert.Equal(Fighter, client.State.FirstHeroId);
        // The two characters sent keep their order, and the free places up to six hold -1.
        Assert.Equal([1003, Fighter, -1, -1, -1, -1], client.State.DeckInfos[1].Characters);
        Assert.Equal(bought.UpdatedCash, client.State.UserData.Cash);
        Assert.Empty(client.State.PostDatas);
    }

    /// <summary>
    /// Stars(1000, true, true, true) is stage 1000 with three completed stars.
    /// </summary>
    internal static StageStars Stars(int stage, params bool[] completed) =>
        new() { TemplateId = stage, Stars = [.. completed.Select(done => new StageStar { Completed = done })] };

    /// <summary>
    /// The login answer as text, without the three one-time tokens, which need not be the same at
    /// two logins.
    /// </summary>
    private static string Lasting(LoginResponse state)
    {
        var json = JsonSerializer.SerializeToNode(state, WireJson.Messages)!.AsObject();
        foreach (var token in (string[])[nameof(state.OneTimeToken), nameof(state.MatchServerOneTimeToken), nameof(state.GameServerOneTimeToken)])
            json.Remove(token);
        return json.ToJsonString();
    }
}
