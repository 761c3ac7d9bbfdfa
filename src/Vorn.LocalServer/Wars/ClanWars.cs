using System.Globalization;
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Clans;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Storage;

namespace Vorn.LocalServer.Wars;

/// <summary>Every day each clan with enough members has a war with another one, of about its own size where possible.</summary>
internal sealed class ClanWars(WarField battlefield, WarRewards rewards, DocumentStore documents, ClanStore clans, PlayerStore players, TimeProvider clock)
{
    private const int DaysToRemember = 7;
    private const int MostClans = 100;

    /// <summary>The name under which today's war of a clan is kept. Null without an opponent.</summary>
    public string? FindToday(Clan clan)
    {
        var day = battlefield.Today;
        if (documents.Find<Place>(PlaceOf(day, clan.Name)) is { } place)
            return place.War;
        if (players.CountByClan(clan.Name) < WarField.LeastMembers || PickOpponent(day, clan) is not { } opponent)
            return null;

        documents.Forget("war/", PlaceOf(day.AddDays(-DaysToRemember - 1), ""));
        var name = PlaceOf(day, $"{clan.Name}/{opponent.Name}");
        battlefield.Save(name, battlefield.Begin(day, clan, opponent));
        documents.Save(PlaceOf(day, clan.Name), new Place(name));
        documents.Save(PlaceOf(day, opponent.Name), new Place(name));
        return name;
    }

    /// <summary>The war as it stands now.</summary>
    public War Load(string name)
    {
        var war = battlefield.Find(name)!;
        if (battlefield.GoOn(war, clock.GetUtcNow()))
            battlefield.Save(name, war);
        return war;
    }

    /// <summary>Brings wars of earlier days to their end, and sends the rewards.</summary>
    public void EndEarlier(Player player)
    {
        var yesterday = battlefield.Today.AddDays(-1);
        for (var day = FirstDayAfter(player.WarsEnded); player.ClanName.Length > 0 && day <= yesterday; day = day.AddDays(1))
        {
            if (FindWar(day, player) is not var (name, war) || war.IsSettled)
                continue;

            battlefield.GoOn(war, DateTimeOffset.MaxValue);
            war.IsSettled = true;
            battlefield.Save(name, war);
            foreach (var side in war.Sides)
            {
                var isWon = war.ResultFor(side.ClanName) == BattleResult.Win;
                rewards.Send(player, side, isWon ? ClanWarRewards.Won : ClanWarRewards.Lost, "ClanWarResultTitle");
            }
        }

        player.WarsEnded = yesterday;
    }

    /// <summary>The latest war that the player has fought in and not heard of. Only once.</summary>
    public War? TakeNews(Player player)
    {
        EndEarlier(player);
        for (var day = battlefield.Today.AddDays(-1); day >= FirstDayAfter(player.LastWarSeen); day = day.AddDays(-1))
        {
            if (FindWar(day, player) is var (_, war) && war.SeenBy(player.ClanName).Own.Fighters.Exists(fighter => fighter.AccountName == player.AccountName))
            {
                player.LastWarSeen = day;
                return war;
            }
        }

        return null;
    }

    private DateOnly FirstDayAfter(DateOnly day)
    {
        var oldest = battlefield.Today.AddDays(-DaysToRemember);
        return day < oldest ? oldest : day.AddDays(1);
    }

    private (string Name, War War)? FindWar(DateOnly day, Player player) =>
        documents.Find<Place>(PlaceOf(day, player.ClanName)) is { } place && battlefield.Find(place.War) is { } war ? (place.War, war) : null;

    /// <summary>Clans of people meet each other before they meet residents.</summary>
    private Clan? PickOpponent(DateOnly day, Clan clan) => clans.Pick(MostClans)
        .Where(other => other.Name != clan.Name)
        .Select(other => (Clan: other, Members: players.FindByClan(other.Name)))
        .Where(other => other.Members.Count >= WarField.LeastMembers && documents.Find<Place>(PlaceOf(day, other.Clan.Name)) is null)
        .OrderBy(other => other.Members.TrueForAll(member => member.IsComputer))
        .ThenBy(other => Math.Abs(other.Clan.Exp - clan.Exp))
        .Select(other => other.Clan)
        .FirstOrDefault();

    private static string PlaceOf(DateOnly day, string rest) => $"war/{day.ToString("yyyyMMdd", CultureInfo.InvariantCulture)}/{rest}";

    private sealed record Place(string War);
}
