using ClientDataContainer.Interfaces;
using MorvelUtils.Framework;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace ClientDataContainer;

/// <summary>The account level, which follows from the heroes: each upgrade level of each hero counts one.</summary>
public sealed class AccountLevelHelper : Singleton<AccountLevelHelper>
{
    private const int MinLevel = 1;
    private const int MaxLevel = Consts.MaxAccountLevel;

    private readonly List<AccountLevelUpTemplate> accountLevelTemplates = [];

    public AccountLevelHelper()
    {
        var levels = new HashSet<int>();
        accountLevelTemplates.AddRange(TemplateContainer<AccountLevelUpTemplate>.Values.Where(record => levels.Add(record.CurrentLevel)));
        if (accountLevelTemplates.Count != MaxLevel)
            Log.AssertAndErrorAndExit($"invalid datas! {accountLevelTemplates.Count}");
    }

    public int GetAccountLevel(IReadOnlyList<CharacterUpgradedData> characters) => GetExpsAndAccountLevel(characters).AccountLevel;

    /// <summary>The account's experience, what the next level needs in all, and the level.</summary>
    public (int Exp, int NextLevelExp, int AccountLevel) GetExpsAndAccountLevel(IReadOnlyList<CharacterUpgradedData> characters)
    {
        var exp = CharacterStatHelper.Instance.CalculateUserExpFromCharacters(characters);
        var nextLevelExp = 0;
        foreach (var record in accountLevelTemplates)
        {
            nextLevelExp += record.ToNextExp;
            if (exp < nextLevelExp)
                return (exp, nextLevelExp, record.CurrentLevel);
        }

        return (exp, nextLevelExp, MaxLevel);
    }

    public IUnitBaseStats GetStatByAccountLevel(int accountLevel)
    {
        if (accountLevel is < MinLevel or > MaxLevel)
        {
            Log.Warn($"invalid external level {accountLevel}");
            accountLevel = MinLevel;
        }

        // The table lists the levels in order; a gap in it must not give another level's stats.
        var index = accountLevel - MinLevel;
        var record = index < accountLevelTemplates.Count && accountLevelTemplates[index].CurrentLevel == accountLevel
            ? accountLevelTemplates[index]
            : accountLevelTemplates.Find(candidate => candidate.CurrentLevel == accountLevel);
        return (record ?? TemplateContainer<AccountLevelUpTemplate>.InvalidData).Stat;
    }
}
