/*
 * Runs the ranking and clan dungeon windows against a FakeWebServer whose answers are set by
 * request name, and checks what stays on the screen when one of them is a refusal. The constructor
 * directs the web client to that server and prepares the tournament board, which is the first that
 * RankControl.Open shows. WaitFor steps the client until nothing is loading and a text is there,
 * so each check comes after the answer has been dealt with.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network;
using Vorn.Client.Network.Player;
using Vorn.Client.Tests.NetworkModule;
using Vorn.Client.UI;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client.Tests.Scenes.Rank;

/// <summary>What the windows do with each answer, also when it is a refusal.</summary>
public sealed class RankTests : IDisposable
{
    private readonly ClientScreen client = new();
    private readonly FakeWebServer server = new();

    public RankTests()
    {
        WebServerClientModule.Instance.Initialize(new WebServerClientConfig(server.Address));
        UserInfo.Instance.LocalUserData = new ClientUserData { NickName = "Ann" };
        UserInfo.Instance.ClanData = new ClanData { Name = "Foxes" };
        server.Answers["LoadTournamentRankers"] = new LoadTournamentRankersResponse
        {
            Ok = true, Rankers = [(new PlayerInfo { Nickname = "Bob" }, new TournamentUserRecord { Rank = 1, UserData = new TournamentUserData { Point = 28 } })],
        };
    }

    public void Dispose()
    {
        server.Dispose();
        client.Dispose();
    }

    [Fact]
    public void A_board_stays_until_another_one_is_there()
    {
        // Ok is left at false, which makes this a refusal with its reason.
        server.Answers["LoadTrophyRankers"] = new LoadTrophyRankersResponse { FailReason = "The judges are asleep." };
        server.Answers["LoadHighestPveDragonRecordRankers"] = new LoadHighestPveDragonRecordRankersResponse
        {
            Ok = true, Players = [Player("Cleo", 31), Player("Ann", 29), Player("Dan", 29), Player("Eve", 7)],
        };
        RankControl.Open();
        WaitFor(Say(Message.TournamentRanking));

        client.Screen.Click("ArenaBoard");
        WaitFor("The judges are asleep.");
        client.Screen.StepSeconds(0.5);
        client.SavePng("road/ranking-refused");
        // The refusal is reported in a popup while the tournament's title and its player Bob
        // remain, so the board isn't cleared before a new one has come.
        Assert.Contains(client.Screen.Texts, static text => text.Contains("[RankControl] ArenaRankAsync() request : False", StringComparison.Ordinal));
        Assert.Contains(Say(Message.TournamentRanking), client.Screen.Texts);
        Assert.Contains("Bob", client.Screen.Texts);
        JinterUIManager.CloseAllPopup();

        // The task isn't awaited, as the screen has to be stepped for the answer to be shown,
        // which WaitFor does.
        _ = RankControl.DragonRankAsync();
        WaitFor(Say(Message.DragonRanking));
        client.Screen.StepSeconds(0.5);
        client.SavePng("road/ranking-dragon");
        Assert.DoesNotContain("Bob", client.Screen.Texts);
        // Equal records share a place and the next one is skipped: 31 is first, both 29s are
        // second and 7 is fourth. The pattern takes only texts of a single character, so the
        // records 31 and 29 don't get in.
        Assert.Equal(["1", "2", "2", "4"], client.Screen.Texts.Where(static text => text is ['1' or '2' or '3' or '4']).Take(4));

        client.Screen.Click("TournamentBoard"); // no tab stands for the dragon's, so each leads away from it
        WaitFor(Say(Message.TournamentRanking));

        static PlayerInfo Player(string name, int record) => new() { Nickname = name, HighestPveDragonRecord = record };
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_players_place_is_shown_without_that_of_the_clan(bool isReward)
    {
        // Three answers feed the same window: an empty list of rankers, a refusal for the clan's
        // place, and the player's own place with 240 points. The refusal must not take the last
        // one with it.
        server.Answers["LoadHighestClanDungeonRankers"] = new LoadHighestClanDungeonRankersResponse { Ok = true };
        server.Answers["LoadClanDungeonClanRank"] = new LoadClanDungeonClanRankResponse { FailReason = "The judges are asleep." };
        server.Answers["LoadClanDungeonMyRank"] = new LoadClanDungeonMyRankResponse
        {
            Ok = true, MyRank = new ClanDungeonUserRecord { Nickname = "Ann", Rank = 3, Point = 240 },
        };
        // Both ways to the player's place are tried, the window about the dungeon and the board in
        // the ranking.
        if (isReward)
        {
            var window = JinterUIManager.AddAbsoluteUI<ClanDungeonInformationUI>();
            ClanControl.ClanDungeonInformationUI.Current = window;
            window.Setup();
        }
        else
        {
            RankControl.Open();
            WaitFor(Say(Message.TournamentRanking));
            client.Screen.Click("ClanDungeonBoard");
        }

        WaitFor(isReward ? Say(Message.ClanDungeonInformationMyReward) : "240");
        WaitFor("The judges are asleep.");
        JinterUIManager.CloseAllPopup();
        client.Screen.StepSeconds(0.5);
        client.SavePng("road/clan-dungeon-own-place-" + isReward);
        // This message would mean that the clan's refusal had been taken for a player without a
        // record.
        Assert.DoesNotContain(Say(Message.ClanDungeonNoRankRecord), client.Screen.Texts);
    }

    private static string Say(Message message) => StringsHelper.GetMessage(message);

    /// <summary>
    /// Searches for a part of a text, so that a number or a reason is found within a longer line.
    /// </summary>
    private void WaitFor(string part) =>
        client.Screen.WaitUntil(() => !JinterUIManager.IsLoading() && client.Screen.Texts.Any(text => text.Contains(part, StringComparison.Ordinal)), part);
}
