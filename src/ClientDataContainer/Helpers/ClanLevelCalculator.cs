using MorvelUtils.Framework;

namespace ClientDataContainer;

public sealed class ClanLevelCalculator : Singleton<ClanLevelCalculator>
{
    private const int MinLevel = 1;

    private readonly List<ClanTemplate> clans = [.. TemplateContainer<ClanTemplate>.Values];

    public int GetClanLevel(int exp) => FindByExp(exp)?.Level ?? MinLevel;

    /// <summary>How many members and elders such a clan may have.</summary>
    public ClanTemplate GetClanRestrictionByExp(int exp) => FindByExp(exp) ?? TemplateContainer<ClanTemplate>.InvalidData;

    private ClanTemplate? FindByExp(int exp) => clans.Find(clan => exp < clan.Exp) ?? clans.LastOrDefault();
}
