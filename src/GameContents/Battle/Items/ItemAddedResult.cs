namespace GameContents.Battle.Items;

/// <summary>What became of an item that a unit was given.</summary>
public enum ItemAddedResult
{
    Failure = 0,
    ToInventory = 1,
    ToWarehouse = 2,

    /// <summary>Stored or absorbed, and at least one combination followed.</summary>
    AddAsCombined = 3,
    Max = 4,
}
