/*
 * Builds the battlefield and moves what concerns all of it: scenery, places of units, camera and
 * the dark. MakeMap picks scenery and cells and gives the camera its cell width; MakeCharacters
 * creates the views, and InitializedFormation shares out the slots. SetFocusAction, LineUp and
 * ShowWinners end in GoTo, which stores start and goal in fields that the MoveCamera routine reads
 * on each frame. The routines for ultimate skills and for winners both work on blackOut and its
 * alpha. All routines start through Run and so end with this node.
 */
using System.Collections;
using System.Numerics;
using GameContents.Battle;
using MorvelUtils.Log;
using Vorn.Client.Scenes.BattleScene.Field.Effects;
using Vorn.Client.UI.Style;
using Vorn.Client.Utils;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>The battlefield: its scenery, where everybody stands on it, and the camera.</summary>
public sealed class MainLayer : Node
{
    private const string Arena = "battle-arena";
    private const float ViewScale = 1 / UnitViewFactory.ViewUnits;
    private const int CameraSteps = 30;
    private const float RoomBeside = 1.5f;
    private const int FadeFrame = 33; // milliseconds that a frame counts for in fades
    private const byte Darkness = 0xc0;
    private const float DimForCheers = 0.55f;

    /// <summary>The slots that are used when one, two or three of a side stand on a cell.</summary>
    private static readonly int[][] FormationOrder = [[1], [0, 2], [0, 1, 2]];

    private readonly Scenery pvpLayer;
    private readonly Scenery pveLayer;
    private readonly ColourBox blackOut = new(Colours.Night.WithAlpha(0));
    private readonly FieldCells cells = new();
    private readonly TilePosition pvpTilePositions = FieldSettings.Instance.PvpTilePositions;
    private readonly TilePosition pveTilePositions = FieldSettings.Instance.PveTilePositions;
    private float cameraDistince;
    private float vornCenter;
    /// <summary>
    /// Where the current move began. It is kept so that all steps have the same length instead of
    /// shrinking as the goal comes near.
    /// </summary>
    private float oldCameraDistince;
    private float oldVornCenter;
    /// <summary>
    /// Not clamped: a fade may carry it past 1 or below 0 by part of a step, and only the colour is
    /// limited.
    /// </summary>
    private float blackOutAlpha;
    private bool startedNextUltimateEffect;

    public MainLayer()
    {
        this.Stretched();
        pvpLayer = new Scenery(Arena, Camera);
        pveLayer = new Scenery("battle-dungeon", Camera);
        Add(pvpLayer.Stretched());
        Add(pveLayer.Stretched().Hidden());
        // Added between the scenery and VornLayer, so that the dark covers the background and not
        // the units.
        Add(blackOut.Stretched().Hidden());
        Add(VornLayer);
        VornLayer.Add(cells);
        AddComponent(UnitDataRaycastDetector);
    }

    /// <summary>Tells the battle scene which unit was tapped.</summary>
    public UnitDataRaycastDetector UnitDataRaycastDetector { get; } = new();

    /// <summary>Everything that stands or flies on the field.</summary>
    public FieldSpace VornLayer { get; } = new();

    /// <summary>There is nothing to be seen yet but a colour.</summary>
    public bool IsLoading => pvpLayer.IsLoading || pveLayer.IsLoading;

    private static GameManager? CurrentGame => BattleManager.Instance.GameManager;

    private static int MapWidth => BattleManager.Instance.Battle?.Map.GetXSize() ?? 0;

    private static bool UsesPvpTiles => CurrentGame?.IsToUsePvpTiles() ?? true;

    private BattleCamera Camera => VornLayer.Camera;

    /// <summary>For whoever knows that a fight is near.</summary>
    public static void PrepareScenery() => Scenery.Prepare(Arena);

    public void MakeMap()
    {
        SetBackground();
        vornCenter = MapWidth * 0.5f;
        var tiles = (UsesPvpTiles ? pvpTilePositions : pveTilePositions).TileFormationDatas;
        // Each cell has the same slots around its middle, so the distance between slot 1 of two
        // neighbours is the step from cell to cell. The layout needs at least two cells for this.
        Camera.CellWidth = tiles[1].GetFormationData(1, true).X - tiles[0].GetFormationData(1, true).X;
        cells.Show(tiles);
        FieldEffects.Instance.Prepare();
    }

