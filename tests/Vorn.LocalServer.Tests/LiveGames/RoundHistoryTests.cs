/*
 * Checks that a client told of a running round in one message ends up in the same battle as one
 * that heard everything as it happened. Six bots play while Record keeps the text of each round,
 * and Read turns that text back into messages. Return then feeds a fresh GameReplica one
 * ReconnectGameResponse, built by Tell from the messages up to a chosen turn, followed by the
 * rest. Its states go into the StateComparer that watched the live game, and its end is set
 * against a full replay of the same recording.
 */
using System.Collections.Concurrent;
using System.Text.Json;
using GameContents.Battle;
using GameContents.Battle.EventHandlers;
using GameContents.Live;
using Protocol.ClientAndGame;
using Protocol.ClientAndGame.SharedDataModels;
using Protocol.GameWebAndClient;
using Vorn.Client.Dummy;
using Vorn.LocalServer.Games;

namespace Vorn.LocalServer.Tests.LiveGames;

/// <summary>Other game servers tell the round in one piece to who comes back, and may end it without releasing its last turn.</summary>
public class RoundHistoryTests
{
    private static readonly JsonSerializerOptions Options = new() { IncludeFields = true };

    [Fact]
    public async Task Who_hears_of_the_round_in_one_piece_plays_the_same_battle_as_the_others()
    {
        await using var servers = await TestServers.StartAsync(static settings => settings with
        {
            Games = new LiveGameSettings { HeroPhase = TimeSpan.FromMilliseconds(50), RoundPause = TimeSpan.FromMilliseconds(100) },
        });
        var comparison = Bots.Watch(servers);
        var rounds = new ConcurrentDictionary<(DummyCGMessageHandler Player, int Round), string>();
        var bots = await Bots.Create(servers, comparison, 6, static settings => settings with { WishesPerHundredTurns = 50 }, connecting: Record);
        await Task.WhenAll(bots.Select(static bot => bot.PlayGame())).WaitAsync(Bots.Patience);
        // Taken before the replays, so that the check for more than 1000 comparisons counts only
        // theirs and the test can't pass without having compared.
        var compared = comparison.States.Compared;

        foreach (var recording in rounds.Values)
        {
            var nickname = recording.Split(null)[1];
            var lastTurn = Read(recording).OfType<GCProtocol.StartTurn>().Last().Turn;
            // Returns at the start, the middle and the end: with a last turn of 41 these are 0, 20
            // and 41.
            foreach (var turn in (int[])[0, lastTurn / 2, lastTurn])
            {
                var (returned, stayed) = (new GameReplica(nickname, static () => new DummyUnitEventHandler(), TimeProvider.System), (GameReplica?)null);
                Return(returned, Read(recording), turn, replica => comparison.States.Add("returned", replica.Battle!, replica.Game!.Round));
                RoundRecording.Replay(recording.Split('\n', '\r'), TimeProvider.System, replica => stayed = replica);

                Assert.True(returned.IsRoundEnded);
                Assert.Equal(stayed!.Verdicts[^1], returned.Verdicts[^1]);
                if (!IsTraded(recording))
                    Assert.Equal(stayed.Battle!.GetStateHash(), returned.Battle!.GetStateHash()); // what was bought in the break, too
            }
        }

        Assert.True(comparison.States.Compared - compared > 1000);
        Assert.Empty(comparison.Differences);

        void Record(DummyCGMessageHandler bot)
        {
            // Reached already holds the live comparison. The new handler calls it first, because
            // merely replacing it would end that comparison.
            var compare = bot.Replica.Reached!;
            bot.Replica.Reached = (replica, point) =>
            {
                compare(replica, point);
                if (replica.IsRoundEnded)
                    rounds[(bot, replica.Game!.Round)] = replica.Recording.ToString();
            };
        }
    }

