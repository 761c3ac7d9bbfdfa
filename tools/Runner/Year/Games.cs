using ClientDataContainer;
using GameContents.StoredDecks;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Clans;
using Vorn.LocalServer.Games;
using Vorn.LocalServer.Match;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Residents;
using Vorn.LocalServer.Tournaments;

namespace Runner.Year;

/// <summary>What people play for points. Live games would take too long: these have only an end, which the servers count like any other.</summary>
internal static class Games
{
    /// <param name="floors">How many of them each clan has behind it.</param>
    /// <returns>What ends the game. Null when the person has no entry.</returns>
    public static Func<Town, Task>? EnterDungeon(Town town, Person person, Dictionary<string, int> floors, bool isWinner)
    {
        var clan = person.ClanName; // for which the game counts, wherever the person is at its end
        var floor = FloorOf(clan, floors);
        var (found, chances) = Find(town, person, player => (town.Servers.Get<ClanDungeon>().FloorOf(player), player.Resources.ClanDungeonChance));
        Difference.Unless(found == floor, $"{clan} is on floor {floor} of the dungeon", found);
        if (chances == 0)
            return null;

        return async now =>
        {
            if (Find(now, person, _ => now.Servers.Players.CountByClan(clan) == 0))
                return; // it has closed

            Play(now, person, clan, GameMode.PVEClanDungeon, floor, isWinner, clearedRounds: 0);
            if (isWinner && floor == FloorOf(clan, floors) && floor < ClanDungeon.LastFloor)
                floors[clan] = floors.GetValueOrDefault(clan) + 1;
            var (points, before) = ((await person.AskAsync(now, new LoadClanDungeonMyRank())).MyRank.Point, person.DungeonPoints.Values.Sum());
            Difference.Unless(points > before, $"{person.Nickname} has more than {before} points after a game in the dungeon", points);
            person.DungeonPoints[clan] = person.DungeonPoints.GetValueOrDefault(clan) + points - before;
            person.Deeds.Add($"{points} points in the dungeon");
        };
    }

    /// <summary>The labyrinth, or the day's dungeon. It costs one of the day's cards.</summary>
    public static void Play(Town town, Person person, string clanName, GameMode mode, int stage, bool isWinner, int clearedRounds)
    {
        var data = Find(town, person, static player => MatchServer.DataOf(player, 0));
        (data.IsTeamLeader, data.ClanName) = (true, clanName);
        var results = town.Servers.Get<GameResults>();
        var game = new LiveGame(town.Clock.GetUtcNow().UtcTicks, mode, stage, [data], [], new LiveGameSettings { JoinWait = TimeSpan.Zero }, results, town.Clock, town.Luck, static _ => { });
        var player = new GamePlayer(data, isBlue: true);
        player.SeenRounds.UnionWith(Enumerable.Range(0, clearedRounds));
        results.Write(game, [player], new Deeds(), isWinner, clearedRounds, elapsedSeconds: 60);
    }

    /// <summary>To be as good as the best resident, so that clans with people get far in wars.</summary>
    /// <param name="trophies">More than residents have: while nobody is here, theirs change on some of the days only.</param>
    public static void Train(Town town, Person person, int trophies) => town.Servers.Players.Transact(() =>
    {
        var (player, best) = (town.Servers.Players.Find(person.Account)!, town.Servers.Get<Population>().Find(0)!);
        (player.FirstHeroId, player.Heroes, player.Decks) = (best.FirstHeroId, best.Heroes, best.Decks);
        player.PreparedHeroes[Consts.AutoSettingOffenceDeckIndex] = best.Heroes.ConvertAll(Equipment.Of);
        player.Resources.TrophyPoint = trophies;
        town.Servers.Players.Save(player);
    });

    /// <summary>The matches of the evening. Their players are in the lobby.</summary>
    public static HashSet<LiveGame> EnterTournament(Town town, List<Person> entrants)
    {
        var matches = new HashSet<LiveGame>();
        foreach (var person in entrants)
        {
            var game = Find(town, person, town.Servers.Get<Tournament>().Enter);
            Difference.Unless(game is not null, $"{person.Nickname} is let into the match of the tournament", "refused");
            matches.Add(game!);
        }

        return matches;
    }

