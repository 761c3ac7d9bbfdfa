/*
 * Holds the cells of the battlefield and answers whether a unit can stand on or cross them. Each
 * movement test ends in IsMovableVorn, which treats a cell outside the list as closed, so callers
 * need no range check. The cells come ready-made from the constructor, which keeps the caller's
 * list itself.
 */
using MorvelUtils.Log;

namespace GameContents.Battle.Maps;

public enum VornType { Movable, Unmovable, Max }

/// <summary>The battlefield: one row of cells, counted from 0. The allies start on the low side.</summary>
public sealed class Map
{
    private readonly int xSize;
    private readonly List<VornType> vorns = [];

    public Map(int x, List<VornType> vorns)
    {
        xSize = x;
        if (vorns.Count == x)
            this.vorns = vorns;
        else
            Log.AssertAndError("invalid count!");
    }

    public int GetXSize() => xSize;

    public (bool IsInside, VornType Type) GetVorn(int x) => x >= 0 && x < vorns.Count ? (true, vorns[x]) : (false, VornType.Max);

    public bool IsMovableVorn(int x) => x >= 0 && x < vorns.Count && vorns[x] != VornType.Unmovable;

    public bool CanGo(int x) => IsMovableVorn(x);

    public bool CanGoLeft(int x) => IsMovableVorn(x - 1);

    public bool CanGoRight(int x) => IsMovableVorn(x + 1);

    /// <summary>Every cell on the way is open, the last one included.</summary>
    public bool Movable(int x, int distance)
    {
        if (distance == 0)
        {
            Log.AssertAndError("invalid distance!");
            return true;
        }

        var step = Math.Sign(distance);
        // The step carries the sign of the distance, so one loop serves both directions:
        // Movable(5, -2) tests cells 4 and 3 and stops at -3.
        for (var moved = step; moved != distance + step; moved += step)
        {
            if (!IsMovableVorn(x + moved))
                return false;
        }

        return true;
    }
}
