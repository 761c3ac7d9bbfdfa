/*
 * Lets a few people live with the servers day by day and collects where these do something
 * unexpected. Each day puts visits and other events into a queue by time; they are taken out in
 * order, the clock is turned to them, and StepAsync runs them. After each step the log must be
 * free of errors and the new mails must match what each person is due. A wrong mail is noted and
 * the year goes on, while a thrown Difference ends it. Choices come from one seeded generator, and
 * the log is redirected here meanwhile.
 */
using System.Collections.Concurrent;
using MorvelUtils.Log;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;

namespace Runner.Year;

/// <summary>One year of the town, from one seed.</summary>
internal sealed class TownYear(int seed, int days, TextWriter diary) : ILogSink
{
    /// <summary>
    /// Looked at between days, so a single day can bring more.
    /// </summary>
    private const int MostFaults = 10;
    private const int LinesBeforeFault = 30;
    /// <summary>
    /// The longest turn is 240 hours times 45, which is 450 days and stays below that limit.
    /// </summary>
    private const int LongTurn = 45; // so many times ten days; when more than sixteen months pass at once, not all of their ends count

    private static readonly DateTime Begin = new(2026, 1, 7, 12, 0, 0); // a Wednesday

    /// <summary>
    /// Each draw shifts the ones after it, so a draw that is added, left out or moved makes another
    /// year of the same seed.
    /// </summary>
    private readonly Random random = new(seed);
    /// <summary>
    /// Servers may log from other threads while a step waits for them.
    /// </summary>
    private readonly ConcurrentQueue<string> errors = new();
    private readonly List<Person> people = [];

    /// <summary>
    /// Ordered by local time. Plans for the same moment come out in no promised order, so work that
    /// depends on other work needs a later time.
    /// </summary>
    private readonly PriorityQueue<(string Name, Func<Task> Work), DateTime> plans = new();
    private readonly List<string> faults = [];
    private readonly Queue<string> lastLines = new();

    private readonly Queue<string> formerNames = new();

    /// <summary>When nobody comes.</summary>
    private readonly List<(DateTime Begin, DateTime End)> absences = [];

    /// <summary>A Sunday on which everybody comes, while the clock goes ahead over many ends and back.</summary>
    private DateTime dayOfMess;

    private Town town = null!;
    private Forecast forecast = null!;
    /// <summary>
    /// Also part of the names for new clans and people, so that a later step makes a different one.
    /// </summary>
    private int steps;
    private string step = "";

    /// <returns>What is wrong.</returns>
    public async Task<List<string>> LiveAsync()
    {
        // The sink is shared by the whole process, so the former one is put back at the end,
        // whatever happens.
        var sink = Log.Sink;
        Log.Sink = this;
        try
        {
            // The zone is drawn first, because Begin is a local time and means a moment only
            // within a zone.
            var clock = new TownClock(default, TownClock.MakeZone(random));
            clock.TurnTo(Begin);
            town = await Town.OpenAsync(clock, new Luck((ulong)seed));
            foreach (var length in (int[])[7, 10, 30, 90])
            {
                var first = Begin.Date.AddDays(random.Next(20, 350));
                absences.Add((first, first.AddDays(length)));
            }

            // Begin is a Wednesday, so whole weeks less three days lead to a Sunday: 2 * 7 - 3 =
            // 11 days later, for instance.
            dayOfMess = Begin.Date.AddDays((7 * random.Next(2, 50)) - 3);
            forecast = new Forecast(people);
            forecast.Reach(Begin);
            foreach (var (name, presence) in new[] { ("Alba", 0.5), ("Bodo", 0.3), ("Cleo", 0.2), ("Dirk", 0.1) })
                await StepAsync($"{name} moves in", () => MoveInAsync(new Person(name, presence)));
            // Whole weeks less two days is the midnight after a Sunday, and this is 1 to 59
            // seconds before it.
            Plan(Begin.Date.AddDays((7 * random.Next(2, 50)) - 2).AddSeconds(-random.Next(1, 60)), "Ewa comes when a week has nearly ended", () => HurryInAsync(new Person("Ewa", 0.2)));
            for (var day = Begin.Date; day < Begin.Date.AddDays(days) && faults.Count < MostFaults; day = day.AddDays(1))
                await LiveAsync(day);
        }
        catch (Difference difference) // what follows would only follow from it
        {
            Report(difference);
        }
        finally
        {
            Log.Sink = sink;
            await town.DisposeAsync();
        }

        return faults;
    }

    public override string ToString() => $"{steps} steps";

    void ILogSink.Write(LogLevel level, string line)
    {
        // StepAsync looks here when its work is done, and the first error ends the year.
        if (level >= LogLevel.Error)
            errors.Enqueue(line);
    }

