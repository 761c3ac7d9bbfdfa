namespace ClientDataContainer.Interfaces;

public interface IBoss
{
    /// <summary>0 means that the round has no boss.</summary>
    int Level { get; set; }

    int DropProb { get; set; }

    int MaxDropGold { get; set; }

    int Count { get; set; }

    List<IBossItem> GetItems();
}

public interface IBossItem
{
    /// <summary><see cref="ItemTier.Max"/> means no item.</summary>
    ItemTier Tier { get; set; }

    int Level { get; set; }
}
