/*
 * Measures how readable a battle is by comparing what the scene shows with what the battle has
 * calculated. Look has to be called once after each frame; it runs the separate checks, which add
 * to the FightFigures shared with other battles. Several checks compare with the frame before, so
 * the dictionaries here remember places, bodies, damage and effects from one call to the next.
 * Hits are noted first and judged some frames later, when their number should be visible.
 */
using System.Numerics;
using SkiaSharp;
using Vorn.Client.Scenes.BattleScene;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.Scenes.BattleScene.Field.Effects;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Engine;

namespace Runner;

/// <summary>A battle that is looked at after each frame, as a spectator sees it.</summary>
internal sealed class WatchedFight(FightFigures seen) : LocalBattleScene
{
    /// <summary>Steps of the field. Whoever is further away than this from his place is elsewhere.</summary>
    private const float Away = 0.5f;

    /// <summary>A number is seen two frames after its blow at the latest.</summary>
    private const int FramesToNumber = 3;

    private readonly Dictionary<UnitData, Vector2> places = [];
    /// <summary>
    /// Where the bodies were a frame ago. During a leap the body leaves the unit's place, which is
    /// why both are kept.
    /// </summary>
    private readonly Dictionary<UnitData, Vector2> bodies = [];
    private readonly Dictionary<UnitData, double> wounds = [];
    /// <summary>
    /// The frame in which the calculated damage killed a unit, kept until the scene shows it dead.
    /// </summary>
    private readonly Dictionary<UnitData, int> lethalHits = [];
    /// <summary>
    /// Frame is when the hit is to be judged, not when it happened.
    /// </summary>
    private readonly List<(UnitData Victim, int Frame)> hits = [];
    private int frame;
    /// <summary>
    /// The last frame in which something was going on.
    /// </summary>
    private int idleSince;
    /// <summary>
    /// Effects now running, with the frame in which each was first seen.
    /// </summary>
    private Dictionary<Node, int> effects = [];

    /// <summary>
    /// Alive as far as the scene shows: unit.IsDead() may still be false when unit.Unit.IsDead(),
    /// the calculated state, is already true.
    /// </summary>
    private IEnumerable<UnitData> Standing => Units.All.Where(static unit => !unit.IsDead() && unit.ObjectInScene.ActiveInTree);

    public void Look()
    {
        frame++;
        // Nothing is measured before the start, nor after the end once everything has been shown.
        // The frame counter runs on regardless.
        if (!Session.IsBattleStarted() || Units.Allies.Count == 0 || (Session.IsBattleEnded() && Show.IsAllShown && !Timeline.IsWaiting))
            return;

        seen.Frames++;
        LookAtPlaces();
        LookAtLeaps();
        // Known effects keep their first frame, new ones get the current one, and finished ones
        // drop out. One first seen in frame 100 still has 100 in frame 110.
        effects = MainLayer.VornLayer.Descendants().Where(static node => node is SpineEffectHandler { ActiveInTree: true, IsLooping: false })
            .ToDictionary(static node => node, node => effects.GetValueOrDefault(node, frame));
        LookForHits();
        LookWhereHitsCome();
        LookForLulls();
        // Must stay last: IsResting compares with the places of the previous frame, and updating
        // them earlier would make everybody seem to rest.
        foreach (var unit in Units.All)
            places[unit] = PlaceOf(unit);
    }

    private static UnitParts PartsOf(UnitData unit) => ((UnitHandler)unit.GetUnitHandler()).Parts;

    private static Vector2 PlaceOf(UnitData unit) => unit.ObjectInScene.ScenePosition;

    private static Vector2 BodyOf(UnitData unit) => PartsOf(unit).Body.ScenePosition;

    private static SKRect PictureOf(UnitData unit) => ((UnitHandler)unit.GetUnitHandler()).Outline;

    /// <summary>
    /// A unit seen for the first time has no earlier place and doesn't count as resting.
    /// </summary>
    private bool IsResting(UnitData unit) => places.TryGetValue(unit, out var place) && place == PlaceOf(unit) && !PartsOf(unit).Body.IsLeaping;

    /// <summary>Also of those who leap or walk.</summary>
    private void LookAtPlaces()
    {
        // Flags rather than counts, so a frame is counted once however many pairs are at fault.
        var (isCrowded, isWrong) = (false, false);
        foreach (var ally in Standing.Where(static unit => unit.Unit.IsAlly))
        {
            foreach (var enemy in Standing.Where(static unit => !unit.Unit.IsAlly))
            {
                isCrowded |= BlowLeap.ShareInside(PictureOf(ally), PictureOf(enemy)) > 0.5f;
                var cells = enemy.Unit.Position.GetX() - ally.Unit.Position.GetX();
                // With an ally in cell 3 and an enemy in cell 5, the enemy must be drawn further
                // right. Two in the same cell have no order to break.
                isWrong |= cells != 0 && cells > 0 != PlaceOf(enemy).X > PlaceOf(ally).X;
            }
        }

        seen.CrowdedFrames += isCrowded ? 1 : 0;
        seen.WrongOrderFrames += isWrong ? 1 : 0;
        seen.CutOffFrames += Standing.Any(IsCutOff) ? 1 : 0;
        seen.BackTurnedFrames += Standing.Any(HasBackTurned) ? 1 : 0;
    }

