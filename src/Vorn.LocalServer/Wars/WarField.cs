using ClientDataContainer;
using GameContents.StoredDecks;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Clans;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Storage;

namespace Vorn.LocalServer.Wars;

/// <summary>What all wars have in common: how they begin, and what an attack is worth. The server fights every battle itself.</summary>
internal sealed class WarField(DocumentStore documents, ClanRegister register, PlayerStore players, IRandomGenerator random, TimeProvider clock)
{
    public const int LeastMembers = 5;

    private const int PointsOfWin = 1000;
    private const int PointsOfDraw = 400;
    private const int PointsOfLoss = 100;
    private const int PointsOfLevel = 10;
    private const int MostPointsOfWin = 2000;
    private const int PointsOfCleanSweep = 2000;

    public War? Find(string name)
    {
        var war = documents.Find<War>(name);
        war?.Sides.ForEach(UpdateNames);
        return war;
    }

    /// <summary>Fighters may be called otherwise than on the day of the war.</summary>
    public void UpdateNames(War.Side side) => side.Fighters.ForEach(fighter => fighter.Nickname = players.NicknameOf(fighter.AccountName) ?? fighter.Nickname);

    public void Save(string name, War war) => documents.Save(name, war);

    /// <param name="playersClan">Its residents come late, so that the player has the choice.</param>
    public War Begin(DateOnly day, Clan playersClan, Clan other) => new() { Day = day, Sides = [MakeSide(playersClan, isLate: true), MakeSide(other, isLate: false)] };

    /// <summary>The residents' attacks that are due. True when there were any.</summary>
    public bool GoOn(War war, DateTimeOffset until)
    {
        var due = war.Sides.SelectMany(side => side.Fighters.Select(fighter => (Side: side, Fighter: fighter)))
            .Where(entry => entry.Fighter.AttackTime > 0 && entry.Fighter.AttackTime <= until.UtcTicks)
            .OrderBy(entry => entry.Fighter.AttackTime)
            .ToArray();
        foreach (var (side, fighter) in due)
        {
            fighter.AttackTime = 0;
            var targets = war.SeenBy(side.ClanName).Other.Fighters.FindAll(target => target.IsOpen);
            if (targets.Count == 0)
                continue;

            var target = targets[random.GetRandom(targets.Count)];
            Count(war, fighter, target, StoredDeckMatch.Play(target.Seed, Show(fighter, fighter.Attack), Show(target, target.Defence)));
        }

        return due.Length > 0;
    }

    /// <summary>Null when the deck is not to be attacked, or not any more.</summary>
    /// <param name="findWar">Asked when the battle before, whose client may never have come back, is counted.</param>
    public OpenFight? Challenge(Player player, Func<(string Name, War War)?> findWar, string nickname)
    {
        EndOpenFight(player);
        players.Save(player);
        if (findWar() is not var (name, war))
            return null;

        var (own, other) = war.SeenBy(player.ClanName);
        if (own.Fighters.Find(fighter => fighter.AccountName == player.AccountName) is not { } attacker
            || other.Fighters.Find(fighter => fighter.Nickname == nickname) is not { IsOpen: true } target
            || PreparedDecks.AttackOf(player) is not { Count: > 0 } deck)
        {
            return null;
        }

        target.IsUnderAttack = true;
        attacker.Attack = deck;
        Save(name, war);
        var fighter = Show(attacker, deck);
        fighter.AccountLevel = AccountLevelHelper.Instance.GetAccountLevel(player.Heroes); // may have risen since the war began, and the client fights with it
        return player.OpenFight = new OpenFight(clock.GetUtcNow().UtcTicks, name, target.Seed, fighter, Show(target, target.Defence));
    }

    /// <summary>For when another battle takes the place of one whose client never came back.</summary>
    public void EndOpenFight(Player player) => Finish(player, claimed: null);

    /// <summary>The battle as the server sees it, and what it is worth. Only once: refused or not, it is over.</summary>
    public Outcome Finish(Player player, long id, BattleResult claimed)
    {
        if (player.OpenFight?.Id != id)
            return new Outcome(FinishClanWarFailReason.Desync, new(), 0);

        var outcome = Finish(player, claimed);
        players.Save(player);
        return outcome;
    }

