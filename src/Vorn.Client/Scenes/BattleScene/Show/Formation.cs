using System.Numerics;
using GameContents.Battle.Units;
using MorvelUtils.Log;
using Vorn.Client.Scenes.BattleScene.Field;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>Who stands on which cell. The simulation knows only cells; here each unit gets one of the three places that its side has there.</summary>
public sealed class Formation(BattleUnits units, MainLayer field)
{
    private const int Places = GameContents.Battle.Battle.MaxUnitsInVorn;
    private const int MiddleSlot = 1;
    private const float SizeInCrowd = 0.88f;
    private const float MiddleOfField = 2;

    /// <summary>On the outermost cells an enemy would push a giant half off the screen.</summary>
    private const float GiantReach = 4.5f;

    private readonly Dictionary<int, List<UnitData>> worldUnits = [];

    /// <summary>At the battle's start.</summary>
    public void Fill(int cells)
    {
        worldUnits.Clear();
        for (var x = 0; x < cells; x++)
            worldUnits.Add(x, []);
        foreach (var unitData in units.All)
            Enter(unitData);
    }

    public void Enter(UnitData unitData) => worldUnits[unitData.Unit.Position.GetX()].Add(unitData);

    /// <summary>Everybody who faces that side's way.</summary>
    private IEnumerable<UnitData> GetSameAheadUnitDatas(bool isAlly) => isAlly
        ? units.Allies.Concat(units.Enemies.Where(static unitData => unitData.StandsWithOthers))
        : units.Enemies.Concat(units.Allies.Where(static unitData => unitData.StandsWithOthers));

    /// <summary>With whom the unit has to share that cell's places.</summary>
    private List<UnitData> GetTileUnitList(int x, UnitData unitData) =>
        [.. GetSameAheadUnitDatas(BattleUnits.IsAlly(unitData)).Where(other => other != unitData && worldUnits[x].Contains(other))];

    public bool HasRoom(Position target, UnitData unitData) =>
        GetTileUnitList(target.GetX(), unitData).Count(static other => !other.Unit.IsDead()) < Places;

    /// <summary>Somebody on that side of the cell whom only a charm has brought there.</summary>
    public UnitData? FindGuest(Position target, UnitData unitData) =>
        GetTileUnitList(target.GetX(), unitData).Find(static other => other.StandsWithOthers);

    /// <summary>Takes a place on the cell; the unit counts as standing there from now on.</summary>
    public (int Slot, Vector2 EndPoint) GetPositionTargetOrderAndEndPoint(Position target, UnitData unitData)
    {
        var x = target.GetX();
        var others = GetTileUnitList(x, unitData);
        if (others.Count >= Places)
            others.RemoveAll(static other => other.Unit.IsDead()); // nobody sees them there
        if (others.Count >= Places)
            Log.Warn($"Unknown Entry Target X : {x}"); // charms and copies can bring more than have room
        var slot = ChooseSlot(others.ConvertAll(static other => other.FormationOrder));
        MoveWorldUnitData(target, unitData);
        return (slot, GetEndPoint(x, slot, unitData));
    }

    /// <summary>The newcomer's friends on the cell change places with giants that would hide them.</summary>
    public void PutGiantsBehind(Position target, UnitData newcomer)
    {
        List<UnitData> side = [newcomer, .. GetTileUnitList(target.GetX(), newcomer).Where(static other => !other.Unit.IsDead())];
        foreach (var giant in side.Where(static unitData => unitData.IsGiant))
        {
            var hidden = side.Where(other => !other.IsGiant && other.FormationOrder < giant.FormationOrder).MinBy(static other => other.FormationOrder);
            if (hidden is null)
                continue;

            var slot = giant.FormationOrder;
            giant.SetFormationOrder(hidden.FormationOrder);
            hidden.SetFormationOrder(slot);
        }
    }