    void ILogSink.Flush()
    {
    }

    private async Task LiveAsync(DateTime day)
    {
        var isMessy = day == dayOfMess;
        var visitors = people.FindAll(person => random.NextDouble() < person.Presence * LeisureOn(day));
        // From seven in the morning until just before midnight.
        foreach (var person in visitors)
            Plan(day.AddHours(7 + (random.NextDouble() * 17)), $"{person.Nickname} is here", () => VisitAsync(person));
        if (isMessy || (visitors.Count > 0 && random.Next(4) == 0))
            Plan(day.AddHours(20).AddSeconds(-random.Next(30, 60)), $"{string.Join(" and ", visitors.Select(static person => person.Nickname))} enter the tournament", () => EnterTournamentAsync(visitors));

        // Everybody comes on this day, so there is a first visitor.
        if (isMessy)
            Plan(day.AddHours(15), "the clock is three months ahead", () => TurnClockAsync(visitors[0], 100 * 24));
        else if (visitors.Count > 0 && random.Next(30) == 0)
            Plan(day.AddHours(random.Next(19)), "the clock is turned", () => TurnClockAsync(visitors[0], random.Next(-240, 241) * (random.Next(6) == 0 ? LongTurn : 1)));

        // Work may plan more work, so the queue is looked at anew each time. What lies beyond
        // midnight waits for its day, as does what was planned while the clock was far ahead.
        while (plans.TryPeek(out var plan, out var time) && time < day.AddDays(1))
        {
            plans.Dequeue();
            // Has to be known before the clock is turned, for afterwards both dates are the same.
            var isNewDay = time.Date > town.Clock.Local.Date;
            // A plan whose time has already passed runs at once; the clock isn't turned back for
            // it.
            if (time > town.Clock.Local)
                await PassAsync(time);
            var isDeadly = random.Next(isNewDay ? 5 : 40) == 0 && time.Hour is < 19 or > 21; // in between, a match of the tournament would be lost
            await StepAsync(plan.Name, plan.Work, isDeadly);
        }
    }

    private void Plan(DateTime time, string name, Func<Task> work) => plans.Enqueue((name, work), time);

    private async Task MoveInAsync(Person person)
    {
        await person.RegisterAsync(town);
        // Each newcomer gets one trophy less than the one before, so that no two start with the
        // same number.
        Games.Train(town, person, (2 * Consts.MaxTrophyPoint) - people.Count);
        await person.LogInAsync(town);
        person.Day.Check(person, town.Clock.Local);
        // Last, since Train counts on the number of those who came before. From the end of this
        // step on, the mails are checked too.
        people.Add(person);
    }

    private async Task HurryInAsync(Person person)
    {
        await MoveInAsync(person);
        await Clans.JoinAsync(town, person, random);
        // Entered and ended in the same step, as less than a minute of the week is left.
        if (Games.EnterDungeon(town, person, forecast.Floors, isWinner: true) is { } end)
            await end(town);
    }

    private async Task VisitAsync(Person person)
    {
        await person.LogInAsync(town);
        // Directly after the login, before anything below uses up a part of the day.
        person.Day.Check(person, town.Clock.Local);
        var round = person.State.ClanRankingWarSeasonInfo.TournamentDayIndex;
        var expected = forecast.RoundOn(town.Clock.Local);
        Difference.Unless(round == expected, $"the ranking war is in round {expected}", round);
        await forecast.HearOfWarsAsync(town); // before the person goes to the next one
        await person.Day.TakeEventAsync(town, person);
        if (Wants(3))
            await person.Day.UseAsync(town, person, random);
        if (random.Next(12) == 0)
            await ChangeNameAsync(person);
        if (random.Next(8) == 0)
            StayOverMidnight(person);
        if (person.ClanName.Length == 0)
        {
            await FindClanAsync(person);
            return;
        }

        // The entry is looked at now and the game ends up to 59 minutes later, perhaps after
        // midnight or when the person has left the clan. It counts for the clan of now.
        if (Wants(2) && Games.EnterDungeon(town, person, forecast.Floors, isWinner: random.Next(2) == 0) is { } end)
            Plan(town.Clock.Local.AddMinutes(random.Next(1, 60)), $"{person.Nickname}'s game in the dungeon ends", () => end(town));
        if (Wants(6))
            await Games.FightClanWarAsync(town, person, random, isFinished: random.Next(4) > 0);
        if (round >= 0 && Wants(3))
        {
            forecast.SeeRankingWar(town.Clock.Local);
            await Games.FightRankingWarAsync(town, person, random, isFinished: random.Next(4) > 0);
        }

        // Planned for this very moment, so that it becomes a step of its own after the mails of
        // this visit are checked. On Sundays Wants is true, so nobody leaves a clan here then.
        if (Wants(4))
            Plan(town.Clock.Local, $"{person.Nickname} wants to shop", () => ShopAsync(person));
        else if (random.Next(15) == 0)
            await Clans.LeaveAsync(town, person);
    }

