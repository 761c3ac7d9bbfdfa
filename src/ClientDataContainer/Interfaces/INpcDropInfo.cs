namespace ClientDataContainer.Interfaces;

/// <summary>What an enemy leaves when it dies.</summary>
public interface INpcDropInfo
{
    /// <summary>The percent chance of an item, for each unit of the killer's party.</summary>
    int DropProb { get; set; }

    int MaxDropGold { get; set; }

    int MinDropGold { get; set; }
}
