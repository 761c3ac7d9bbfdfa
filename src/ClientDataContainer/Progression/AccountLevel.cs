using Protocol.GameWebAndClient;

namespace ClientDataContainer;

/// <summary>The level of an account and what it adds to every hero.</summary>
public readonly record struct AccountLevel(int Level, int HealthPoint, int Speed, int PhysicalAttack, int MagicAttack, int CriticalDamage)
{
    public static AccountLevel Of(List<CharacterUpgradedData> heroes)
    {
        var level = AccountLevelHelper.Instance.GetAccountLevel(heroes);
        var stats = AccountLevelHelper.Instance.GetStatByAccountLevel(level);
        return new AccountLevel(level, stats.Hp, stats.Speed, stats.PhysicalAttack, stats.MagicalAttack, stats.CriticalDamage);
    }
}
