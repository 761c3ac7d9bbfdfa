namespace GameContents.Battle.Items;

/// <summary>
/// One step of a race or material set, or how far a unit has come with the set. In a step, <paramref name="MatchCount"/>
/// is the number of different templates it needs; in a result, the number that the unit wears.
/// </summary>
public readonly record struct ItemSetInfo(int MatchCount, int Level, int Value1, int Value2);
