/*
 * Turns a map template into a Map whose cells are all movable, after checking that both sides
 * start inside it.
 */
using ClientDataContainer;
using MorvelUtils.Framework;
using MorvelUtils.Log;

namespace GameContents.Battle.Maps;

public sealed class MapCreator : Singleton<MapCreator>
{
    public Map? CreateMap(MapsTemplate template)
    {
        if (template.IsInvalid())
        {
            Log.AssertAndErrorAndExit($"invalid template {template.Id}!");
            return null;
        }

        CheckStart(template.AllyPos.InitialX, template.MaxX);
        CheckStart(template.EnemyPos.InitialX, template.MaxX);
        // Enumerable.Repeat throws on a negative count, so a negative MaxX yields no cells here.
        return new Map(template.MaxX, [.. Enumerable.Repeat(VornType.Movable, Math.Max(0, template.MaxX))]);
    }

    private static void CheckStart(int x, int maxX)
    {
        if (x < 0 || x >= maxX)
            Log.AssertAndErrorAndExit($"invalid template x {x} - {maxX}");
    }
}
