/*
 * Gives each player a place in one match a day and turns its result into points, rewards and
 * ranks. FindToday finds or stores the match, Enter opens a live game for it, and either that
 * game's result or DecideUnplayed leads to Decide, which pays through Reward. Matches are kept in
 * one document per day and points with the players, while the running games are known only in
 * memory. Only the callback of a game begins its own transaction here; the other methods leave
 * that to their callers.
 */
using System.Globalization;
using ClientDataContainer;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Clans;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Games;
using Vorn.LocalServer.Match;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Storage;

namespace Vorn.LocalServer.Tournaments;

/// <summary>
/// Once a day three players meet three others, about as good as they are; people first, residents in the places that are
/// left. After some days the season ends with rewards, and everybody begins anew.
/// </summary>
internal sealed class Tournament(
    LocalServerSettings settings, DocumentStore documents, PlayerStore players, RankingBoards ranking, ClanRegister clans,
    Mailbox mailbox, GameRegistry games, ComputerPlayers computerPlayers, IRandomGenerator random, TimeProvider clock)
{
    private const string SeasonName = "tournament/season";
    private const int DaysToRemember = 30; // so far a clock is turned back and forth without bringing a match again
    /// <summary>
    /// DecideUnplayed and FindPlayed both look back this far, so an older match is neither decided
    /// nor entered any more.
    /// </summary>
    private const int DaysToPlay = 3; // short ones
    /// <summary>
    /// Also the border in EndSeason between rewards by rank and rewards by percentage.
    /// </summary>
    private const int RankersToShow = 3;
    private const int NeighboursToKnow = 30;

    /// <summary>For everybody to find the way in, after the minute in which the door is open.</summary>
    private static readonly TimeSpan Latecomers = TimeSpan.FromSeconds(5);

    private static readonly TimeSpan TimeToJoin = TimeSpan.FromSeconds(Consts.TournamentSecondsToJoin);

    /// <summary>
    /// By match id. Enter adds, Decide removes. After a restart it is empty, so a match that was
    /// being played then counts as unplayed.
    /// </summary>
    private readonly Dictionary<long, LiveGame> open = [];

    /// <summary>
    /// Days count from 0: two and a half days after the season's beginning DayIndex is 2, while
    /// EndDayIndex is the number of days, 7 by default.
    /// </summary>
    public TournamentInfo Info
    {
        get
        {
            var (times, now) = (settings.Tournament, clock.GetLocalNow().DateTime);
            var begin = times.SeasonOf(now);
            return new TournamentInfo
            {
                Season = RunningSeason,
                DayIndex = (int)((now - begin) / times.DayLength),
                EndDayIndex = times.SeasonDays,
                StartedTime = begin.Ticks,
                EndTime = (begin + times.SeasonLength).Ticks,
            };
        }
    }

    /// <summary>By its number since the first one.</summary>
    private int Today => settings.Tournament.NumberOf(clock.GetLocalNow().DateTime);

    /// <summary>For people, who have only seen the seasons since these servers exist.</summary>
    private int RunningSeason => documents.Find<Ended>(SeasonName) is { } last ? last.Season + 1 : 1;

    /// <summary>The player's match of today, and the time until it begins, which may be over. Null for whoever comes when all matches are.</summary>
    public (TournamentDay.Match Match, TimeSpan Left)? FindToday(Player player)
    {
        var (times, now, today) = (settings.Tournament, clock.GetLocalNow().DateTime, Load(Today));
        // With a match at 20:00 this is an hour at 19:00, and minus three minutes at 20:03.
        var left = times.DayOf(now) + times.MatchTime - now;
        if (left > TimeSpan.Zero)
            today.Matches.RemoveAll(static match => match.IsBlueWinner is not null && !match.Entrants.Exists(static entrant => entrant.HasCome)); // by a clock that was ahead
        if (today.Find(player) is { } known)
            return (known, left);
        // The difference is negative: the time to play, cut off at the day's end. If matches end
        // ten minutes after they begin, newcomers are refused from minus ten minutes on; whoever
        // has a match already got it above.
        if (left <= times.MatchTime - times.MatchEnd)
            return null;

        documents.Forget("tournament/day/", NameOf(Today - DaysToRemember));
        // A resident's place in an existing match goes first, and only without one a new match is
        // made. Both change just the loaded day, which is why it is saved next.
        var match = TakePlace(today, player) ?? MakeMatch(today, player);
        documents.Save(NameOf(Today), today);
        return (match, left);
    }

    /// <inheritdoc cref="FindToday"/>
    public TournamentMatch? ShowToday(Player player)
    {
        // Looking is enough to take part: FindToday stores a match for a player who has none yet.
        if (FindToday(player) is not var (match, left))
            return null;

        return new TournamentMatch
        {
            Id = match.Id,
            Blue = TeamOf(isBlue: true),
            Red = TeamOf(isBlue: false),
            LeftSeconds = (int)left.TotalSeconds,
            DayIndex = Info.DayIndex,
            State = match.IsBlueWinner switch { null => TournamentStateType.Ready, true => TournamentStateType.BlueWinRewardGiven, false => TournamentStateType.RedWinRewardGiven },
        };

        TournamentTeam TeamOf(bool isBlue) => new() { Nicknames = match.TeamOf(isBlue).ConvertAll(NameOf) };
    }

    /// <summary>
    /// The present nickname where there is one, otherwise that from the time when the match was
    /// made.
    /// </summary>
    public string NameOf(TournamentDay.Entrant entrant) => players.NicknameOf(entrant.AccountName) ?? entrant.Nickname;

    /// <summary>The live game of the player's match. Null outside the time to join, and when it has been played.</summary>
    public LiveGame? Enter(Player player)
    {
        // A running game lets its players in again whatever the time; the checks below are for
        // opening one. Without such a game the match is null.
        var (day, match) = FindPlayed(player);
        if (match is null)
        {
            // FindToday returns a known match at any hour, so its time and result are checked here
            // once more.
            if (FindToday(player) is not var (today, left) || left > TimeToJoin || today.IsBlueWinner is not null || left < settings.Tournament.MatchTime - settings.Tournament.MatchEnd)
                return null;

            (day, match) = (Today, today);
            // The first to come opens the game for all six, and the others find it through
            // FindPlayed. An entry whose game is gone is replaced.
            open[match.Id] = Open(day, match, left);
        }

        // Decide rewards only those people who have come, and TakeNews tells only them.
        Change(day, match.Id, changed => changed.Entrants.Find(entrant => entrant.AccountName == player.AccountName)!.HasCome = true);
        return open[match.Id];
    }

    /// <summary>Matches that somebody plays decide themselves, however long it takes.</summary>
    /// <returns>Whether any person got something.</returns>
    public bool DecideUnplayed(DateTime moment)
    {
        var isRewarded = false;
        // At midnight sharp, when day 11 begins, one tick less is still day 10, so days 7 to 10
        // are gone through.
        var last = settings.Tournament.NumberOf(moment.AddTicks(-1)); // a day may end with its matches
        for (var day = last - DaysToPlay; day <= last; day++)
        {
            foreach (var match in Load(day).Matches)
            {
                // Decide runs for each such match, even when isRewarded is true already; a
                // short-circuiting || after it would leave the later ones undecided.
                if (match.IsBlueWinner is null && !IsPlayed(match))
                    isRewarded |= Decide(day, match.Id, random.GetRandom(2) == 0);
            }
        }

        return isRewarded;
    }

    /// <inheritdoc cref="DecideUnplayed"/>
    public bool EndSeason()
    {
        var all = ranking.Top(Board.Tournament, int.MaxValue);
        var ranked = RankingBoards.Rank(all, static player => player.Tournament.Point).ToList();
        // The lists are made before the loop sets points and streaks to zero; evaluated later,
        // they would show the emptied standings.
        var rankers = ranked.Take(RankersToShow).Select(entry => Show(entry.Entry, entry.Entry.Tournament.Point, entry.Rank, all.Count)).ToList();
        foreach (var (player, rank) in ranked)
        {
            var standing = player.Tournament;
            standing.News = new TournamentStanding.FinalStanding(RunningSeason, rank, all.Count, standing.Point);
            // 0 means no rank so far, and Math.Min alone would keep it forever. Ranks 5 and then 8
            // leave 5.
            standing.BestRank = standing.BestRank == 0 ? rank : Math.Min(standing.BestRank, rank);
            (standing.Point, standing.Streak) = (0, 0);
            if (!player.IsComputer)
            {
                // Percentages are cut to whole numbers: rank 7 of 150 gives 4, the last one 100.
                if (rank <= RankersToShow)
                    Send(player, TournamentRewardType.FinalRank, rank);
                else
                    Send(player, TournamentRewardType.FinalPercentage, rank * 100 / all.Count);
            }

            players.Save(player);
        }

        // Only after the loop, because saving this raises RunningSeason, which the news of all
        // players must share.
        documents.Save(SeasonName, new Ended(RunningSeason, rankers));
        return all.Exists(static player => !player.IsComputer);
    }

    /// <summary>The match of today or yesterday that the player has played and not heard of.</summary>
    public TournamentDay.Match? TakeNews(Player player)
    {
        // Yesterday counts for those who come back after midnight. Today's match goes first, so
        // once it is decided yesterday's is not told any more to someone who came to both.
        var match = new[] { Today, Today - 1 }
            .Select(day => Load(day).Find(player))
            .FirstOrDefault(match => match?.IsBlueWinner is not null && match.Entrants.Exists(entrant => entrant.HasCome && entrant.AccountName == player.AccountName));
        if (match is null || match.Id == player.Tournament.NoticedMatch)
            return null;

        // The player is not saved here; that is left to the caller.
        player.Tournament.NoticedMatch = match.Id;
        return match;
    }

    /// <summary>The best three of the last season.</summary>
    public List<TournamentUserRecord> LastRankers => documents.Find<Ended>(SeasonName)?.Rankers ?? [];

    public TournamentUserRecord RecordOf(Player player)
    {
        var point = player.Tournament.Point;
        // Without points there is no rank, but -1, as for everybody right after a season's end.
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
        // The first person is blue, so the second gets a red place, where no people are yet. At
        // one each the order of the list decides, and the third becomes blue.
        foreach (var match in today.Matches)
        {
            // A live game got its teams when it was opened and would not learn of a new entrant.
            if (match.IsBlueWinner is not null || open.ContainsKey(match.Id))
                continue;

            // On the side with fewer people.
            var place = match.Entrants.FindAll(entrant => entrant.IsComputer)
                .OrderBy(entrant => match.TeamOf(entrant.IsBlue).Count(other => !other.IsComputer))
                .FirstOrDefault();
            if (place is null)
                continue;

            // At the same index and on the same side, so that blue still comes first.
            match.Entrants[match.Entrants.IndexOf(place)] = MakeEntrant(player, place.IsBlue);
            return match;
        }

        return null;
    }

    private TournamentDay.Match MakeMatch(TournamentDay today, Player player)
    {
        // With teams of three, the 12 residents nearest in points are kept and 5 of them drawn, so
        // that opponents are alike but vary.
        var others = ranking.Near(Board.Tournament, player.Tournament.Point, NeighboursToKnow) // with people among them, who choose their match themselves
            .Where(other => other.IsComputer && other.Decks[0].Characters.Count > 0)
            .OrderBy(other => Math.Abs(other.Tournament.Point - player.Tournament.Point))
            .Take(2 * 2 * TournamentTeam.CountInTeam)
            .OrderBy(_ => random.GetRandom(100))
            .Take((2 * TournamentTeam.CountInTeam) - 1);
        var entrants = new List<TournamentDay.Entrant> { MakeEntrant(player, isBlue: true) };
        // The player is the first blue one; residents join blue while the list has fewer than
        // three entries, then red.
        foreach (var other in others)
            entrants.Add(MakeEntrant(other, isBlue: entrants.Count < TournamentTeam.CountInTeam));

        // The count keeps matches apart that are made within one tick. Ids must differ between
        // days too, as they are the keys of the open games.
        var match = new TournamentDay.Match { Id = clock.GetUtcNow().UtcTicks + today.Matches.Count, Entrants = entrants };
        today.Matches.Add(match);
        return match;
    }

    private static TournamentDay.Entrant MakeEntrant(Player player, bool isBlue) =>
        new() { AccountName = player.AccountName, Nickname = player.Nickname, IsBlue = isBlue, IsComputer = player.IsComputer };

    /// <summary>
    /// Accounts that are gone are left out, so a team can be short until Open has it filled.
    /// </summary>
    private List<UserGameData> DataOf(TournamentDay.Match match, bool isBlue) => match.TeamOf(isBlue)
        .Select(entrant => players.Find(entrant.AccountName))
        .OfType<Player>()
        .Select(player =>
        {
            // An index of 7 with five decks becomes 4. A player needs at least one deck, or Clamp
            // throws.
            var data = MatchServer.DataOf(player, Math.Clamp(player.DeckIndex, 0, player.Decks.Count - 1));
            data.Nickname += Consts.TournamentNicknameSuffix;
            data.IsAIPlayer = player.IsComputer;
            return data;
        })
        .ToList();

    /// <returns>Whether any person got something.</returns>
    private bool Decide(int day, long id, bool isBlueWinner)
    {
        open.Remove(id);
        var isRewarded = false;
        Change(day, id, match =>
        {
            // The first result stays, so nobody is rewarded twice.
            if (match.IsBlueWinner is not null)
                return;

            match.IsBlueWinner = isBlueWinner;
            foreach (var entrant in match.Entrants)
            {
                if (players.Find(entrant.AccountName) is not { } player)
                    continue;

                if (entrant.HasCome || entrant.IsComputer)
                {
                    Reward(player, entrant, entrant.IsBlue == isBlueWinner);
                    isRewarded |= !player.IsComputer;
                }

                entrant.Point = player.Tournament.Point;
            }

            // Ranks wait until all entrants have their new points, since those of one move the
            // others. Without points the rank stays 0.
            foreach (var entrant in match.Entrants.Where(static entrant => entrant.Point > 0))
                entrant.Rank = ranking.RankOf(Board.Tournament, entrant.Point);
        });
        return isRewarded;
    }

    private void Reward(Player player, TournamentDay.Entrant entrant, bool isWinner)
    {
        var standing = player.Tournament;
        // Wins count upwards, losses downwards: after two wins a loss makes -1, and the next win
        // 1.
        standing.Streak = isWinner ? Math.Max(0, standing.Streak) + 1 : Math.Min(0, standing.Streak) - 1;
        // A first win or loss gives just the base. Each further win adds the streak points, each
        // further loss takes one off, down to 1.
        entrant.PointDiff = isWinner
            ? Consts.TournamentBaseWinPoint + (Consts.TournamentStreakPoint * (standing.Streak - 1))
            : Math.Max(1, Consts.TournamentBaseLosePoint + standing.Streak + 1);
        standing.Point += entrant.PointDiff;
        if (isWinner && player.ClanName.Length > 0)
        {
            entrant.ClanPoint = Consts.TournamentBaseClanPoint;
            clans.GivePoints(player, entrant.ClanPoint, new Rewards());
        }

        if (!player.IsComputer)
        {
            Send(player, isWinner ? TournamentRewardType.DailyWin : TournamentRewardType.DailyLose, 0);
            // EndSeason leaves HasPlayed alone, so this reward comes once, not every season.
            if (!standing.HasPlayed)
                Send(player, TournamentRewardType.FirstDone, 0);
            standing.HasPlayed = true;
        }

        players.Save(player);
    }

    private void Send(Player player, TournamentRewardType type, int value)
    {
        if (TournamentRewardHolder.Instance.GetReward(type, value) is { } box)
            mailbox.Send(player, TemplateContainer<StringsTemplate>.Find("TournamentTitle"), TemplateContainer<RewardsTemplate>.InvalidData, box);
    }

    private LiveGame Open(int day, TournamentDay.Match match, TimeSpan left)
    {
        // 40 seconds before the match the game waits 45, and after its beginning only 5.
        var wait = left > TimeSpan.Zero ? left + Latecomers : Latecomers;
        List<UserGameData>[] teams = [DataOf(match, isBlue: true), DataOf(match, isBlue: false)];
        computerPlayers.Fill(teams);
        var game = games.Open(GameMode.PVP, -1, teams[0], teams[1], settings.Games with { JoinWait = wait });
        // The day is captured, so a game that ends after midnight is still written to the day it
        // began on.
        game.Tournament = isBlueWinner => players.Transact(() => Decide(day, match.Id, isBlueWinner));
        return game;
    }

    /// <summary>
    /// Padded with zeros, day 912 is 00000912, and names sort like numbers, which the bounds given
    /// to Forget rely on.
    /// </summary>
    private static string NameOf(int day) => "tournament/day/" + day.ToString("D8", CultureInfo.InvariantCulture);

    private TournamentDay Load(int day) => documents.Find<TournamentDay>(NameOf(day)) ?? new TournamentDay([]);

    /// <summary>
    /// An entry alone proves nothing, as its game may have gone without a result.
    /// </summary>
    private bool IsPlayed(TournamentDay.Match match) => open.TryGetValue(match.Id, out var game) && games.Find(game.Id) is not null;

    /// <summary>Also after midnight, when today's match is another one.</summary>
    private (int Day, TournamentDay.Match? Match) FindPlayed(Player player) => Enumerable.Range(Today - DaysToPlay, DaysToPlay + 1)
        .Select(day => (Day: day, Match: Load(day).Find(player)))
        .FirstOrDefault(entry => entry.Match is not null && IsPlayed(entry.Match));

    /// <summary>
    /// Loads the day anew, so the change goes into what is stored and not into a match the caller
    /// holds. An unknown id changes and saves nothing.
    /// </summary>
    private void Change(int day, long id, Action<TournamentDay.Match> change)
    {
        var stored = Load(day);
        if (stored.Matches.Find(match => match.Id == id) is not { } match)
            return;

        change(match);
        documents.Save(NameOf(day), stored);
    }

    /// <param name="Season">The last one that has ended.</param>
    private sealed record Ended(int Season, List<TournamentUserRecord> Rankers);
}
