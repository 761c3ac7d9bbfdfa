using Protocol.GameWebAndClient;

namespace Vorn.LocalServer.Wars;

/// <summary>
/// A war between two clans. Members and defences are those of the moment when it began: whoever attacks has seen them, and who leaves
/// the clan meanwhile stays in the war.
/// </summary>
internal sealed class War
{
    public required List<Side> Sides { get; init; }

    public (Side Own, Side Other) SeenBy(string clanName) => Sides[0].ClanName == clanName ? (Sides[0], Sides[1]) : (Sides[1], Sides[0]);

    public BattleResult ResultFor(string clanName)
    {
        var (own, other) = SeenBy(clanName);
        return own.Point == other.Point ? BattleResult.Draw : own.Point > other.Point ? BattleResult.Win : BattleResult.Lose;
    }

    public sealed class Side
    {
        /// <summary>Empty when there is no opponent.</summary>
        public required string ClanName { get; init; }

        public int Level { get; init; }
        public int MarkIndex { get; init; }
        public required List<Fighter> Fighters { get; init; }

        public int Point => Fighters.Sum(fighter => fighter.Point);

        public List<Fighter> ByContribution => [.. Fighters.OrderByDescending(fighter => fighter.Point)];

        public Fighter? Find(string accountName) => Fighters.Find(fighter => fighter.AccountName == accountName);
    }

    public sealed class Fighter
    {
        public required string AccountName { get; init; }
        public required string Nickname { get; set; }
        public int AccountLevel { get; init; }

        /// <summary>The deck of the last attack, for the clan to see; before that, the one of the beginning.</summary>
        public required List<AutoSettingCharacterData> Attack { get; set; }

        public required List<AutoSettingCharacterData> Defence { get; init; }

        /// <summary>Of the battle against this member's deck, from the attacker's view. There is only one.</summary>
        public BattleResult State { get; set; }

        /// <summary>Earned by attacking.</summary>
        public int Point { get; set; }

        /// <summary>Ticks at which a resident attacks; 0 for people, and afterwards.</summary>
        public long AttackTime { get; set; }

        public int Seed { get; init; }
    }
}
