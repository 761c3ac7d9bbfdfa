using System.Collections.Concurrent;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace Runner.Year;

/// <summary>One year of the town, from one seed.</summary>
internal sealed class TownYear(int seed, int days, TextWriter diary) : ILogSink
{
    private const int MostFaults = 10;

    private static readonly DateTime Begin = new(2026, 1, 7, 12, 0, 0); // a Wednesday

    private readonly Random random = new(seed);
    private readonly ConcurrentQueue<string> errors = new();
    private readonly List<Person> people = [new("Alba", 0.9), new("Bodo", 0.5), new("Cleo", 0.3), new("Dirk", 0.1)];

    private readonly List<string> faults = [];

    private Town town = null!;
    private Weeks weeks = null!;
    private int steps;
    private string step = "";

    /// <returns>What is wrong.</returns>
    public async Task<List<string>> LiveAsync()
    {
        var sink = Log.Sink;
        Log.Sink = this;
        try
        {
            var clock = new TownClock(default, TownClock.MakeZone(hourOfChange: random.Next(4)));
            clock.TurnTo(Begin);
            town = await Town.OpenAsync(clock, new Luck((ulong)seed));
            weeks = new Weeks(people, Begin);
            foreach (var person in people)
                await StepAsync($"{person.Nickname} moves in", () => person.RegisterAsync(town));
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
        if (level >= LogLevel.Error)
            errors.Enqueue(line);
    }

    void ILogSink.Flush()
    {
    }

    private async Task LiveAsync(DateTime day)
    {
        foreach (var person in people.Where(person => random.NextDouble() < person.Presence).OrderBy(_ => random.Next()).ToList())
        {
            var time = day.AddHours(7 + (random.NextDouble() * 16));
            if (time < town.Clock.Local)
                continue;

            await PassAsync(time);
            await StepAsync($"{person.Nickname} logs in", () => person.LogInAsync(town));
            if (person.ClanName.Length == 0)
                await StepAsync($"{person.Nickname} joins a clan", () => JoinClanAsync(person));
            else
                await StepAsync($"{person.Nickname} plays the clan dungeon", () => Games.PlayDungeonAsync(town, person, random.Next(2) == 0));
        }
    }

    private async Task PassAsync(DateTime time)
    {
        await weeks.PassAsync(town, time);
        town.Clock.TurnTo(time);
    }

    private async Task StepAsync(string name, Func<Task> work)
    {
        (step, steps) = (name, steps + 1);
        await diary.WriteLineAsync($"{town.Clock.Local:yyyy-MM-dd ddd HH:mm:ss} {name}");
        await work();
        if (errors.TryDequeue(out var error))
            throw new Difference("no error in the log", error);
        foreach (var person in people)
            CheckMails(person);
    }

    private void CheckMails(Person person)
    {
        if (town.Servers.Players.Transact(() => town.Servers.Players.Find(person.Account)) is not { } stored)
            return;

        var sent = stored.Mails.Where(mail => mail.Id > person.LastMail).Select(mail => new Gift(mail.Title, mail.Kind, mail.ObjectId, mail.Amount)).ToList();
        if (!sent.Select(static gift => gift.ToString()).Order().SequenceEqual(person.Due.Select(static gift => gift.ToString()).Order()))
            Report(new Difference($"{person.Nickname} gets {Tell(person.Due)}", Tell(sent)));
        person.LastMail = stored.LastMailId;
        person.Due.Clear();

        static string Tell(List<Gift> gifts) => gifts.Count == 0 ? "nothing" : string.Join(", ", gifts);
    }

    private void Report(Difference difference) =>
        faults.Add($"seed {seed}, {town.Clock.Local:yyyy-MM-dd ddd HH:mm:ss}, step {steps}: {step}\n{difference.Message}");

    private async Task JoinClanAsync(Person person)
    {
        var clans = (await person.AskAsync(town, new GetRandomClanInfos())).RandomClanDatas.Where(static entry => entry.Clan is { AutoJoin: true, MemberIsFull: false }).OrderBy(static entry => entry.Clan.Name).ToList();
        if (clans.Count > 0)
            await person.AskAsync(town, new AutoJoinClan(clans[random.Next(clans.Count)].Clan.Name));
        await person.LogInAsync(town);
    }
}
