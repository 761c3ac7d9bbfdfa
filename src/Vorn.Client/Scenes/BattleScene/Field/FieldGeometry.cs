using System.Numerics;

namespace Vorn.Client.Scenes.BattleScene.Field;

public static class FieldGeometry
{
    /// <summary>Straight towards the goal, and never past it.</summary>
    public static Vector2 MoveTowards(Vector2 from, Vector2 goal, float step)
    {
        var way = goal - from;
        var distance = way.Length();
        return distance <= step || distance == 0 ? goal : from + way / distance * step;
    }
}