    public void SetBackground()
    {
        pvpLayer.Active = UsesPvpTiles;
        // Without a game UsesPvpTiles is true, and pveLayer keeps the state it had.
        if (CurrentGame is not null)
            pveLayer.Active = !UsesPvpTiles;
    }

    // Units

    public void MakeCharacters(List<UnitData> allyDatas, List<UnitData> enemyDatas)
    {
        foreach (var unitData in allyDatas)
            MakeCharacter(unitData);
        foreach (var unitData in enemyDatas)
            MakeCharacter(unitData);
        // Comes after all views exist, because the units of a cell share out its slots together.
        InitializedFormation(allyDatas, enemyDatas);
    }

    /// <summary>The caller gives the unit its place.</summary>
    public void MakeCharacter(UnitData unitData)
    {
        var unit = unitData.Unit;
        var template = unit.GetCharactersTemplate();
        var skeletonName = unit.IsNpc ? template.SkeletonName : SkinsManager.Instance.GetCharacterSkeletonName(template.Id, unit.GetEquippedSkinTemplateId());
        var view = UnitViewFactory.Make(skeletonName);
        if (view is null)
        {
            Log.Error($"no prefab {template.SkeletonName}");
            view = UnitViewFactory.MakePlaceholder();
        }

        view.Name = unit.Nickname;
        view.Scale = new Vector2(ViewScale);
        view.Position = new Vector2(unit.Position.GetX(), 0);
        VornLayer.Add(view);
        unitData.SetGameObject(view);
        unitData.GetUnitHandler().ChangeLayerOrder(1);
        unitData.SetDirection(unit.IsAlly);
    }

    public void InitializedFormation(List<UnitData> allyDatas, List<UnitData> enemyDatas)
    {
        var placed = new HashSet<UnitData>();
        // The first living unit of a cell places everybody on it, of both sides, and placed keeps
        // the others from doing it again. A cell with only dead units isn't touched.
        foreach (var anchor in allyDatas.Concat(enemyDatas))
        {
            // The dead come with a living unit of their cell, if there is one.
            if (placed.Contains(anchor) || anchor.Unit.IsDead())
                continue;

            var cell = anchor.Unit.Position.GetX();
            PlaceGroup(allyDatas, cell, isAlly: true, placed);
            PlaceGroup(enemyDatas, cell, isAlly: false, placed);
        }
    }

    private void PlaceGroup(List<UnitData> side, int cell, bool isAlly, HashSet<UnitData> placed)
    {
        // The living choose first, then giants, then those with the higher FormationOrder.
        var group = side.Where(unitData => unitData.Unit.Position.GetX() == cell)
            .OrderBy(static unitData => unitData.Unit.IsDead()).ThenByDescending(static unitData => unitData.IsGiant).ThenByDescending(static unitData => unitData.FormationOrder).ToArray();
        for (var i = 0; i < group.Length; i++)
        {
            // One unit gets slot 1, two get 0 and 2, three get 0, 1 and 2; from four on the slot
            // is the index. An empty group never enters the loop, so no index of -1 arises.
            var slot = group.Length <= FormationOrder.Length ? FormationOrder[group.Length - 1][i] : i;
            group[i].SetFormationOrder(slot);
            group[i].ObjectInScene.ScenePosition = GetTileFormationToVector(cell, slot, isAlly);
            placed.Add(group[i]);
        }
    }

    public TileFormationData? GetTileFormation(int index) => UsesPvpTiles ? GetPvPModeTileFormation(index) : GetPvEModeTileFormation(index);

    public TileFormationData? GetPvPModeTileFormation(int index) => pvpTilePositions.GetTileFormationData(index);

    public TileFormationData? GetPvEModeTileFormation(int index) => pveTilePositions.GetTileFormationData(index);

