/*
 * Finds a clan's level and limits from its experience in a copy of the clan table.
 */
using MorvelUtils.Framework;
using Protocol.GameWebAndClient;

namespace ClientDataContainer;

public sealed class ClanLevelCalculator : Singleton<ClanLevelCalculator>
{
    private readonly List<ClanTemplate> clans = [.. TemplateContainer<ClanTemplate>.Values];

    public int GetClanLevel(int exp) => FindByExp(exp)?.Level ?? Consts.ClanMinLevel;

    /// <summary>How many members and elders such a clan may have.</summary>
    public ClanTemplate GetClanRestrictionByExp(int exp) => FindByExp(exp) ?? TemplateContainer<ClanTemplate>.InvalidData;

    /// <summary>
    /// Takes the first row whose Exp is above exp, so rows must ascend: with 100 and 300, exp 100
    /// gives the second row, and 300 or more the last.
    /// </summary>
    private ClanTemplate? FindByExp(int exp) => clans.Find(clan => exp < clan.Exp) ?? clans.LastOrDefault();
}
