/*
 * Sends 3000 randomly filled requests of all kinds to a running server in the name of one account.
 * Reflection finds the request types, Make builds a JSON body for the chosen one, and the
 * account's real credentials are put over the random ones. An answer has to be OK or BadRequest,
 * and every hundredth round a login checks that the account still makes sense. The number of
 * different requests that were granted shows at the end that the test got beyond refusals.
 */
using System.Collections;
using System.Net;
using System.Text;
using System.Text.Json.Nodes;
using Protocol.GameWebAndClient;

namespace Vorn.LocalServer.Tests;

public class RandomRequestTests
{
    private static readonly int[] Numbers = [-1, 0, 1, 3, 10, 400, 1000, 1001, 1005, 1013, 1026, 1082, 1100, int.MinValue, int.MaxValue]; // ids of heroes and goods among them
    private static readonly string[] Texts = ["", "a", "용사", "system", "'\"\\", new('x', 5000)];

    /// <summary>Whatever handlers there are, now and later: no request of a known player may break the server or the account.</summary>
    [Fact]
    public async Task No_request_breaks_the_server_or_an_account()
    {
        await using var servers = await TestServers.StartAsync(settings => settings with { LevelOfNewAccounts = AccountAdminLevel.Administrator });
        var client = await TestClient.CreateAsync(servers);
        using var http = new HttpClient { BaseAddress = new Uri(servers.Running.Address.Web) };
        var requests = typeof(WebRecord).Assembly.GetTypes().Where(static type => type is { IsClass: true, IsAbstract: false } && type.IsAssignableTo(typeof(ICommonRequest))).ToArray();
        // The fixed seed repeats the same choices on every run, as long as the request types and
        // their properties stay the same.
        var random = new Random(1);
        var granted = new HashSet<string>();
        // Asks for far more than the account has. The first check follows after only 100 gold and
        // 20 gems are added, so a debt left by this would show there.
        await client.Ask(new CreateGoldByAdmin(-1_000_000));
        await client.Ask(new CreateCashByAdmin(-1_000_000));
        for (var i = 0; i < 3000; i++)
        {
            var request = requests[random.Next(requests.Length)];
            var record = (JsonObject)Make(request, random)!;
            record["AuthInfo"] = new JsonObject { ["AccountName"] = client.Auth.AccountName, ["Password"] = client.Auth.Password };
            record["AppVersion"] = new JsonObject { ["Big"] = 1 };
            using var answer = await http.PostAsync(request.Name, new StringContent(record.ToJsonString(), Encoding.UTF8, "application/json"));
            Assert.True(answer.StatusCode is HttpStatusCode.OK or HttpStatusCode.BadRequest, $"{answer.StatusCode} to {request.Name} {record}");
            // This relies on Ok being the first property that the server writes.
            if ((await answer.Content.ReadAsStringAsync()).StartsWith("""{"Ok":true""", StringComparison.Ordinal))
                granted.Add(request.Name);
            // True for i = 0, 100, 200 and so on to 2900, which makes 30 checks.
            if (i % 100 != 0)
                continue;

            await client.Ask(new CreateGoldByAdmin(100));
            await client.Ask(new CreateCashByAdmin(20));

            var state = await client.Login();
            Assert.All([state.UserData.Gold, state.UserData.Cash, state.UserData.PveCards, .. state.CharacterUpgradedDatas.Select(static hero => hero.EarnedExp - hero.IncreasedExp)], static amount => Assert.True(amount >= 0));
            Assert.Distinct(state.CharacterUpgradedDatas.Select(static hero => hero.TemplateId));
        }

        Assert.True(granted.Count > 30, $"only {granted.Count} kinds of requests were granted");
    }

    private static JsonNode? Make(Type type, Random random, int depth = 0)
    {
        // Strings must be handled before the collections below, because a string is enumerable
        // too.
        if (type == typeof(string))
            return Texts[random.Next(Texts.Length)];
        if (type == typeof(bool))
            return random.Next(2) == 0;
        if (type.IsEnum)
            return random.Next(-1, 9);
        // Numbers, dates and other structs all get a plain integer, so a body may not fit its
        // type. BadRequest is then an allowed answer.
        if (type.IsValueType)
            return Numbers[random.Next(Numbers.Length)];
        if (type.IsAssignableTo(typeof(IEnumerable)))
            return new JsonArray([.. Enumerable.Range(0, random.Next(8)).Select(_ => Make(type.GetGenericArguments()[0], random, depth + 1))]);

        var record = new JsonObject();
        // Lists count as a level as well. An object at depth 4 stays empty, which ends types that
        // contain themselves.
        foreach (var part in type.GetProperties().Where(part => part.CanWrite && depth < 4))
            record[part.Name] = Make(part.PropertyType, random, depth + 1);
        return record;
    }
}