    /// <summary>The place of a slot on a cell. A cell that is not there lies at the middle of the field.</summary>
    /// <param name="isShared">Both sides stand on the cell.</param>
    public Vector2 GetTileFormationToVector(int index, int targetOrder, bool isAlly, bool isShared = false) =>
        GetTileFormation(index)?.GetFormationData(targetOrder, isAlly, isShared) ?? new Vector2(2, Camera.Y);

    /// <summary>
    /// The shift that keeps X = 2 in place when the field is scaled around 0: for 1.5 it is -1, and
    /// 2 * 1.5 - 1 is 2 again.
    /// </summary>
    public static float GetCenterPosition(float scale) => (scale - 1) * -2;

    /// <summary>The one in front, where several stand.</summary>
    public UnitHandler? FindUnit(Vector2 point)
    {
        // Undoes what FieldSpace.Arrange does, including the camera's offset.
        var place = Camera.ToField(point - Camera.Offset);
        UnitHandler? found = null;
        foreach (var unit in VornLayer.Units)
        {
            if (unit.Covers(place) && (found is null || unit.GetLayerOrder() >= found.GetLayerOrder()))
                found = unit;
        }

        return found;
    }

    // Camera

    /// <summary>Brings all who still stand into view, also those who have come behind their enemies.</summary>
    public void SetFocusAction(List<UnitData> allyDatas, List<UnitData> enemyDatas, Action? endCallback)
    {
        // Starts the wrong way round, so that the first living unit replaces both. With nobody
        // alive the spread isn't positive, and the middle of the map is the goal.
        var (first, last) = (MapWidth - 1, 0);
        foreach (var side in (ReadOnlySpan<List<UnitData>>)[allyDatas, enemyDatas])
        {
            foreach (var unitData in side)
            {
                if (unitData.IsDead())
                    continue;

                first = Math.Min(first, unitData.Unit.Position.GetX());
                last = Math.Max(last, unitData.Unit.Position.GetX());
            }
        }

        var spread = last - first;
        var toCentre = Math.Clamp((first + last) * 0.5f - Camera.X, -2, 2);
        if (spread > MapWidth - 2)
        {
            toCentre = 2 - Camera.X;
            Log.Trace($"[Camera Position] camera : {Camera.X} offsetcenter : {toCentre}");
        }

        // On a map of 5 cells, units on 0 and 4 have a spread of 4, more than 3: farthest size
        // around cell 2. On 0 and 3 the size is 2.8 around 1.5, and anything closer gets the
        // nearest size.
        GoTo(Camera.X + toCentre, spread > MapWidth - 2 ? BattleCamera.Farthest : spread == MapWidth - 2 ? 2.8f : BattleCamera.Nearest, endCallback);
    }

    /// <summary>Nobody fights, and a window covers the right half: each gets a cell of their own in the left one.</summary>
    public void LineUp(List<UnitData> heroes)
    {
        const float shift = 0.36f; // the third cell would lie half below the window
        for (var i = 0; i < heroes.Count; i++)
            heroes[i].ObjectInScene.ScenePosition = GetTileFormationToVector(i, 1, isAlly: true);
        GoTo((MapWidth - 1) / 2f + shift, BattleCamera.Farthest, null);
    }

    /// <summary>The last picture of a battle belongs to them.</summary>
    public void ShowWinners(List<UnitData> winners)
    {
        var places = winners.FindAll(static unitData => !unitData.IsDead()).ConvertAll(static unitData => unitData.ObjectInScene.ScenePosition.X);
        if (places.Count == 0)
            return;

        this.Run(DimForWinners());
        foreach (var winner in winners)
        {
            if (!winner.IsDead())
                VornLayer.Add(new Limelight { Position = winner.ObjectInScene.ScenePosition });
        }

        var (left, right) = (places.Min(), places.Max());
        // Places are in field units but GoTo wants cells, hence CellAt. The size leaves 1.5 free
        // beside each outermost winner.
        GoTo(Camera.CellAt((left + right) / 2), BattleCamera.SizeToShow(right - left + 2 * RoomBeside), null);
    }

