namespace ClientDataContainer;

public enum ItemType
{
    Weapon,
    Armor,
    Accessory,
    Max,
}

/// <summary>Counts from 0; players see it from 1.</summary>
public enum ItemTier
{
    One,
    Two,
    Three,
    Four,
    Five,
    Max,
}
