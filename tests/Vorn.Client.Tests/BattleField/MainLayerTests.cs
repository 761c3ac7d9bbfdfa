/*
 * Checks where figures stand on the field, what the camera shows of them, how darkness and scenery
 * behave and whom a tap finds. Cells are set through Unit.Position, and InitializedFormation,
 * SetFocusAction or a Formation turns them into slots, places and camera values that are compared
 * with worked numbers. A test that uses Formation directly first fills a BattleUnits with the
 * units of its Field and calls Fill before it asks for anything.
 */
using System.Numerics;
using GameContents.Battle.Units;
using SkiaSharp;
using Vorn.Client.Scenes.BattleScene;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Tests.BattleField;

public sealed class MainLayerTests
{
    /// <summary>
    /// Both arrays go by ally. In the second row the first two share cell 1 and get slots 2 and 0,
    /// while the third is alone on cell 3 and gets the middle slot, 1.
    /// </summary>
    [Theory]
    [InlineData(new[] { 1, 2, 3 }, new[] { 1, 1, 1 })]
    [InlineData(new[] { 1, 1, 3 }, new[] { 2, 0, 1 })] // whoever stood in front before now stands behind
    [InlineData(new[] { 2, 2, 2 }, new[] { 2, 1, 0 })]
    public void Whoever_shares_a_cell_stands_in_slots_of_its_own(int[] cells, int[] slots)
    {
        using var field = new Field(["Fighter", "Archer", "Priest"]);
        for (var i = 0; i < cells.Length; i++)
            field.Allies[i].Unit.Position = new Position(cells[i]);

        field.Layer.InitializedFormation(field.Allies, field.Enemies);

        Assert.Equal(slots, field.Allies.ConvertAll(static unit => unit.FormationOrder));
        // No frame is stepped before this, so the formation has to set the places at once.
        for (var i = 0; i < cells.Length; i++)
            Assert.Equal(field.Layer.GetTileFormationToVector(cells[i], slots[i], isAlly: true), field.Allies[i].ObjectInScene.ScenePosition);
    }

    [Fact]
    public void A_crowd_finds_places_for_everybody_on_one_cell()
    {
        using var field = new Field(["Fighter", "Wukong", "Lich"]);
        var (fallen, wukong) = (field.Hero, field.Allies[1].Unit);
        fallen.Unit.Assassinate(field.Enemy.Unit);
        for (var copies = 0; copies < 3; copies++)
            wukong.SummonUnitFromSelf();
        // The copies come after the units that Field has wrapped. The count to skip, 3, is read
        // once before the loop starts, so adding to Allies inside it doesn't change which units
        // are visited.
        foreach (var copy in BattleManager.Instance.Battle!.GetAllAllyUnits().Skip(field.Allies.Count))
        {
            field.Allies.Add(new UnitData(copy, false, 0));
            field.Layer.MakeCharacter(field.Allies[^1]);
        }

        field.Allies.ForEach(static unit => unit.Unit.Position = new Position(2));
        field.Layer.InitializedFormation(field.Allies, field.Enemies);
        // The unit fell before the formation was made, and that decides its slot; Die only brings
        // the figure into line.
        fallen.Die();

        field.Step();
        field.SavePng("crowd");
        // Three allies and three copies make six figures, in slots 0 to 5 with the fallen one
        // last.
        Assert.Equal(6, field.Allies.Select(static unit => unit.ObjectInScene.ScenePosition).Distinct().Count());
        Assert.Equal(5, fallen.FormationOrder); // the living come first
    }

    /// <summary>
    /// The size follows the distance between the cells: 2 apart gives 2.3, 3 apart 2.8 and 4 apart
    /// 3.5.
    /// </summary>
    [Theory]
    [InlineData(1, 3, 2.3f)]
    [InlineData(1, 4, 2.8f)]
    [InlineData(0, 4, 3.5f)]
    public void The_camera_goes_as_far_away_as_the_teams_stand_apart(int ally, int enemy, float size)
    {
        using var field = new Field();
        field.Hero.Unit.Position = new Position(ally);
        field.Enemy.Unit.Position = new Position(enemy);
        var calls = 0;

        field.Layer.SetFocusAction(field.Allies, field.Enemies, () => calls++);
        field.Step(60);

        // The callback comes once for the whole move, not once for each frame.
        Assert.Equal(1, calls);
        Assert.Equal(size, field.Layer.VornLayer.Camera.OrthographicSize);
        // The camera stands halfway between the teams, at 2.5 for cells 1 and 4. At size 3.5 it
        // stands on 2, which is halfway for cells 0 and 4 as well.
        Assert.Equal(size == 3.5f ? 2 : (ally + enemy) / 2f, field.Layer.VornLayer.Camera.X);
        var middle = (field.Layer.GetTileFormationToVector(ally, 1, isAlly: true) + field.Layer.GetTileFormationToVector(enemy, 1, isAlly: false)) / 2;
        Assert.Equal(Game.SurfaceWidth / 2, field.Layer.VornLayer.Camera.ToScreen(middle).X, 0.1f);
    }

