using ClientDataContainer;
using GameContents.StoredDecks;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Clans;
using Vorn.LocalServer.Games;
using Vorn.LocalServer.Match;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Tournaments;

namespace Runner.Year;

/// <summary>What people play for points. Live games would take too long: these have only an end, which the servers count like any other.</summary>
internal static class Games
{
    /// <returns>What ends the game. Null when the person has no entry.</returns>
    public static Func<Town, Task>? EnterDungeon(Town town, Person person, bool isWinner)
    {
        var (floor, chances) = Find(town, person, player => (town.Servers.Get<ClanDungeon>().FloorOf(player), player.Resources.ClanDungeonChance));
        if (chances == 0)
            return null;

        return async now =>
        {
            if (Find(now, person, static player => player.ClanName.Length == 0))
                return; // has left the clan meanwhile

            var data = Find(now, person, static player => MatchServer.DataOf(player, 0));
            data.IsTeamLeader = true;
            var results = now.Servers.Get<GameResults>();
            var game = new LiveGame(
                now.Clock.GetUtcNow().UtcTicks, GameMode.PVEClanDungeon, floor, [data], [], new LiveGameSettings { JoinWait = TimeSpan.Zero }, results, now.Clock, now.Luck, static _ => { });
            results.Write(game, [new GamePlayer(data, isBlue: true)], new Deeds(), isWinner, clearedRounds: 0, elapsedSeconds: 60);
            var points = (await person.AskAsync(now, new LoadClanDungeonMyRank())).MyRank.Point;
            Difference.Unless(points > person.DungeonPoints, $"{person.Nickname} has more than {person.DungeonPoints} points after a game in the dungeon", points);
            person.DungeonPoints = points;
            person.Deeds.Add($"{points} points in the dungeon");
        };
    }

    /// <summary>The match of the evening. Its players are in the lobby.</summary>
    public static Func<Town, Task>? EnterTournament(Town town, List<Person> entrants, bool isBlueWinner)
    {
        var matches = new HashSet<LiveGame>();
        foreach (var person in entrants)
        {
            var game = Find(town, person, town.Servers.Get<Tournament>().Enter);
            Difference.Unless(game is not null, $"{person.Nickname} is let into the match of the tournament", "refused");
            matches.Add(game!);
        }

        return async now =>
        {
            foreach (var match in matches)
                match.Tournament!(isBlueWinner);
            foreach (var person in entrants)
            {
                await person.LogInAsync(now);
                var own = person.State.BlueMatchers.Concat(person.State.RedMatchers).FirstOrDefault(matcher => matcher.Nickname == person.Nickname);
                Difference.Unless(person.State.NeedTodayMatchResultNotice && own is not null, $"{person.Nickname} hears how the match went", "nothing");
                var isWinner = person.State.BlueMatchers.Contains(own!) == isBlueWinner;
                person.TournamentPoints += own!.PointDiff;
                Difference.Unless(person.State.TournamentCurrentPoint == person.TournamentPoints, $"{person.Nickname} has {person.TournamentPoints} points after the match", person.State.TournamentCurrentPoint);
                person.Deeds.Add($"{person.TournamentPoints} points in the tournament");
                person.Expect(isWinner ? TournamentRewardType.DailyWin : TournamentRewardType.DailyLose);
                if (!person.HasPlayedTournament)
                    person.Expect(TournamentRewardType.FirstDone);
                person.HasPlayedTournament = true;
            }
        };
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

    private static T Find<T>(Town town, Person person, Func<Player, T> read) =>
        town.Servers.Players.Transact(() => read(town.Servers.Players.Find(person.Account)!));

    private static async Task<BattleResult> FightAsync(Town town, Person person, int seed, ClanWarUserData opponent)
    {
        var own = await person.AskAsync(town, new RequestCurrentSoloArenaStatus());
        return StoredDeckMatch.Play(seed, new ClanWarUserData { Nickname = person.Nickname, AccountLevel = own.MyData.AccountLevel, Deck = own.OffenceDatas }, opponent);
    }
}
