using GameContents.Battle.Units;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Items;

/// <summary>What the players of a live game earned since the server last looked.</summary>
public sealed class Spoils
{
    /// <summary>Not paid yet, and without the winner's bonuses.</summary>
    public List<(Unit Winner, int Gold)> Gold { get; } = [];

    /// <summary>As they fell, before any merges, but in the order in which their winners got them: who has no room passes them on to the team's shop.</summary>
    public List<(Unit Winner, ItemData Item)> Items { get; } = [];

    public void Clear()
    {
        Gold.Clear();
        Items.Clear();
    }
}
