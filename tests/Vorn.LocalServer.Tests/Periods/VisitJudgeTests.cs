/*
 * Checks that passes, waiting times and mails keep their full time although the clock is wrong at
 * some visits. Two tests go through the servers: they move the clock to a true day plus an error,
 * log in, and compare the seconds left with those counted from the true days. The last one calls
 * VisitJudge directly on a bare player with one pass, over hundreds of visits. In all of them the
 * clock must be judged at a visit before the terms are read, as a login or Judge does.
 */
using System.Globalization;
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Periods;
using Vorn.LocalServer.Players;

namespace Vorn.LocalServer.Tests;

public sealed class VisitJudgeTests
{
    private const int PremiumPass = 1013;
    private const int GemsOfPass = 1000;
    private const int Patience = 60; // seconds: nobody can know how long the computer was off when its clock was turned meanwhile

    /// <summary>
    /// Each visit says on which day it is, and by how many days the clock is ahead then, or behind. Every time a mail has waited
    /// since the last one. Whenever the clock is right, everything has as much time left as if it had never been wrong.
    /// </summary>
    [Theory]
    [InlineData("0:7 0:0 1:0 6.9:0 7.1:0 29.9:0 31:0")]
    [InlineData("0:365 0:0 6.9:0 29.9:0")]
    [InlineData("3:7 3:0 3:14 3:0 5:0")]
    [InlineData("0:3000 0:3002 0:0 0:3000 0:0 29.9:0")]
    [InlineData("0:-1 0:0 6.9:0 29.9:0")]
    [InlineData("0.5:0 0.9:-1 0.9:0 7.4:0")]
    [InlineData("2:0 2:-9000 2:0 3:-9001 3:0 6:0")] // its battery is empty
    [InlineData("2:0 2:-9000 2:-9000.01 2:0 6:0")]
    [InlineData("0:365 0:0 20:0 20:-1 20:0 26:0")]
    [InlineData("1:0 1:-365 1:-364 1:-363 1:-362 1:0 3:0 9:0")] // more often wrong than right until then
    public async Task What_runs_out_has_its_time_whatever_the_clock_has_shown(string visits)
    {
        await using var servers = await TestServers.StartAsync(static settings => settings with { LevelOfNewAccounts = AccountAdminLevel.Administrator });
        var client = await TestClient.CreateAsync(servers);
        var begin = servers.Clock.GetUtcNow();
        await client.Ask(new CreateCashByAdmin(GemsOfPass));
        await client.Ask(new PurchaseGoods(PremiumPass));
        await client.Ask(new GiveAdvertisementReward());
        servers.Change(client.Nickname, static player => player.Resources.ClanDungeonChance--);
        var mails = new List<double>();
        foreach (var visit in visits.Split(' '))
        {
            var (day, ahead) = visit.Split(':') is [var first, var second] ? (Parse(first), Parse(second)) : default;
            // Sent before the clock moves, so it waits for this visit. Its time is expected to run
            // from the visit that finds it, which is why the new day is noted and not the previous
            // one.
            servers.Change(client.Nickname, player => servers.Running.Get<Mailbox>().Send(player, TemplateContainer<StringsTemplate>.Find("Event_1"), SystemEnums.ItemType.Gold, 1));
            mails.Add(day);
            // Reckoned from the fixed beginning, so that the errors of earlier visits do not add
            // up.
            servers.Clock.Move(begin.AddDays(day + ahead) - servers.Clock.GetUtcNow());
            var state = await client.Login();
            // With a wrong clock nothing is compared; such a visit only has to leave no damage for
            // the next right one.
            if (ahead != 0)
                continue;

            AssertLeft(0, Consts.PremiumValidSeconds, state.LeftPremiumSeconds);
            AssertLeft(0, Consts.AdvertisementCoolTime, state.AdvertisementInfo!.RemainCoolTimeSecond);
            var expected = mails.FindAll(sent => day - sent < 7);
            Assert.Equal((visit, expected.Count), (visit, state.PostDatas.Count));
            // Pairs by position, so the mails must come in the order in which they were sent.
            foreach (var (sent, mail) in expected.Zip(state.PostDatas))
                AssertLeft(sent, Consts.DefaultPostTimeToLive, mail.LeftTime);

            // Never expects less than 0. At visit 6.9, a mail of day 0 that lives 7 days has 0.1
            // days left, 8640 seconds, give or take Patience.
            void AssertLeft(double begun, int length, int left) =>
                Assert.True(Math.Abs(Math.Max(0, length - ((day - begun) * 86400)) - left) < Patience, $"{visit}: of {length} s since day {begun}, {left} are left");
        }

        static double Parse(string days) => double.Parse(days, CultureInfo.InvariantCulture);
    }

    [Fact]
    public async Task Who_buys_a_pass_anew_because_the_clock_is_ahead_loses_nothing_of_the_old_one()
    {
        await using var servers = await TestServers.StartAsync(static settings => settings with { LevelOfNewAccounts = AccountAdminLevel.Administrator });
        var client = await TestClient.CreateAsync(servers);
        await client.Ask(new CreateCashByAdmin(2 * GemsOfPass));
        Assert.True((await client.Ask(new PurchaseGoods(PremiumPass))).Ok);

        servers.Clock.Move(TimeSpan.FromDays(400));
        Assert.Equal(0, (await client.Login()).LeftPremiumSeconds);
        Assert.True((await client.Ask(new PurchaseGoods(PremiumPass))).Ok);
        Assert.Equal(Consts.PremiumValidSeconds, (await client.Login()).LeftPremiumSeconds);

        servers.Clock.Move(TimeSpan.FromDays(-395));
        // 400 days ahead and 395 back make day 5. The old pass, which had seemed to be over,
        // counts again beside the new one, so only five days are gone from two full terms.
        Assert.Equal((2 * Consts.PremiumValidSeconds) - (5 * 86400), (await client.Login()).LeftPremiumSeconds);
    }

    /// <summary>So many visits that most of them are forgotten meanwhile.</summary>
    [Theory]
    [InlineData(-9000, 1)]
    [InlineData(400, 1)]
    [InlineData(-2, 10)]
    public void A_clock_that_is_wrong_now_and_then_changes_nothing_in_the_long_run(int ahead, int visits)
    {
        var (clock, pass, end) = (new TestClock(), new Term(), default(DateTimeOffset));
        var player = new Player { AccountName = "", AccountCode = "", Nickname = "", Passes = [pass] };
        var judge = new VisitJudge(clock);
        for (var visit = 0; visit < 300; visit++)
        {
            judge.Judge(player);
            // Until here the pass has not begun, and the check below demands that Judge leaves its
            // default end alone. By visit 48 the clock has already been wrong three times, after
            // visits 0, 23 and 46.
            if (visit == 48)
            {
                pass.Begin(clock.GetUtcNow(), TimeSpan.FromDays(30));
                end = pass.Until;
            }

            // The pass has not run out at any check: even with ten wrong visits each time, the
            // last one comes 702 hours after its beginning, which is 29.25 of 30 days.
            Assert.Equal((visit, end), (visit, pass.Until));
            clock.Move(TimeSpan.FromHours(2));
            if (visit % 23 != 0)
                continue;

            clock.Move(TimeSpan.FromDays(ahead));
            for (var i = 0; i < visits; i++, clock.Move(TimeSpan.FromHours(2)))
                judge.Judge(player);
            // Takes back only the error. The two hours per wrong visit have really passed and stay
            // on the clock.
            clock.Move(TimeSpan.FromDays(-ahead));
        }
    }
}