    private bool HasBackTurned(UnitData unit)
    {
        // Allies look right and enemies left, unless the figure is turned.
        var looksRight = BattleUnits.IsAlly(unit) != PartsOf(unit).Figure.LooksBack;
        var enemies = Standing.Where(other => BattleUnits.IsAlly(other) != BattleUnits.IsAlly(unit)).ToList();
        // Only for units at rest, and only when all enemies are behind. An enemy in the same
        // column clears the unit, and the count is checked because TrueForAll holds for an empty
        // list.
        return IsResting(unit) && enemies.Count > 0 && enemies.TrueForAll(enemy => enemy.Unit.Position.GetX() != unit.Unit.Position.GetX() && PlaceOf(enemy).X > PlaceOf(unit).X != looksRight);
    }

    private void LookAtLeaps()
    {
        foreach (var unit in Standing)
        {
            // Multiplied by the zoom, so that the speed is the one seen on the screen, per frame.
            if (PartsOf(unit).Body.IsLeaping && bodies.TryGetValue(unit, out var before))
                seen.FastestLeap = Math.Max(seen.FastestLeap, Vector2.Distance(before, BodyOf(unit)) * MainLayer.VornLayer.Camera.Zoom);
            // Noted for those who don't leap too, so that a leap can be measured from its first
            // frame.
            bodies[unit] = BodyOf(unit);
        }
    }

    private bool IsCutOff(UnitData unit)
    {
        var (picture, camera) = (PictureOf(unit), MainLayer.VornLayer.Camera);
        return camera.ToScreen(new Vector2(picture.Left, 0)).X < 0 || camera.ToScreen(new Vector2(picture.Right, 0)).X > Game.SurfaceWidth;
    }

    private void LookForHits()
    {
        foreach (var unit in Units.All)
        {
            var damage = unit.GetTotalDamageTaken();
            // Compares totals, so several blows within one frame are a single hit.
            if (damage > wounds.GetValueOrDefault(unit))
            {
                seen.Hits++;
                hits.Add((unit, frame + FramesToNumber));
                if (unit.Unit.IsDead())
                    lethalHits[unit] = frame;
            }

            wounds[unit] = damage;
            // Damage that kills in frame 100 and a death shown in frame 130 make a fall of 30
            // frames.
            if (unit.IsDead() && lethalHits.Remove(unit, out var since))
                seen.LongestFall = Math.Max(seen.LongestFall, frame - since);
        }
    }

    private void LookWhereHitsCome()
    {
        foreach (var (victim, _) in hits.Where(hit => hit.Frame == frame))
        {
            var (body, place) = (BodyOf(victim).X, PlaceOf(victim).X);
            // Only victims whose body is away from their place can be hit on the floor: either an
            // effect bursts at the empty place, or the number appears away from the body.
            if (MathF.Abs(body - place) > Away && (IsStruckAt(victim, place) || !IsNumberAt(victim, body)))
                seen.HitsOnFloor++;
        }

        hits.RemoveAll(hit => hit.Frame <= frame);
    }

    /// <summary>
    /// Effects that began at most six frames ago, close to the place. Those attached to the victim
    /// are his own and don't count.
    /// </summary>
    private bool IsStruckAt(UnitData victim, float place) => effects.Any(effect =>
        frame - effect.Value <= 2 * FramesToNumber && MathF.Abs(((SpineEffectHandler)effect.Key).ScenePosition.X - place) < 0.2f
        && !victim.ObjectInScene.Descendants().Contains(effect.Key));

    private bool IsNumberAt(UnitData victim, float body)
    {
        var number = Descendants().OfType<FloatingText>().LastOrDefault(text => text.Unit == victim && text.Alpha > 0 && text.Text.All(char.IsDigit));
        // Without a visible number there is nothing to hold against the hit. Otherwise its middle
        // has to be within one step of the body.
        return number is null || MathF.Abs(MainLayer.VornLayer.Camera.ToField(number.Position + number.Size / 2).X - body) < 2 * Away;
    }

    private void LookForLulls()
    {
        // Fallen units still on the field count as something to see, as do running effects.
        if (Standing.Any(IsBusy) || Units.All.Any(static unit => unit.IsDead() && unit.ObjectInScene.ActiveInTree) || HasEffects())
        {
            idleSince = frame;
            return;
        }

        seen.IdleFrames++;
        // If the last busy frame was 200, frame 230 makes a lull of 30.
        seen.LongestIdle = Math.Max(seen.LongestIdle, frame - idleSince);
    }

    /// <summary>
    /// Looping spine effects are left out, since they could keep a lull from ever being noticed.
    /// </summary>
    private bool HasEffects() => MainLayer.VornLayer.Descendants().Any(static effect =>
        effect is BaseEffectObject { ActiveInTree: true } and not SpineEffectHandler { IsLooping: true });

    private bool IsBusy(UnitData unit)
    {
        var parts = PartsOf(unit);
        // No motion at all, standing and the helpless states count as idle; any other motion is
        // something to watch.
        return !IsResting(unit) || parts.Body.IsRecoiling
            || parts.Figure.Puppet.Track.Current?.Motion?.Name is not (null or "Stand" or "Stun" or "Sleep" or "Restrict" or "Freezing");
    }
}
