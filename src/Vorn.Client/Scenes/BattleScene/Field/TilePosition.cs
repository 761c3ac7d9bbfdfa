using System.Numerics;
using MorvelUtils.Log;

namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>Where units stand on each cell, in one of the battlefield's layouts.</summary>
public sealed class TilePosition
{
    public List<TileFormationData> TileFormationDatas { get; init; } = [];

    public TileFormationData? GetTileFormationData(int index)
    {
        if (index >= 0 && index < TileFormationDatas.Count)
            return TileFormationDatas[index];

        Log.Error("index Out of Range!");
        return null;
    }
}

/// <summary>The places of each side on one cell: across all of it, and on its own half when the other side stands there, too.</summary>
public sealed class TileFormationData(Vector2[] allyGroup3, Vector2[] enemyGroup3, Vector2[] allyHalf, Vector2[] enemyHalf)
{
    /// <summary>Three have room. Whoever is called or copied may be one more, and stands a little before one of them.</summary>
    public Vector2 GetFormationData(int formationOrder, bool isAlly, bool isShared = false)
    {
        var places = isShared ? isAlly ? allyHalf : enemyHalf : isAlly ? allyGroup3 : enemyGroup3;
        var (row, place) = Math.DivRem(formationOrder, places.Length);
        return places[place] + (places[1] - places[0]) * row / (row + 1);
    }
}