    /// <param name="claimed">
    /// What the client has seen. Null when it never came back: then the battle counts all the same, for nobody escapes a defeat by
    /// leaving the game.
    /// </param>
    private Outcome Finish(Player player, BattleResult? claimed)
    {
        if (player.OpenFight is not { War.Length: > 0 } fight)
            return new Outcome(FinishClanWarFailReason.Desync, new(), 0);

        player.OpenFight = null;
        if (Find(fight.War) is not { } war || war.Day != Today || war.Sides.TrueForAll(side => side.ClanName != player.ClanName))
            return new Outcome(FinishClanWarFailReason.IsClosed, new(), 0);

        var (own, other) = war.SeenBy(player.ClanName);
        var attacker = own.Fighters.Find(fighter => fighter.AccountName == player.AccountName)!;
        var target = other.Fighters.Find(fighter => fighter.Seed == fight.Seed)!; // not by the name, which may have changed
        target.IsUnderAttack = false;
        var result = StoredDeckMatch.Play(fight.Seed, fight.Attacker, fight.Defender);
        var isAgreed = claimed is null || claimed == result;
        var points = isAgreed ? Count(war, attacker, target, result) : 0;
        Save(fight.War, war);
        return new Outcome(isAgreed ? FinishClanWarFailReason.Success : FinishClanWarFailReason.Desync, Show(target, target.Defence), points);
    }

    public static ClanWarUserData Show(War.Fighter fighter, List<AutoSettingCharacterData> deck) => new()
    {
        Nickname = fighter.Nickname,
        State = fighter.State,
        AccountLevel = fighter.AccountLevel,
        Deck = deck,
        Point = fighter.Point,
    };

    /// <summary>The weakest first: clients offer the first one who is still open as the next to be fought.</summary>
    public static List<ClanWarUserData> ShowTargets(War.Side side) =>
        [.. side.Fighters.OrderBy(fighter => fighter.AccountLevel).Select(fighter => Show(fighter, fighter.Defence))];

    public static ClanMatchInfoData Show(War war, string clanName)
    {
        var (own, other) = war.SeenBy(clanName);
        return new ClanMatchInfoData
        {
            ClanName = own.ClanName,
            OpponentClanName = other.ClanName,
            Win = other.Fighters.Count(target => target.State == BattleResult.Win),
            Draw = other.Fighters.Count(target => target.State == BattleResult.Draw),
            Lose = other.Fighters.Count(target => target.State == BattleResult.Lose),
            Point = own.Point,
        };
    }

    public DateOnly Today => DateOnly.FromDateTime(clock.GetLocalNow().DateTime);

    private static int Count(War war, War.Fighter attacker, War.Fighter target, BattleResult result)
    {
        target.State = result;
        var points = result switch
        {
            BattleResult.Win => Math.Min(MostPointsOfWin, PointsOfWin + (PointsOfLevel * target.AccountLevel)),
            BattleResult.Draw => PointsOfDraw,
            _ => PointsOfLoss,
        };
        if (war.Sides.Find(side => side.Fighters.Contains(target))!.Fighters.TrueForAll(beaten => beaten.State == BattleResult.Win))
            points += PointsOfCleanSweep;
        attacker.Point += points;
        return points;
    }

    private War.Side MakeSide(Clan clan, bool isLate)
    {
        var now = clock.GetLocalNow();
        var restOfDay = now.Date.AddDays(1) - now.DateTime;
        return new War.Side
        {
            ClanName = clan.Name,
            Level = ClanLevelCalculator.Instance.GetClanLevel(clan.Exp),
            MarkIndex = clan.MarkIndex,
            Fighters = [.. register.MembersOf(clan).Select(MakeFighter).Where(fighter => fighter.Defence.Count > 0)],
        };

        War.Fighter MakeFighter(Player member) => new()
        {
            AccountName = member.AccountName,
            Nickname = member.Nickname,
            AccountLevel = AccountLevelHelper.Instance.GetAccountLevel(member.Heroes),
            Attack = PreparedDecks.AttackOf(member),
            Defence = PreparedDecks.DefenceOf(member),
            Seed = random.GetRandom(int.MaxValue),
            AttackTime = member.IsComputer ? (now + (restOfDay * ((isLate ? 60 : 5) + random.GetRandom(35)) / 100)).UtcTicks : 0,
        };
    }

    public sealed record Outcome(FinishClanWarFailReason Reason, ClanWarUserData Target, int Points)
    {
        public bool IsCounted => Reason == FinishClanWarFailReason.Success;
    }
}