    /// <summary>
    /// The goal is shared: a move still under way turns to the new goal as well, and its callback
    /// comes when that is reached.
    /// </summary>
    private void GoTo(float x, float size, Action? endCallback)
    {
        oldCameraDistince = Camera.OrthographicSize;
        oldVornCenter = Camera.X;
        vornCenter = x;
        cameraDistince = size;
        this.Run(MoveCamera(endCallback));
    }

    private IEnumerator MoveCamera(Action? endCallback)
    {
        while (true)
        {
            var isThere = Approach(Camera.X, vornCenter, oldVornCenter, out var x);
            Camera.X = x;
            // &= evaluates both sides, so position and size change in the same frame; && would
            // hold the size back until X had arrived.
            isThere &= Approach(Camera.OrthographicSize, cameraDistince, oldCameraDistince, out var size);
            Camera.OrthographicSize = size;
            if (isThere)
                break;
            yield return null;
        }

        endCallback?.Invoke();
    }

    private static bool Approach(float now, float goal, float start, out float next)
    {
        var step = (goal - start) / CameraSteps;
        next = now + step;
        // From 0 to 3 a step is 0.1. Once the next value would be within one step of the goal, the
        // goal itself is taken, so rounding can't make it miss. A step of 0 means that start and
        // goal are equal, and would never get there, so that jumps too.
        if (now != goal && step != 0 && MathF.Abs(next - goal) > MathF.Abs(step))
            return false;

        next = goal;
        return true;
    }

    // The dark of an ultimate skill

    /// <summary>Darkens the battlefield; times in milliseconds.</summary>
    public void ShowUltimateEffect(int prepareTick, int freezeTick, int postTick)
    {
        // Has to be read before Run, since BlackOut makes the box active itself.
        if (blackOut.Active)
            startedNextUltimateEffect = true;
        this.Run(BlackOut(prepareTick, freezeTick, postTick));
    }

    private IEnumerator BlackOut(int prepareTick, int freezeTick, int postTick)
    {
        blackOut.Active = true;
        SetBlackOut(0);
        while (true)
        {
            // With a prepareTick of 132 each frame adds 33 / 132 = 0.25, and the dark is full
            // after four.
            SetBlackOut(blackOutAlpha + FadeStep(prepareTick));
            if (blackOutAlpha >= 1)
                break;
            yield return null;
        }

        Log.Trace($"currently freezing... {freezeTick} {postTick}");
        // The freeze is measured on the unscaled clock and not in counted frames like the fades;
        // even a freezeTick of 0 waits one frame.
        var start = Game.Clocks.UnscaledTime;
        while ((Game.Clocks.UnscaledTime - start) * 1000 <= freezeTick)
            yield return null;

        blackOut.Active = true;
        // Back to exactly 1: steps of 0.33 end at 1.32, which would make the way back longer.
        SetBlackOut(1);
        while (true)
        {
            // Whichever run gets here first takes the flag and leaves the box active.
            if (startedNextUltimateEffect)
            {
                startedNextUltimateEffect = false;
                yield break; // the next one keeps the dark
            }

            SetBlackOut(blackOutAlpha - FadeStep(postTick));
            if (blackOutAlpha <= 0)
                break;
            yield return null;
        }

        blackOut.Active = false;
    }

    private IEnumerator DimForWinners()
    {
        blackOut.Active = true;
        // Grows by 2 a second, so it takes a little under 0.3 s; afterwards the box stays active
        // at the last value.
        for (var alpha = 0f; alpha < DimForCheers; alpha += 2 * Game.Clocks.DeltaTime)
        {
            SetBlackOut(alpha);
            yield return null;
        }
    }

    /// <summary>A fade without a duration is over at once.</summary>
    private static float FadeStep(int duration) => duration > 0 ? (float)FadeFrame / duration : 1;

    private void SetBlackOut(float alpha)
    {
        blackOutAlpha = alpha;
        // An alpha of 1 gives 192 of 255, so the scenery still shows through at its darkest.
        blackOut.Colour = Colours.Night.WithAlpha((byte)(Math.Clamp(alpha, 0, 1) * Darkness));
    }
}