    /// <summary>The history doesn't say whether what a teammate has sold was found before or after what others bought.</summary>
    private static bool IsTraded(string recording) =>
        Read(recording).OfType<GCProtocol.ItemRequestBroadcast>().Any(static request => request.Type == ItemRequestType.BuyItemInFriendShop);

    /// <summary>
    /// Keeps only lines that hold a type name and JSON, such as StartTurn {"Turn":3}, and drops the
    /// rest, including empty ones. Each call builds a new list, which Return may cut.
    /// </summary>
    private static List<object> Read(string recording) => recording.Split('\n', '\r').Where(static line => line.Contains(" {")).Select(static line =>
    {
        var name = line.Split(' ')[0];
        return JsonSerializer.Deserialize(line[name.Length..], typeof(GCProtocol).GetNestedType(name)!, Options)!;
    }).ToList();

    /// <summary>Comes back when the others are in that turn, and hears the rest as they do, but for the last release.</summary>
    private static void Return(GameReplica replica, List<object> messages, int turn, Action<GameReplica> turnPlayed)
    {
        // With releases for turns 1 to 40 and turn at 20, next is the index of release 21 and past
        // is all before it. At turn 40 there is none, so the round counts as ended and the whole
        // list is past. The search must come before the removal of the last release, or turn 39
        // would look like the end, too.
        var next = messages.FindIndex(message => message is GCProtocol.StartTurn release && release.Turn > turn);
        var isEnded = next == -1;
        messages.RemoveAt(messages.FindLastIndex(static message => message is GCProtocol.StartTurn));
        var past = isEnded ? messages : messages[..next];

        Hear(Tell(past, turn, isEnded));
        messages.Skip(past.Count).ToList().ForEach(Hear);

        void Hear(object message)
        {
            // The list holds plain objects, so the Process overload is picked by the runtime type
            // of the message. Step then runs until it returns null, before the next message is
            // heard.
            typeof(GameReplica).GetMethod(nameof(GameReplica.Process), [message.GetType()])!.Invoke(replica, [message]);
            while (replica.Step() is { } result)
            {
                if (result != ProcessActionResult.TickPassed)
                    turnPlayed(replica);
            }
        }
    }

    private static GCProtocol.ReconnectGameResponse Tell(List<object> past, int turn, bool isEnded)
    {
        // The first message has to be the StartRound, or the cast fails; its random seed and team
        // data let the returning replica set up the same battle.
        var start = (GCProtocol.StartRound)past[0];
        return new(
            true, start.GameId, start.GameMode, start.Round, turn, start.AllyDatas, start.EnemyDatas, start.BlueFriendShopItems, start.RedFriendShopItems,
            start.MatchedEnemyNicknames, start.RandomSeed, isEnded, ElapsedSeconds: 1, ImmediateParticipation: true,
            new RoundHistoryData
            {
                SkillHistoryDatas = ToList<GCProtocol.SkillLevelUpBroadcast, SkillHistoryData>(static skill => new(skill.Turn, skill.TemplateId, skill.Nickname)),
                DropGoldHistoryDatas = ToList<GCProtocol.GoldIncreasedBroadcast, DropGoldHistoryData>(static gold => new(gold.Nickname, gold.Increased, gold.Turn)),
                DropItemHistoryDatas = ToList<GCProtocol.ItemDroppedBroadcast, DropItemHistoryData>(static drop => new(drop.ItemData, drop.Turn, drop.Nickname)),
                ItemRequestHistoryDatas = ToList<GCProtocol.ItemRequestBroadcast, CGProtocol.ItemRequest>(
                    static request => new(request.Nickname, request.Turn, request.RelatedItem1Id, request.RelatedItem2Id, request.Type)),
                SynchronizeShopItemHistoryDatas = [.. past.OfType<GCProtocol.SynchronizeShopItemDatas>()],
            },
            start.StageNo, start.GameElapsedSecond);

        List<TEntry> ToList<TMessage, TEntry>(Func<TMessage, TEntry> convert) => [.. past.OfType<TMessage>().Select(convert)];
    }
}
