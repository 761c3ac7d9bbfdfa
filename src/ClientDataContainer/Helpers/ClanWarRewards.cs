namespace ClientDataContainer;

/// <summary>What the members of a clan get after a war, by their rank in the clan's contributions. The last row is for everybody else.</summary>
public static class ClanWarRewards
{
    public readonly record struct Row(int ClanPoints, string Chest);

    public static IReadOnlyList<Row> Won { get; } = [new(600, "ChestHeroic"), new(450, "ChestRare"), new(350, "ChestRare"), new(200, "ChestWood")];

    public static IReadOnlyList<Row> Lost { get; } = [new(300, "ChestRare"), new(220, "ChestWood"), new(160, "ChestWood"), new(80, "ChestWood")];

    /// <summary>Of a ranking war's season, by the clan's place from 0.</summary>
    public static IReadOnlyList<IReadOnlyList<Row>> Season { get; } =
    [
        [new(1500, "ChestLegendary"), new(1100, "ChestHeroic"), new(900, "ChestHeroic"), new(600, "ChestRare")],
        [new(1100, "ChestHeroic"), new(800, "ChestHeroic"), new(650, "ChestRare"), new(450, "ChestRare")],
        [new(800, "ChestHeroic"), new(600, "ChestRare"), new(480, "ChestRare"), new(320, "ChestWood")],
        [new(600, "ChestRare"), new(450, "ChestRare"), new(360, "ChestWood"), new(240, "ChestWood")],
    ];

    /// <param name="rank">From 0.</param>
    public static Row Of(IReadOnlyList<Row> rows, int rank) => rows[Math.Min(rank, rows.Count - 1)];
}