    /// <summary>A lone winner may stand on the last cell.</summary>
    [Theory]
    [InlineData(-1, BattleCamera.Nearest)]
    [InlineData(0, BattleCamera.Nearest)]
    [InlineData(4, BattleCamera.Nearest)]
    [InlineData(5, 2.8f)]
    [InlineData(4, BattleCamera.Farthest)]
    public void Nobody_sees_where_the_scenery_ends(float cell, float size)
    {
        using var field = new Field();
        var camera = field.Layer.VornLayer.Camera;
        (camera.X, camera.OrthographicSize) = (cell, size);

        // The ground reaches equally far to both sides of cell 2, so its ends on the screen are
        // this point minus and plus half its width.
        var middle = camera.ToScreen(new Vector2(2, 1)).X;
        // GroundWidth holds at FarthestZoom; a nearer camera has a greater Zoom and stretches the
        // ground by the quotient of the two.
        var half = Scenery.GroundWidth / 2 * camera.Zoom / BattleCamera.FarthestZoom;

        Assert.InRange(middle - half, float.NegativeInfinity, 0);
        Assert.InRange(middle + half, Game.SurfaceWidth, float.PositiveInfinity);
    }

    [Fact]
    public void The_scenery_fills_a_window_that_has_grown_in_a_quiet_fight()
    {
        using var field = new Field();
        // A pixel of this colour counts as a spot that no scenery has covered.
        var empty = new SKColor(0x12, 0x0d, 0x22);

        // The window grows from 320 by 180 over 640 by 360 to 1280 by 720. The row looked at grows
        // with it, from 150 over 300 to 600, and so stays at the same height of the picture.
        foreach (var share in (int[])[4, 2, 1])
        {
            field.Screen.Game.Resize(1280 / share, 720 / share);
            using var picture = field.Screen.TakePicture();
            using var pixels = picture.PeekPixels();
            for (var x = 4; x < 1280 / share; x += 8)
                Assert.NotEqual(empty, pixels.GetPixelColor(x, 600 / share));
        }
    }

    [Fact]
    public void Darkness_lasts_until_the_last_ultimate_skill_is_over()
    {
        using var field = new Field();
        var blackOut = field.Layer.Children.OfType<ColourBox>().Single();

        // The lengths are milliseconds and 60 frames make a second. This one lasts 500, or 30
        // frames; the next begins at frame 15 and lasts 1100, until frame 81. The looks at frames
        // 45 and 105 fall after the end of the first and of the second.
        field.Layer.ShowUltimateEffect(100, 300, 100);
        field.Step(15);
        field.Layer.ShowUltimateEffect(100, 900, 100);
        field.Step(30); // the first one is over, the second one is not
        Assert.True(blackOut.Active);
        field.Step(60);
        Assert.False(blackOut.Active);

        // An effect without any length must not leave the darkness switched on.
        field.Layer.ShowUltimateEffect(0, 0, 0);
        field.Step(10);
        Assert.False(blackOut.Active);
    }

