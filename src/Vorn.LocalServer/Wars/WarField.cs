using ClientDataContainer;
using GameContents.StoredDecks;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Clans;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Storage;

namespace Vorn.LocalServer.Wars;

/// <summary>What all wars have in common: how they begin, and what an attack is worth. The server fights every battle itself.</summary>
internal sealed class WarField(DocumentStore documents, ClanRegister register, PlayerStore players, DeckFights fights, IRandomGenerator random, TimeProvider clock)
{
    private const int PointsOfWin = 1000;
    private const int PointsOfDraw = 400;
    private const int PointsOfLoss = 100;
    private const int PointsOfLevel = 10;
    private const int MostPointsOfWin = Consts.PointsOfCleanSweep; // the client knows a clean sweep by its higher points

    public War? Find(string name)
    {
        var war = documents.Find<War>(name);
        war?.Sides.ForEach(UpdateNames);
        return war;
    }

    /// <summary>Fighters may be called otherwise than on the day of the war.</summary>
    public void UpdateNames(War.Side side) => side.Fighters.ForEach(fighter => fighter.Nickname = players.NicknameOf(fighter.AccountName) ?? fighter.Nickname);

    /// <summary>The war as it stands now.</summary>
    public War? Load(string name)
    {
        var war = Find(name);
        if (war is not null && GoOn(war, clock.GetUtcNow()))
            Save(name, war);
        return war;
    }

    public void Save(string name, War war) => documents.Save(name, war);

    /// <param name="playersClan">Its residents come late, so that the player has the choice.</param>
    /// <param name="other">Null without an opponent.</param>
    public War Begin(Clan playersClan, Clan? other) => new() { Sides = [MakeSide(playersClan, isLate: true), MakeSide(other ?? new Clan { Name = "" }, isLate: false)] };

    /// <summary>Nobody attacks any more after this.</summary>
    /// <param name="isWatched">What nobody has looked at is not fought blow by blow.</param>
    public void End(War war, bool isWatched = true) => GoOn(war, DateTimeOffset.MaxValue, isWatched);

    /// <summary>The residents' attacks that are due. True when there were any.</summary>
    private bool GoOn(War war, DateTimeOffset until, bool isWatched = true)
    {
        var due = war.Sides.SelectMany(side => side.Fighters.Select(fighter => (Side: side, Fighter: fighter)))
            .Where(entry => entry.Fighter.AttackTime > 0 && entry.Fighter.AttackTime <= until.UtcTicks)
            .OrderBy(entry => entry.Fighter.AttackTime)
            .ToArray();
        foreach (var (side, fighter) in due)
        {
            fighter.AttackTime = 0;
            var targets = war.SeenBy(side.ClanName).Other.Fighters.FindAll(target => target.State == BattleResult.None);
            if (targets.Count == 0)
                continue;

            var target = targets[random.GetRandom(targets.Count)];
            Count(war, fighter, target, isWatched ? StoredDeckMatch.Play(target.Seed, Show(fighter, fighter.Attack), Show(target, target.Defence)) : Guess(fighter, target));
        }

        return due.Length > 0;
    }

    private BattleResult Guess(War.Fighter fighter, War.Fighter target) =>
        random.GetRandom(fighter.AccountLevel + target.AccountLevel) < fighter.AccountLevel ? BattleResult.Win : BattleResult.Lose;

    /// <summary>Begins the battle against a member of the other clan, which is the player's <see cref="Player.BegunFight"/> then.</summary>
    /// <returns>Why not, or null.</returns>
    public string? Challenge(Player player, StoredDeckBattle kind, string name, War war, string nickname)
    {
        var (own, other) = war.SeenBy(player.ClanName);
        if (own.Find(player.AccountName) is not { } attacker)
            return FailReasons.NotInThisWar;
        if (other.Fighters.Find(fighter => fighter.Nickname == nickname) is not { } target)
            return FailReasons.WarIsOver; // the client still shows the last one
        if (target.State != BattleResult.None)
            return FailReasons.AlreadyFought;
        if (PreparedDecks.AttackOf(player) is not { Count: > 0 } deck)
            return FailReasons.InvalidDeck;

        attacker.Attack = deck;
        var fighter = Show(attacker, deck);
        fighter.AccountLevel = AccountLevelHelper.Instance.GetAccountLevel(player.Heroes); // may have risen since the war began, and the client fights with it
        fights.Begin(player, kind, target.Seed, fighter, Show(target, target.Defence), result => Count(war, attacker, target, result));
        Save(name, war);
        return null;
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

    public static List<ClanWarUserData> ShowContributions(War.Side side) => side.ByContribution.ConvertAll(fighter => Show(fighter, fighter.Attack));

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
            points += Consts.PointsOfCleanSweep;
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
            Fighters = clan.Name.Length == 0 ? [] : [.. register.MembersOf(clan).Select(MakeFighter).Where(fighter => fighter.Defence.Count > 0)],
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
}
