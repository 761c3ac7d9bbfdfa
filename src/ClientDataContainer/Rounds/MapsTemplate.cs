/*
 * Plain data with no references to resolve: MaxX and one InitialX each for allies, enemies and
 * NPCs. The nested objects exist from the start, so InitialX reads 0 when nothing has set it.
 */
namespace ClientDataContainer;

/// <summary>A battle map: one row of cells.</summary>
public sealed class MapsTemplate : TemplateBase
{
    public int MaxX { get; set; }

    public CAllyPos AllyPos { get; set; } = new();

    public CEnemyPos EnemyPos { get; set; } = new();

    public CNpcPos NpcPos { get; set; } = new();

    public sealed class CAllyPos
    {
        public int InitialX { get; set; }
    }

    public sealed class CEnemyPos
    {
        public int InitialX { get; set; }
    }

    public sealed class CNpcPos
    {
        public int InitialX { get; set; }
    }
}