    /// <summary>Or found one, which may not outlive the day.</summary>
    private async Task FindClanAsync(Person person)
    {
        if (random.Next(4) > 0)
        {
            await Clans.JoinAsync(town, person, random);
            return;
        }

        await Clans.FoundAsync(town, person, $"Clan{steps}");
        if (random.Next(2) == 0)
        {
            // This visit comes before the earliest time to leave, so the new clan can be used
            // first.
            Plan(town.Clock.Local.AddMinutes(5), $"{person.Nickname} is here", () => VisitAsync(person));
            Plan(town.Clock.Local.AddMinutes(random.Next(10, 60)), $"{person.Nickname} changes their mind", () => Clans.LeaveAsync(town, person));
        }
    }

    /// <summary>What comes with the mails has to be seen before they are opened.</summary>
    private async Task ShopAsync(Person person)
    {
        await StepAsync($"{person.Nickname} reads the mails", () => person.AskAsync(town, new PostList()));
        await Clans.ShopAsync(town, person);
    }

    /// <summary>Sometimes to one that somebody else has had.</summary>
    private async Task ChangeNameAsync(Person person)
    {
        // Pays for the change, so that it doesn't fail for want of cash.
        await person.AskAsync(town, new CreateCashByAdmin(Consts.ChangeNicknameGem));
        var name = formerNames.Count > 0 && random.Next(2) == 0 ? formerNames.Dequeue() : $"N{steps}";
        var former = person.Nickname;
        if ((await person.TryAsync(town, new ChangeNickname(name))).Result == ChangeNicknameResult.InvalidRequest)
            return; // a game that is still open knows the person by the old one
        // A name becomes free only when the change has succeeded. Any refusal other than the one
        // above shows in the next line, where the login still tells the old name.
        formerNames.Enqueue(former);
        Difference.Unless((await person.LogInAsync(town)).Nickname == name, $"{former} is called {name} now", person.Nickname);
        person.Deeds.Add($"was called {former}");
    }

    /// <summary>The lobby asks for news every second, and people look at lists while it does.</summary>
    private void StayOverMidnight(Person person)
    {
        var midnight = town.Clock.Local.Date.AddDays(1);
        // Two seconds before midnight, at midnight and one second after. What is asked is drawn
        // when the plan runs, not here.
        foreach (var seconds in (int[])[-2, 0, 1])
        {
            Plan(midnight.AddSeconds(seconds), $"{person.Nickname}'s lobby is open", () => random.Next(4) switch
            {
                0 => person.AskAsync(town, new GetNewGlobalChats(0, null)),
                1 => person.AskAsync(town, new LoadHighestClanDungeonRankers()),
                2 => person.AskAsync(town, new LoadTournamentRankers()),
                _ => person.AskAsync(town, new PostList()),
            });
        }
    }

    /// <summary>Somebody is there before, while it is wrong, and when it is right again.</summary>
    private async Task TurnClockAsync(Person person, int hoursAhead)
    {
        await StepAsync($"{person.Nickname} reads the mails", () => person.AskAsync(town, new PostList()));
        // Kept from before the turn, so that the second time is a minute later than now, whether
        // the clock went forward or back.
        var now = town.Clock.Local;
        foreach (var time in (DateTime[])[now.AddHours(hoursAhead), now.AddMinutes(1)])
        {
            await PassAsync(time);
            await StepAsync($"{person.Nickname} is here, after the clock was turned", () => VisitAsync(person));
        }
    }

    /// <summary>
    /// The first arm that fits wins, so the day of mess counts even within an absence. Its 10
    /// brings even a presence of 0.1 to 1, which NextDouble never reaches, so everybody comes. On a
    /// common weekday 0.5 * 0.5 makes one day in four.
    /// </summary>
    private double LeisureOn(DateTime day) => day.DayOfWeek switch
    {
        _ when day == dayOfMess => 10,
        _ when absences.Exists(absence => absence.Begin <= day && day < absence.End) => 0,
        DayOfWeek.Sunday => 1.5,
        _ => 0.5,
    };

    /// <summary>Once in so many times. On Sundays people have time for everything, and the prizes are near.</summary>
    private bool Wants(int times) => random.Next(times) == 0 || town.Clock.Local.DayOfWeek == DayOfWeek.Sunday;

