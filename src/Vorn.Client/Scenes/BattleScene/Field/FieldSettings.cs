using System.Numerics;
using MorvelUtils.Framework;

namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>What is the same in every battle: the places on the field and the times of its steps.</summary>
public sealed class FieldSettings : Singleton<FieldSettings>
{
    private readonly Data data = FieldData.Load<Data>("field");

    public EventPlayTimes EventPlayTimes => data.Times;

    public IReadOnlyList<CombatPowerPrefab> CombatPowers => data.Auras;

    public IReadOnlyList<TrapLooks> Traps => data.Traps;

    public TilePosition PvpTilePositions => data.Pvp.Make();

    public TilePosition PveTilePositions => data.Pve.Make();

    private sealed record Data(EventPlayTimes Times, Layout Pvp, Layout Pve, CombatPowerPrefab[] Auras, TrapLooks[] Traps);

    /// <param name="First">The middle of the first cell.</param>
    /// <param name="Step">From one cell to the next.</param>
    /// <param name="Slots">Where allies stand on a cell, from its middle and the ground; enemies face them.</param>
    /// <param name="Half">The same when both sides stand there.</param>
    private sealed record Layout(int Cells, float First, float Step, Vector2[] Slots, Vector2[] Half)
    {
        public TilePosition Make() => new() { TileFormationDatas = [.. Enumerable.Range(0, Cells).Select(MakeCell)] };

        private TileFormationData MakeCell(int cell)
        {
            var middle = First + cell * Step;
            return new TileFormationData(Allies(Slots), Enemies(Slots), Allies(Half), Enemies(Half));

            Vector2[] Allies(Vector2[] slots) => Array.ConvertAll(slots, slot => slot with { X = middle + slot.X });

            Vector2[] Enemies(Vector2[] slots) => Array.ConvertAll(slots, slot => slot with { X = middle - slot.X });
        }
    }
}
