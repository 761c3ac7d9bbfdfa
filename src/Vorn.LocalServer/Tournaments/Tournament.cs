using System.Globalization;
using ClientDataContainer;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Clans;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Games;
using Vorn.LocalServer.Match;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Residents;
using Vorn.LocalServer.Storage;

namespace Vorn.LocalServer.Tournaments;

/// <summary>
/// Once a day three players meet three others, about as good as they are; people first, residents in the places that are
/// left. After some days the season ends with rewards, and everybody begins anew.
/// </summary>
internal sealed class Tournament(
    LocalServerSettings settings, DocumentStore documents, PlayerStore players, RankingBoards ranking, Population population, ClanRegister clans,
    Mailbox mailbox, GameRegistry games, ComputerPlayers computerPlayers, IRandomGenerator random, TimeProvider clock)
{
    private const string SeasonName = "tournament/season";
    private const int DaysToRemember = 3;
    private const int RankersToShow = 3;

    /// <summary>For everybody to find the way in, after the minute in which the door is open.</summary>
    private static readonly TimeSpan Latecomers = TimeSpan.FromSeconds(5);

    private static readonly TimeSpan TimeToJoin = TimeSpan.FromMinutes(1);

    /// <summary>A match that nobody has come to is decided without them.</summary>
    private static readonly TimeSpan LongestMatch = TimeSpan.FromHours(1);

    // A Monday, so that seasons of seven days are weeks.
    private static readonly DateTime FirstDay = new(2024, 1, 1);

    private readonly Dictionary<long, LiveGame> open = [];

    private int Day => (int)((clock.GetLocalNow().DateTime - FirstDay) / settings.Tournament.DayLength);

    private int Season => Day / settings.Tournament.SeasonDays;

    public TournamentInfo Info
    {
        get
        {
            var begin = FirstDay + (Season * settings.Tournament.SeasonDays * settings.Tournament.DayLength);
            return new TournamentInfo
            {
                Season = NumberOf(Season),
                DayIndex = Day % settings.Tournament.SeasonDays,
                EndDayIndex = settings.Tournament.SeasonDays,
                StartedTime = begin.Ticks,
                EndTime = (begin + (settings.Tournament.SeasonDays * settings.Tournament.DayLength)).Ticks,
            };
        }
    }

    private static string NameOf(int day) => "tournament/day/" + day.ToString("D8", CultureInfo.InvariantCulture);

    /// <summary>The player's match of today, and the time until it begins, which may be over.</summary>
    public (TournamentDay.Match Match, TimeSpan Left) FindToday(Player player)
    {
        var name = NameOf(Day);
        var today = documents.Find<TournamentDay>(name) ?? new TournamentDay([]);
        var left = FirstDay + (Day * settings.Tournament.DayLength) + settings.Tournament.MatchTime - clock.GetLocalNow().DateTime;
        if (today.Matches.Find(match => match.Entrants.Exists(entrant => entrant.AccountName == player.AccountName)) is { } match)
            return (match, left);

        documents.Forget("tournament/day/", NameOf(Day - DaysToRemember));
        match = TakePlace(today, player) ?? MakeMatch(today, player);
        documents.Save(name, today);
        return (match, left);
    }

    /// <summary>The live game of the player's match. Null outside the time to join, and when it has been played.</summary>
    public LiveGame? Enter(Player player)
    {
        var (match, left) = FindToday(player);
        if (left > TimeToJoin || left < -LongestMatch || match.IsBlueWinner is not null)
            return null;

        var day = Day;
        Change(day, match.Id, changed => changed.Entrants.Find(entrant => entrant.AccountName == player.AccountName)!.HasCome = true);
        if (open.TryGetValue(match.Id, out var game) && games.Find(game.Id) is not null)
            return game;

        var wait = left > TimeSpan.Zero ? left + Latecomers : Latecomers;
        List<UserGameData>[] teams = [DataOf(match, isBlue: true), DataOf(match, isBlue: false)];
        computerPlayers.Fill(teams);
        game = games.Open(GameMode.PVP, -1, teams[0], teams[1], settings.Games with { JoinWait = wait });
        game.Tournament = isBlueWinner => players.Transact(() => Decide(day, match.Id, isBlueWinner, current: null));
        open[match.Id] = game;
        return game;
    }

    /// <summary>Matches that were never played, and the end of a season. To be called before the standings are read.</summary>
    /// <param name="current">The player whose request this is: their record is saved later.</param>
    public void GoOn(Player current)
    {
        population.MoveIn();
        for (var day = Day - DaysToRemember; day <= Day; day++)
        {
            var isOver = day < Day || clock.GetLocalNow().DateTime > FirstDay + (day * settings.Tournament.DayLength) + settings.Tournament.MatchTime + LongestMatch;
            foreach (var match in isOver ? documents.Find<TournamentDay>(NameOf(day))?.Matches ?? [] : [])
            {
                if (match.IsBlueWinner is null)
                    Decide(day, match.Id, random.GetRandom(2) == 0, current);
            }
        }

        var last = documents.Find<Ended>(SeasonName);
        if (last?.Season == Season - 1)
            return;

        var rankers = last is null ? [] : EndSeason(last.Season + 1, current);
        documents.Save(SeasonName, new Ended(Season - 1, rankers, last?.First ?? Season));
    }

    /// <summary>The match of today or yesterday that the player has played and not heard of.</summary>
    public TournamentDay.Match? TakeNews(Player player)
    {
        for (var day = Day; day >= Day - 1; day--)
        {
            var match = documents.Find<TournamentDay>(NameOf(day))?.Matches.Find(match => match.Entrants.Exists(entrant => entrant.AccountName == player.AccountName && entrant.HasCome));
            if (match?.IsBlueWinner is null || match.Id <= player.Tournament.NoticedMatch)
                continue;

            player.Tournament.NoticedMatch = match.Id;
            return match;
        }

        return null;
    }

    /// <summary>The best three of the last season.</summary>
    public List<TournamentUserRecord> LastRankers => documents.Find<Ended>(SeasonName)?.Rankers ?? [];

    public TournamentUserRecord RecordOf(Player player)
    {
        var point = player.Tournament.Point;
        return Show(player, point, point > 0 ? ranking.RankOf(Board.Tournament, point) : -1, ranking.Count(Board.Tournament));
    }

    public static TournamentUserRecord Show(Player player, int point, int rank, int rankersCount) => new()
    {
        UserData = new TournamentUserData { Nickname = player.Nickname, ClanName = player.ClanName, Point = point, Streak = player.Tournament.Streak, LastLoginTime = player.LastLogin },
        Rank = rank,
        RankersCount = rankersCount,
    };

    /// <summary>A resident makes room for a person: so two people on one machine meet.</summary>
    private TournamentDay.Match? TakePlace(TournamentDay today, Player player)
    {
        foreach (var match in today.Matches)
        {
            if (match.IsBlueWinner is not null || open.ContainsKey(match.Id))
                continue;

            // On the side with fewer people.
            var place = match.Entrants.FindAll(entrant => entrant.IsComputer)
                .OrderBy(entrant => match.TeamOf(entrant.IsBlue).Count(other => !other.IsComputer))
                .FirstOrDefault();
            if (place is null)
                continue;

            match.Entrants[match.Entrants.IndexOf(place)] = MakeEntrant(player, place.IsBlue);
            return match;
        }

        return null;
    }

    private TournamentDay.Match MakeMatch(TournamentDay today, Player player)
    {
        var others = ranking.Near(Board.Tournament, player.Tournament.Point, 2 * TournamentTeam.CountInTeam)
            .Where(other => other.IsComputer && other.Decks[0].Characters.Count > 0)
            .OrderBy(_ => random.GetRandom(100))
            .Take((2 * TournamentTeam.CountInTeam) - 1);
        var entrants = new List<TournamentDay.Entrant> { MakeEntrant(player, isBlue: true) };
        foreach (var other in others)
            entrants.Add(MakeEntrant(other, isBlue: entrants.Count < TournamentTeam.CountInTeam));

        var match = new TournamentDay.Match { Id = clock.GetUtcNow().UtcTicks + today.Matches.Count, Entrants = entrants };
        today.Matches.Add(match);
        return match;
    }

    private static TournamentDay.Entrant MakeEntrant(Player player, bool isBlue) =>
        new() { AccountName = player.AccountName, Nickname = player.Nickname, IsBlue = isBlue, IsComputer = player.IsComputer };

    private List<UserGameData> DataOf(TournamentDay.Match match, bool isBlue) => match.TeamOf(isBlue)
        .Select(entrant => players.Find(entrant.AccountName))
        .OfType<Player>()
        .Select(player =>
        {
            var data = MatchServer.DataOf(player, Math.Clamp(player.DeckIndex, 0, player.Decks.Count - 1));
            data.Nickname += Consts.TournamentNicknameSuffix;
            data.IsAIPlayer = player.IsComputer;
            return data;
        })
        .ToList();

    private void Decide(int day, long id, bool isBlueWinner, Player? current)
    {
        open.Remove(id);
        Change(day, id, match =>
        {
            match.IsBlueWinner = isBlueWinner;
            foreach (var entrant in match.Entrants)
            {
                if ((entrant.HasCome || entrant.IsComputer) && (entrant.AccountName == current?.AccountName ? current : players.Find(entrant.AccountName)) is { } player)
                    Reward(player, entrant, entrant.IsBlue == isBlueWinner, isSaved: player != current);
            }
        });
    }

    private void Reward(Player player, TournamentDay.Entrant entrant, bool isWinner, bool isSaved)
    {
        var standing = player.Tournament;
        standing.Streak = isWinner ? Math.Max(0, standing.Streak) + 1 : Math.Min(0, standing.Streak) - 1;
        entrant.PointDiff = isWinner
            ? Consts.TournamentBaseWinPoint + (2 * (standing.Streak - 1))
            : Math.Max(1, Consts.TournamentBaseLosePoint + standing.Streak + 1);
        entrant.Point = standing.Point += entrant.PointDiff;
        if (isWinner && player.ClanName.Length > 0)
        {
            entrant.ClanPoint = Consts.TournamentBaseClanPoint;
            clans.GivePoints(player, entrant.ClanPoint, new Rewards());
        }

        if (!player.IsComputer)
        {
            Send(player, isWinner ? TournamentRewardType.DailyWin : TournamentRewardType.DailyLose, 0);
            if (!standing.HasPlayed)
                Send(player, TournamentRewardType.FirstDone, 0);
            standing.HasPlayed = true;
        }

        if (isSaved)
            players.Save(player);
    }

    private List<TournamentUserRecord> EndSeason(int season, Player current)
    {
        var all = ranking.Top(Board.Tournament, int.MaxValue);
        var ranks = new List<int>();
        foreach (var (i, player) in all.Index())
            ranks.Add(i > 0 && player.Tournament.Point == all[i - 1].Tournament.Point ? ranks[i - 1] : i + 1);
        var rankers = all.Take(RankersToShow).Select((player, i) => Show(player, player.Tournament.Point, ranks[i], all.Count)).ToList();

        foreach (var (stored, rank) in all.Zip(ranks))
        {
            var player = stored.AccountName == current.AccountName ? current : stored;
            var standing = player.Tournament;
            standing.News = new TournamentStanding.FinalStanding(NumberOf(season), rank, all.Count, standing.Point);
            standing.BestRank = standing.BestRank == 0 ? rank : Math.Min(standing.BestRank, rank);
            (standing.Point, standing.Streak) = (0, 0);
            if (!player.IsComputer)
            {
                if (rank <= RankersToShow)
                    Send(player, TournamentRewardType.FinalRank, rank);
                else
                    Send(player, TournamentRewardType.FinalPercentage, rank * 100 / all.Count);
            }

            if (player != current)
                players.Save(player);
        }

        return rankers;
    }

    private void Send(Player player, TournamentRewardType type, int value)
    {
        if (TournamentRewardHolder.Instance.GetReward(type, value) is { } box)
            mailbox.Send(player, TemplateContainer<StringsTemplate>.Find("TournamentTitle"), TemplateContainer<RewardsTemplate>.InvalidData, box);
    }

    private void Change(int day, long id, Action<TournamentDay.Match> change)
    {
        if (documents.Find<TournamentDay>(NameOf(day)) is not { } stored || stored.Matches.Find(match => match.Id == id) is not { } match)
            return;

        change(match);
        documents.Save(NameOf(day), stored);
    }

    /// <summary>For people, who have only seen the seasons since these servers exist.</summary>
    private int NumberOf(int season) => 1 + season - (documents.Find<Ended>(SeasonName)?.First ?? season);

    /// <param name="First">The season in which these servers began.</param>
    private sealed record Ended(int Season, List<TournamentUserRecord> Rankers, int First);
}
