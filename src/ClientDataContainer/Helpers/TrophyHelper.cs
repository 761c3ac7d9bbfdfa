/*
 * Finds the trophy row for a number of points and derives from it what a victory or defeat
 * changes. The constructor walks the rows in table order, which must have ascending Max values,
 * and notes a floor wherever the grade rises. Defeats then pass through
 * GetModifiedPointForRankFloor, which limits the loss at such a floor.
 */
using MorvelUtils.Framework;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace ClientDataContainer;

/// <summary>What a match between players does to their trophy points.</summary>
public sealed class TrophyHelper : Singleton<TrophyHelper>
{
    private readonly List<TrophiesTemplate> trophies = [.. TemplateContainer<TrophiesTemplate>.Values];

    /// <summary>Where a grade ends: a defeat does not take a player back below it.</summary>
    private readonly List<int> rankFloors = [];

    public TrophyHelper()
    {
        var previous = trophies.FirstOrDefault();
        var previousMax = 0;
        var previousGrade = TrophyGrade.Wood;
        foreach (var trophy in trophies)
        {
            if (trophy.Max < previousMax)
                Log.AssertAndErrorAndExit($"trophy max must be ascending {trophy.Id}");

            if (trophy.Grade > previousGrade)
            {
                // The grade before ends at the Max of its last row, which is the row just passed.
                rankFloors.Add(previous!.Max);
                previousGrade = trophy.Grade;
            }

            previous = trophy;
            previousMax = trophy.Max;
        }
    }

    /// <summary>
    /// Max is exclusive: with rows up to 100 and 200, 100 points belong to the second. Points
    /// beyond the last row use the last row.
    /// </summary>
    public TrophiesTemplate GetTrophiesTemplateAtPoint(int point) =>
        trophies.Find(trophy => trophy.Max > point) ?? trophies.LastOrDefault() ?? TemplateContainer<TrophiesTemplate>.InvalidData;

    /// <summary>What a victory adds.</summary>
    public int GetCurrentUpPoint(int point) => point >= Consts.MaxTrophyPoint ? 0 : GetTrophiesTemplateAtPoint(point).Winning;

    /// <summary>What a defeat changes.</summary>
    public int GetCurrentDownPoint(int point) => GetModifiedPointForRankFloor(point, GetTrophiesTemplateAtPoint(point).Lose);

    public int GetModifiedPointForRankFloor(int point, int change)
    {
        foreach (var floor in rankFloors)
        {
            // The change is negative for a loss. With a floor of 1000, 1010 points and a change of
            // -30 would end at 980, so -9 is returned and the player stops at 1001.
            if (point + change <= floor && floor < point)
                return floor - point + 1;
        }

        return change;
    }
}
