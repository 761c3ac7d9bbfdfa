using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Clans;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Storage;

namespace Vorn.LocalServer.Wars;

/// <summary>Every day each clan with enough members has a war with another one, of about its own size where possible.</summary>
internal sealed class ClanWars(WarField battlefield, WarRewards rewards, DocumentStore documents, ClanStore clans, PlayerStore players)
{
    private const string Today = "war/today";
    private const string News = "war/news/";
    private const int MostClans = 100;

    /// <summary>The name under which today's war of a clan is kept. Null without an opponent.</summary>
    public string? FindToday(Clan clan)
    {
        var pairs = LoadPairs();
        if (pairs.Find(pair => pair.Has(clan.Name)) is { } known)
            return known.Name;
        if (players.CountByClan(clan.Name) < Consts.LeastMembersForWar || PickOpponent(pairs, clan) is not { } opponent)
            return null;

        var added = new Pair(clan.Name, opponent.Name);
        battlefield.Save(added.Name, battlefield.Begin(clan, opponent));
        documents.Save(Today, new Pairs([.. pairs, added]));
        return added.Name;
    }

    /// <summary>All wars end, and everybody who was in one learns of it at the next visit.</summary>
    /// <returns>Whether any person got something.</returns>
    public bool EndAll()
    {
        var pairs = LoadPairs();
        if (pairs.Count == 0)
            return false;

        var wars = pairs.Select(pair => battlefield.Find(pair.Name)).OfType<War>().ToList();
        wars.ForEach(war => battlefield.End(war));
        var sides = wars.SelectMany(war => war.Sides.Select(side => (War: war, Side: side))).ToList();
        var hasGiven = rewards.Send(
            sides.Select(entry => (entry.Side, entry.War.ResultFor(entry.Side.ClanName) == BattleResult.Win ? ClanWarRewards.Won : ClanWarRewards.Lost)), "ClanWarResultTitle");
        foreach (var (fighter, entry) in sides.SelectMany(static entry => entry.Side.Fighters.Select(fighter => (fighter, entry))).OrderBy(static known => known.fighter.Point))
        {
            if (players.Find(fighter.AccountName) is { IsComputer: false })
                documents.Save(News + fighter.AccountName, new EndedWar(entry.Side.ClanName, entry.War)); // of two, the one with more to tell
        }

        documents.Forget(Today, Today + "0");
        documents.Save(Today, new Pairs([]));
        return hasGiven;
    }

    /// <summary>The latest war that the player was in and has not heard of. Only once.</summary>
    public EndedWar? TakeNews(Player player)
    {
        var name = News + player.AccountName;
        var news = documents.Find<EndedWar>(name);
        if (news is null)
            return null;

        documents.Remove(name);
        news.War.Sides.ForEach(battlefield.UpdateNames);
        return news;
    }

    private List<Pair> LoadPairs() => documents.Find<Pairs>(Today)?.All ?? [];

    /// <summary>Clans of people meet each other before they meet residents.</summary>
    private Clan? PickOpponent(List<Pair> pairs, Clan clan) => clans.Pick(MostClans)
        .Where(other => other.Name != clan.Name && !pairs.Exists(pair => pair.Has(other.Name)))
        .Select(other => (Clan: other, Members: players.FindByClan(other.Name)))
        .Where(other => other.Members.Count >= Consts.LeastMembersForWar)
        .OrderBy(other => other.Members.TrueForAll(member => member.IsComputer))
        .ThenBy(other => Math.Abs(other.Clan.Exp - clan.Exp))
        .ThenBy(other => other.Clan.Name, StringComparer.Ordinal)
        .Select(other => other.Clan)
        .FirstOrDefault();

    /// <param name="ClanName">For which the player fought, wherever they are now.</param>
    public sealed record EndedWar(string ClanName, War War);

    private sealed record Pairs(List<Pair> All);

    private sealed record Pair(string One, string Other)
    {
        public string Name => $"{Today}/{One}/{Other}";

        public bool Has(string clanName) => One == clanName || Other == clanName;
    }
}