    public static async Task HearOfTournamentAsync(Town town, List<Person> entrants)
    {
        foreach (var person in entrants)
        {
            await person.LogInAsync(town);
            var own = person.State.BlueMatchers.Concat(person.State.RedMatchers).FirstOrDefault(matcher => matcher.Nickname == person.Nickname);
            Difference.Unless(person.State.NeedTodayMatchResultNotice && own is not null, $"{person.Nickname} hears how the match went", "nothing");
            person.TournamentPoints += own!.PointDiff;
            Difference.Unless(person.State.TournamentCurrentPoint == person.TournamentPoints, $"{person.Nickname} has {person.TournamentPoints} points after the match", person.State.TournamentCurrentPoint);
            person.Deeds.Add($"{person.TournamentPoints} points in the tournament");
            var isWinner = person.State.BlueMatchers.Contains(own) == person.State.TodayMatchBlueWin;
            person.Expect(isWinner ? TournamentRewardType.DailyWin : TournamentRewardType.DailyLose);
            if (!person.HasPlayedTournament)
                person.Expect(TournamentRewardType.FirstDone);
            person.HasPlayedTournament = true;
        }
    }

    /// <param name="isFinished">Or the game is closed in the middle of the battle, which counts all the same.</param>
    public static async Task FightClanWarAsync(Town town, Person person, Random random, bool isFinished)
    {
        if (person.WarPoints > 0 && person.WarClan != person.ClanName)
            return; // only one of two wars would be rewarded

        if ((await person.AskAsync(town, new LoadClanWarMatchClan(""))).OpponentClanInfoData is null or { ClanName: "" }
            || (await person.AskAsync(town, new LoadClanWarMembersPoint(""))).ClanMemberPoints.TrueForAll(member => member.Nickname != person.Nickname))
        {
            return; // the clan is too small, or the war had begun when the person came
        }

        var targets = (await person.AskAsync(town, new LoadClanWarMatchMember())).OpponentDeckData.FindAll(static target => target.State == BattleResult.None);
        if (targets.Count == 0)
            return;

        var target = targets[random.Next(targets.Count)];
        var challenge = await person.AskAsync(town, new ChallengeClanWar(target.Nickname));
        if (isFinished)
            await person.AskAsync(town, new FinishClanWar(challenge.ClanWarMatchId, await FightAsync(town, person, challenge.RandomSeed, target), []));
        (person.WarClan, person.WarPoints) = (person.ClanName, (await person.AskAsync(town, new LoadClanWarMatchMember())).CurrentPoint);
        person.Deeds.Add($"{person.WarPoints} points in the war of {person.ClanName}");
    }

    public static async Task FightRankingWarAsync(Town town, Person person, Random random, bool isFinished)
    {
        var season = await person.AskAsync(town, new LoadClanRankingWarMatchClan());
        if (season.TeamUserDatas1.TrueForAll(member => member.Nickname != person.Nickname))
            return; // the clan is out

        var targets = (await person.AskAsync(town, new LoadClanRankingWarMatchClanMember(""))).OpponentDeckData.FindAll(static target => target.State == BattleResult.None);
        if (targets.Count == 0)
            return;

        var target = targets[random.Next(targets.Count)];
        var challenge = await person.AskAsync(town, new ChallengeClanRankingWar(target.Nickname));
        if (isFinished)
            await person.AskAsync(town, new FinishClanRankingWar(challenge.ClanWarMatchId, await FightAsync(town, person, challenge.RandomSeed, target), []));
        person.IsInRankingWar = true;
        person.Deeds.Add($"fights in round {person.State.ClanRankingWarSeasonInfo.TournamentDayIndex} of the ranking war for {person.ClanName}");
    }

    private static int FloorOf(string clanName, Dictionary<string, int> floors) => ClanDungeon.FirstFloor + floors.GetValueOrDefault(clanName);

    private static T Find<T>(Town town, Person person, Func<Player, T> read) =>
        town.Servers.Players.Transact(() => read(town.Servers.Players.Find(person.Account)!));

    private static async Task<BattleResult> FightAsync(Town town, Person person, int seed, ClanWarUserData opponent)
    {
        var own = await person.AskAsync(town, new RequestCurrentSoloArenaStatus());
        return StoredDeckMatch.Play(seed, new ClanWarUserData { Nickname = person.Nickname, AccountLevel = own.MyData.AccountLevel, Deck = own.OffenceDatas }, opponent);
    }
}