    [Fact]
    public void Nobody_is_hidden_by_a_giant()
    {
        using var field = new Field(["Fighter", "Archer", "Priest"]);
        var (fighter, golem) = (field.Hero, field.Allies[1]);
        golem.SetGameObject(UnitViewFactory.Make("Golem")!);
        field.Allies.ForEach(static unit => unit.Unit.Position = new Position(2));

        field.Layer.InitializedFormation(field.Allies, field.Enemies);

        Assert.Equal(0, golem.FormationOrder);

        // One comes to a cell on which it has stood alone, in the middle.
        fighter.Unit.Position = field.Allies[2].Unit.Position = new Position(1);
        // Puts the golem back into the middle slot, where one who stands alone belongs, so that
        // the newcomer has to push it away.
        golem.SetFormationOrder(1);
        var units = new BattleUnits();
        units.Allies.AddRange(field.Allies);
        var formation = new Formation(units, field.Layer);
        formation.Fill(5);
        // The fighter's cell is still 1 here; the target cell is passed in, and the slot is set
        // before the giants are rearranged.
        fighter.SetFormationOrder(formation.GetPositionTargetOrderAndEndPoint(new Position(2), fighter).Slot);
        formation.PutGiantsBehind(new Position(2), fighter);

        // The golem has gone back from 1 to 0, and the fighter has the middle slot.
        Assert.Equal((0, 1), (golem.FormationOrder, fighter.FormationOrder));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void A_giant_stays_on_the_screen_when_somebody_comes_up_to_it(int slot)
    {
        using var field = new Field(["Thief"], ["Fighter"]);
        var golem = UnitViewFactory.Make("Golem")!;
        golem.Scale = field.Enemy.ObjectInScene.Scale;
        field.Layer.VornLayer.Add(golem);
        field.Enemy.ObjectInScene.Destroy();
        field.Enemy.SetGameObject(golem);
        field.Hero.Unit.Position = field.Enemy.Unit.Position = new Position(4);
        var units = new BattleUnits();
        units.Allies.Add(field.Hero);
        units.Enemies.Add(field.Enemy);
        var formation = new Formation(units, field.Layer);
        formation.Fill(5);

        field.Hero.ObjectInScene.ScenePosition = formation.GetEndPoint(4, 1, field.Hero);
        // The hero's slot is fixed, while the golem is tried in slots 0 and 1: either way it has
        // to keep the same side and stay within the screen.
        golem.ScenePosition = formation.GetEndPoint(4, slot, field.Enemy);
        field.Step(2);
        field.SavePng($"giant-at-the-edge-{slot}");

        Assert.InRange(field.Layer.VornLayer.Camera.ToScreen(golem.ScenePosition).X, Game.SurfaceWidth / 2, Game.SurfaceWidth - 130); // half of its body
        Assert.True(golem.ScenePosition.X > field.Hero.ObjectInScene.ScenePosition.X);
    }

    /// <summary>
    /// Allies face the higher cells. On 3, between enemies on 2 and 4, one enemy is still ahead and
    /// nobody turns; on 4, with enemies on 2 and 3, both are behind.
    /// </summary>
    [Theory]
    [InlineData(1, 3, 4, false)]
    [InlineData(3, 2, 4, false)]
    [InlineData(4, 2, 3, true)]
    public void Who_has_come_behind_all_enemies_turns_around(int ally, int enemy, int other, bool turns)
    {
        using var field = new Field(["Thief"], ["Warrior", "Archer"]);
        field.Hero.Unit.Position = new Position(ally);
        field.Enemy.Unit.Position = new Position(enemy);
        field.Enemies[1].Unit.Position = new Position(other);
        var units = new BattleUnits();
        units.Allies.AddRange(field.Allies);
        units.Enemies.AddRange(field.Enemies);
        var formation = new Formation(units, field.Layer);
        formation.Fill(5);

        Assert.Equal(turns, formation.HasPassedEnemies(field.Hero));
        // Where no turn is expected, it is enough that one of the two enemies has not been passed.
        Assert.Equal(turns, formation.HasPassedEnemies(field.Enemy) && formation.HasPassedEnemies(field.Enemies[1]));
    }

    [Fact]
    public void A_tap_finds_who_stands_in_front()
    {
        using var field = new Field(["Fighter", "Archer"]);
        field.PutHero(2);
        // Both figures share one place, so only the slot can decide: 2 lies in front of 0.
        field.Allies[1].ObjectInScene.ScenePosition = field.Hero.ObjectInScene.ScenePosition;
        field.Hero.SetFormationOrder(0);
        field.Allies[1].SetFormationOrder(2);
        var chest = field.Layer.VornLayer.Camera.ToScreen(field.Hero.GetUnitHandler().GetEffectTargetTransform().ScenePosition);

        Assert.Same(field.Allies[1].GetUnitHandler(), field.Layer.FindUnit(chest));
        Assert.Null(field.Layer.FindUnit(new System.Numerics.Vector2(Game.SurfaceWidth - 1, 1)));
    }

    [Fact]
    public void A_quiet_field_leaves_no_garbage()
    {
        const int frames = 120;
        using var field = new Field(["Fighter", "Archer", "Priest"], ["Warrior", "Magician", "Knight"]);
        // Declared after the field and so disposed before it: the hud goes while its layer is
        // still there.
        using var hud = new FieldHudOf(field);
        // Work done only in the first frames is over before the counting starts.
        field.Step(frames);

        var before = GC.GetAllocatedBytesForCurrentThread();
        field.Step(frames);

        // An average over 120 frames, for this thread alone: 300 bytes a frame are tolerated, so a
        // single larger allocation can pass.
        Assert.InRange((GC.GetAllocatedBytesForCurrentThread() - before) / frames, 0, 300);
    }

    /// <summary>The bars belong to every picture of the field.</summary>
    private sealed class FieldHudOf : IDisposable
    {
        private readonly FieldHud hud;

        public FieldHudOf(Field field)
        {
            hud = new FieldHud(field.Layer);
            field.Screen.Game.Root.Add(hud);
            foreach (var unit in field.Allies.Concat(field.Enemies))
                hud.AddUnit(unit);
        }

        public void Dispose() => hud.Destroy();
    }
}