    private void Kill()
    {
        // The upper bound is a power of two from 2 to 1024 and is itself left out, so there are 1
        // to 1023 looks, and small numbers are frequent. A step with fewer looks passes unharmed.
        var looks = random.Next(1, 2 << random.Next(10)); // an ending has between two and some hundreds
        town.KillAfter(looks);
        Write($"the servers are killed when they have looked at the clock {looks} times");
    }

    private async Task EnterTournamentAsync(List<Person> visitors)
    {
        foreach (var person in visitors)
            await person.LogInAsync(town);
        if (forecast.LastDay < town.Clock.Local.Date)
            return; // its match may be over

        var matches = Games.EnterTournament(town, visitors);
        if (random.Next(4) == 0 && forecast.FindChance(town.Clock.Local.Date) is { } chance)
        {
            // Planned before the kill. The matches in hand belong to the servers that are about to
            // die, so they aren't ended here.
            Plan(chance, "chance has decided the match that was lost with the servers", () => Games.HearOfTournamentAsync(town, visitors));
            // The first look at the clock during the next request is the last one; the request is
            // then asked again of servers started from the disk.
            town.KillAfter(1);
            await visitors[0].AskAsync(town, new PostList());
            return;
        }

        Plan(town.Clock.Local.AddMinutes(random.Next(5, 100)), "the match of the tournament ends", () =>
        {
            // People may share a match; the set holds it once, so it ends once.
            foreach (var match in matches)
                match.Tournament!(random.Next(2) == 0);
            return Games.HearOfTournamentAsync(town, visitors);
        });
    }

    private async Task PassAsync(DateTime time)
    {
        // The forecast comes first, while the clock still shows the time that is being left.
        await forecast.PassAsync(town, time);
        town.Clock.TurnTo(time);
    }

    /// <param name="isDeadly">Whether the servers are killed meanwhile.</param>
    private async Task StepAsync(string name, Func<Task> work, bool isDeadly = false)
    {
        (step, steps) = (name, steps + 1);
        Write(name);
        if (isDeadly)
            Kill();
        await work();
        // Calls off a kill that hasn't happened yet. A step within another does this for both, so
        // the rest of the outer one runs undisturbed.
        town.KillAfter(0);
        if (errors.TryDequeue(out var error))
            throw new Difference("no error in the log", error);
        await forecast.HearOfWarsAsync(town);
        people.ForEach(CheckMails);
        WriteDeeds();
    }

    private void Write(string line)
    {
        line = $"{town.Clock.Local:yyyy-MM-dd ddd HH:mm:ss} {line}";
        diary.WriteLine(line);
        lastLines.Enqueue(line);
        if (lastLines.Count > LinesBeforeFault)
            lastLines.Dequeue();
    }

    private void WriteDeeds()
    {
        foreach (var person in people.Where(static person => person.Deeds.Count > 0))
        {
            Write($"  {person.Nickname}: {string.Join(", ", person.Deeds)}");
            person.Deeds.Clear();
        }
    }

    private void CheckMails(Person person)
    {
        // Without a stored player nothing is compared, and what is due stays due.
        if (town.Servers.Players.Transact(() => town.Servers.Players.Find(person.Account)) is not { } stored)
            return;

        var missing = person.Due.ConvertAll(static gift => gift.ToString());
        // Each mail strikes out one equal gift, so two equal gifts need two mails: with A and A
        // due, mails A and B leave A missing and B extra. ToList is needed, as missing is complete
        // only when the query has run.
        var extra = stored.Mails.Where(mail => mail.Id > person.LastMail)
            .Select(static mail => new Gift(mail.Title, mail.Kind, mail.ObjectId, mail.Amount).ToString())
            .Where(gift => !missing.Remove(gift))
            .ToList();
        if (missing.Count + extra.Count > 0)
            Report(new Difference($"{person.Nickname} gets {Tell(missing)}", Tell(extra)));
        // Moves on even after a difference, or every later step would report the same mails again.
        person.LastMail = stored.LastMailId;
        person.Due.Clear();

        static string Tell(List<string> gifts) => gifts.Count == 0 ? "nothing more" : string.Join(", ", gifts);
    }

    private void Report(Difference difference)
    {
        // First the deeds, so that they are among the last lines that the fault quotes. These are
        // cleared afterwards, and the next fault begins with its own.
        WriteDeeds();
        faults.Add($"{string.Join("", lastLines.Select(static line => $"{line}\n"))}seed {seed}, {town.Clock.Local:yyyy-MM-dd ddd HH:mm:ss}, step {steps}: {step}\n{difference.Message}");
        lastLines.Clear();
    }
}