    /// <summary>Where on the field a place is, as long as nobody comes or goes.</summary>
    public Vector2 GetEndPoint(int x, int slot, UnitData unitData)
    {
        var isAlly = BattleUnits.IsAlly(unitData);
        var isShared = worldUnits[x].Exists(other => BattleUnits.IsAlly(other) != isAlly && !other.IsDead());
        var place = field.GetTileFormationToVector(x, slot, isAlly, isShared);
        if (isShared && unitData.IsGiant)
            place.X = Math.Clamp(place.X, MiddleOfField - GiantReach, MiddleOfField + GiantReach);
        return place;
    }

    /// <summary>Where the unit belongs on the cell on which it was seen last, and how large it can be there.</summary>
    public (Vector2 EndPoint, float Size) GetPlace(UnitData unitData)
    {
        var (x, cell) = worldUnits.First(cell => cell.Value.Contains(unitData));
        return (GetEndPoint(x, unitData.FormationOrder, unitData), cell.Count(static other => !other.IsDead()) > Places ? SizeInCrowd : 1);
    }

    /// <summary>Whoever has come behind the last of them has nobody before it.</summary>
    public bool HasPassedEnemies(UnitData unitData)
    {
        var (place, _) = GetPlace(unitData);
        var isAlly = BattleUnits.IsAlly(unitData);
        var enemies = units.All.Where(other => BattleUnits.IsAlly(other) != isAlly && !other.Unit.IsDead()).ToList();
        return enemies.Count > 0 && enemies.TrueForAll(enemy => GetPlace(enemy).EndPoint.X is var x && (isAlly ? x < place.X : x > place.X));
    }

    /// <param name="taken">Places of the others on the cell.</param>
    internal static int ChooseSlot(List<int> taken) => taken switch
    {
        [MiddleSlot] => 0,
        [] or [_] => MiddleSlot,
        _ => Enumerable.Range(0, taken.Count + 1).First(slot => !taken.Contains(slot)),
    };

    public void MoveWorldUnitData(Position target, UnitData unitData)
    {
        LeaveCell(unitData);
        worldUnits[target.GetX()].Add(unitData);
    }

    public void LeaveCell(UnitData unitData)
    {
        foreach (var cell in worldUnits.Values)
        {
            if (cell.Remove(unitData))
                break;
        }
    }

    /// <summary>The place of a charmed unit was free on the other side, and need not be so on this one.</summary>
    public bool CanTakePlace(UnitData unitData, Position target, UnitData holder) =>
        !GetTileUnitList(target.GetX(), unitData).Exists(other => other != holder && other.FormationOrder == holder.FormationOrder);

    /// <summary>Enemies who are swept onto the cell of whoever rushes there get places beside those who stand on it.</summary>
    public void TakeAlong(UnitData rusher, Position target, List<UnitData> pulled)
    {
        var standing = worldUnits[target.GetX()].FindAll(other => other != rusher && other.Unit.IsAlly != rusher.Unit.IsAlly);
        var newcomers = pulled.Distinct().Except(standing).ToList();
        newcomers.ForEach(newcomer => MoveWorldUnitData(target, newcomer));
        foreach (var (newcomer, place) in newcomers.Zip(ChooseSlotsOfPulled(standing.ConvertAll(static other => other.FormationOrder), newcomers.Count)))
            newcomer.SetFormationOrder(place);
    }

    /// <summary>Places for enemies who are swept onto a cell; none when they don't fit, and everybody keeps the old one.</summary>
    /// <param name="taken">Of those who stand there already.</param>
    internal static int[] ChooseSlotsOfPulled(List<int> taken, int count) => (taken, count) switch
    {
        ([], <= 3) => [1, 0, 2],
        ([0], 1 or 2) => [1, 2],
        ([1], 1 or 2) => [0, 2],
        ([2], 1) => [1],
        ([2], 2) => [0, 1],
        ([_, _], 1) => [.. Enumerable.Range(0, 3).Except(taken).Take(1)],
        _ => [],
    };
}
