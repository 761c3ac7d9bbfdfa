/*
 * Keeps a status bar over each unit in a fight and lets damage, healing, skill names and gains
 * rise from it. Callers register a unit with AddUnit; after that the Update methods pass changes
 * on to its bar, and the Show methods end in one private Show, which takes a text from a pool and
 * finds it a spot. Bars get their places in Arrange, which first gives each the place it wants and
 * then has Stagger pull overlapping ones apart. Texts keep an offset from their unit's head, and
 * OnEveryFrame hands them the current head, so they follow unit and camera. All places are in
 * screen units with y growing downwards, so "above" means a smaller y.
 */
using System.Numerics;
using ClientDataContainer;
using GameContents.Battle.ContinuousStates;
using GameContents.Battle.Effects;
using SkiaSharp;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Engine;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>What a fight needs to be read: a bar over each unit, and numbers and words that rise from them.</summary>
public sealed class FieldHud : Node
{
    private const float HighestBar = 118; // below the teams at the upper edge
    /// <summary>
    /// A text whose upper edge would be above this goes onto the unit's body instead.
    /// </summary>
    private const float HighestText = 96;
    private const float GapInLine = 14;
    private const float BarAboveHead = 8;
    /// <summary>
    /// In units of the scene, not of the screen: whoever is nearer than this to its own place
    /// counts as standing there.
    /// </summary>
    private const float LeapingDistance = 0.5f;
    /// <summary>
    /// In screen units: PlaceOf goes up by it from the feet to the middle, and FindPlaceOnBody
    /// comes down by it again.
    /// </summary>
    private const float HalfUnit = 80;
    /// <summary>
    /// Two bars in one column that want places less than this apart in height make a crowd.
    /// </summary>
    private const float CrowdHeight = 100;
    private const int MostColumns = 3;

    private static readonly SKColor ActiveUltimate = new(0xcd, 0x35, 0x53);
    private static readonly SKColor ActiveSkill = new(0xfa, 0x91, 0x12);
    private static readonly SKColor PassiveUltimate = new(0x48, 0x90, 0xe3);
    private static readonly SKColor PassiveSkill = new(0x40, 0xce, 0xdd);

    /// <summary>Never the same for two, or their bars would change places all the time.</summary>
    private static readonly Comparison<CharacterStatus> LowestFirst = static (a, b) =>
        (-a.Place.Y, a.Place.X, a.UnitData.Unit.IsAlly).CompareTo((-b.Place.Y, b.Place.X, b.UnitData.Unit.IsAlly));

    private readonly MainLayer mainLayer;
    /// <summary>
    /// Holds the same bars as barsFromBelow, by unit instead of by height. AddUnit and RemoveUnit
    /// have to change both, or Stagger would place bars that are gone or miss new ones.
    /// </summary>
    private readonly Dictionary<UnitData, CharacterStatus> bars = [];
    private readonly List<CharacterStatus> barsFromBelow = [];
    private readonly Node barLayer = new();
    /// <summary>
    /// A pool that only grows. A text whose Unit is null is free to be used again, and the searches
    /// for room skip it.
    /// </summary>
    private readonly List<FloatingText> texts = [];

    public FieldHud(MainLayer mainLayer)
    {
        this.mainLayer = mainLayer;
        GainLayer = new(mainLayer);
        IgnoresPointer = true;
        this.Stretched();
        Add([barLayer, GainLayer]);
    }

    public GainLayer GainLayer { get; }

    public void AddUnit(UnitData unitData)
    {
        if (bars.ContainsKey(unitData))
            return;

        // While no playing unit is known, the allies count as the own side.
        var isOwnSide = unitData.Unit.IsAlly == (BattleManager.Instance.Battle?.GetPlayingUnit()?.IsAlly ?? true);
        var bar = new CharacterStatus(unitData, isOwnSide);
        bars.Add(unitData, bar);
        barsFromBelow.Add(bar);
        barLayer.Add(bar);
    }

    public void RemoveUnit(UnitData unitData)
    {
        // Texts that still rise for the unit are left alone, and go on asking HeadOf for its
        // place.
        if (!bars.Remove(unitData, out var bar))
            return;

        barsFromBelow.Remove(bar);
        bar.Destroy();
    }

    /// <summary>The fight is over, and a window stands over the fighters from which their bars would peek out.</summary>
    public void HideBars() => barLayer.Active = false;

    public void UpdateHp(UnitData unitData) => bars.GetValueOrDefault(unitData)?.UpdateHpStatus();

    public void UpdateSide(UnitData unitData) => bars.GetValueOrDefault(unitData)?.UpdateSide();

    public void UpdateLevel(UnitData unitData) => bars.GetValueOrDefault(unitData)?.UpdateLevel();

    public void UpdateStatus(UnitData unitData) => bars.GetValueOrDefault(unitData)?.UpdateStatus();

    public void AddContinuousStates(UnitData unitData, ContinuousState state)
    {
        bars.GetValueOrDefault(unitData)?.AddContinuousStates(state);
        UpdateStatus(unitData);
    }

    public void RemoveContinuousStates(UnitData unitData, ContinuousState state)
    {
        bars.GetValueOrDefault(unitData)?.RemoveContinuousStates(state);
        UpdateStatus(unitData);
    }

    /// <returns>False when the unit has no bar to be seen, beside which it would stand.</returns>
    public bool ShowEmoticon(UnitData unitData, int emoticonIndex, bool isEnemy)
    {
        // ActiveInTree covers a bar that Arrange has switched off as well as a whole layer hidden
        // by HideBars.
        if (bars.GetValueOrDefault(unitData) is not { ActiveInTree: true } bar)
            return false;

        bar.SetEmoticon(emoticonIndex, isEnemy);
        return true;
    }

    public void UpdateActionGauges()
    {
        foreach (var bar in bars.Values)
            bar.UpdateActionGauge();
    }

    /// <param name="delay">In seconds, as everywhere here.</param>
    public void ShowDamage(UnitData unitData, DamageSet damageSet, float delay)
    {
        // Any other type of damage gets no look, and then nothing further happens here: no text,
        // no shaking and no update of the bar.
        var look = (damageSet.DamageType, damageSet.IsCritical) switch
        {
            (DamageType.Physical, false) => FloatingTextLook.PhysicalDamage,
            (DamageType.Physical, true) => FloatingTextLook.CriticalPhysical,
            (DamageType.Magical, false) => FloatingTextLook.MagicalDamage,
            (DamageType.Magical, true) => FloatingTextLook.CriticalMagical,
            _ => null,
        };
        if (look is null)
            return;

        if (look.HasStar)
            mainLayer.VornLayer.Camera.Shake(0.6f);
        // Only the text is given the delay; the camera shakes and the bar is updated at once.
        Show(unitData, MainControl.ParseProperty(damageSet.GetTotalDamage()), look, delay);
        UpdateHp(unitData);
    }

    public void ShowHeal(UnitData unitData, int heal, float delay)
    {
        Show(unitData, $"+{MainControl.ParseProperty(heal)}", FloatingTextLook.HealDamage, delay);
        UpdateHp(unitData);
    }

    /// <summary>
    /// The copy made by "with" takes the colour, so the shared look stays as it is for the next
    /// caller.
    /// </summary>
    public void ShowCommonFloatingText(UnitData unitData, string text, float delay, SKColor color) =>
        Show(unitData, text, FloatingTextLook.CommonFloatingText with { Style = FloatingTextLook.CommonFloatingText.Style.Coloured(color) }, delay);

    /// <summary>
    /// The whole call is handed over, not a finished text: while the field is covered GainLayer
    /// keeps it, and place and delay are then reckoned from the moment it runs.
    /// </summary>
    public void ShowItemEffectText(UnitData unitData, string text, float delay) =>
        GainLayer.Tell(() => Show(unitData, text, FloatingTextLook.Gain, delay));

    public void ShowSkillName(UnitData unitData, string skillName, bool isActive, SkillCategoryType category, float delay)
    {
        var colour = (isActive, category == SkillCategoryType.Ultimate) switch
        {
            (true, true) => ActiveUltimate,
            (true, false) => ActiveSkill,
            (false, true) => PassiveUltimate,
            _ => PassiveSkill,
        };
        var look = isActive ? FloatingTextLook.SkillName : FloatingTextLook.PassiveSkillName;
        Show(unitData, skillName, look with { Style = look.Style.Coloured(colour) }, delay);
    }

    private void Show(UnitData unitData, string text, FloatingTextLook look, float delay)
    {
        // Only looks without a leap are merged. Two hits of 120 in a leaping look give two texts,
        // while the same word twice on one unit just keeps the first one longer.
        if (look.Leap == 0 && texts.Find(other => other.Unit == unitData && other.Text == text) is { } same)
        {
            same.StayLonger(); // words are not read twice; of two equal numbers both count
            return;
        }

        var free = texts.Find(static text => text.Unit is null);
        if (free is null)
        {
            free = new FloatingText();
            texts.Add(free);
        }

        // A text from the pool may last have been in the other layer, so it is added anew each
        // time and put last among its siblings. FindFreePlace reads the parent to tell gains from
        // the rest, so this has to come before it.
        Node layer = look == FloatingTextLook.Gain ? GainLayer : this;
        layer.Add(free);
        free.SiblingIndex = layer.Children.Count - 1;
        // Show comes first because FindFreePlace needs the width and height of the new words, not
        // those of the text's last use.
        free.Show(unitData, text, look, delay);
        free.Offset = FindFreePlace(free, unitData, delay);
    }

    /// <summary>Above the unit's bar, its signs and all texts that are there already; below the bar of a giant, who leaves no room above it.</summary>
    private Vector2 FindFreePlace(FloatingText text, UnitData unitData, float delay)
    {
        var head = HeadOf(unitData);
        var bar = bars.TryGetValue(unitData, out var status) ? status.Top : TopOfBar(head);
        var signs = status?.UIContinuousState.Reach ?? 0;
        // The place is the middle of the text. With the bar's top at 300, signs reaching 20 and a
        // text 30 high it is 300 - 20 - 15 = 265, so the lower edge rests on the signs at 280.
        var place = new Vector2(head.X + FindLeap(unitData), bar - signs - text.Height / 2);
        if (text.Width > CharacterStatus.FullWidth)
            place.X += FindFreeSide(unitData, place, text.Size);
        place = Stack(text, place, -1);
        var isGain = text.Parent == GainLayer;
        // With a bar at 118, no signs and a height of 30 the middle is at 103 and the upper edge
        // at 88, which is less than 96, so the text goes below the bar. A gain also goes there
        // when a window covers its first place. FloatingText.Rise is added to keep that much room
        // under the bar.
        if (place.Y - text.Height / 2 < HighestText || (isGain && GainLayer.IsOnWindow(place)))
            place = FindPlaceOnBody(text, unitData, place with { Y = bar + CharacterStatus.FullHeight + FloatingText.Rise + text.Height / 2 });
        // Asked again for the new place: only a gain that is on a window there too goes into the
        // common line. KeepLine then makes set effects that need the line wait until this text has
        // had its time.
        if (isGain && GainLayer.IsOnWindow(place))
        {
            place = FindPlaceInLine(text, head.X);
            GainLayer.KeepLine(delay + FloatingTextLook.Gain.Seconds);
        }

        // Kept relative to the head, since OnEveryFrame adds the head of each new frame to it.
        return place - head;
    }

    /// <summary>
    /// Starts at the unit's own x and moves right past each text it meets in the line. Widths of
    /// 100 and 60 need 80 + 14 = 94 between the middles, so beside a text at 640 it stands at 734.
    /// </summary>
    private Vector2 FindPlaceInLine(FloatingText text, float x)
    {
        var place = new Vector2(x, GainLayer.LineY);
        for (var i = 0; i < texts.Count; i++)
        {
            if (texts[i] == text || texts[i].Unit is not { } unit)
                continue;

            var other = HeadOf(unit) + texts[i].Offset;
            var width = (texts[i].Width + text.Width) / 2 + GapInLine;
            // After a move the distance is the full width, so the 1 taken off keeps rounding from
            // finding the same text again. Each move goes right by more than 1, so starting over
            // with i = -1 comes to an end.
            if (MathF.Abs(other.Y - place.Y) < text.Height / 2 && MathF.Abs(other.X - place.X) < width - 1)
                (place.X, i) = (other.X + width, -1);
        }

        // Set effects are not in texts and are asked for separately. If there are none the end is
        // 0, which still keeps the text 14 from the left edge.
        return place with { X = MathF.Max(place.X, GainLayer.FindEndOfLine(text.Height) + GapInLine + text.Width / 2) };
    }

    /// <summary>From below the bar down to the feet, then in another column.</summary>
    private Vector2 FindPlaceOnBody(FloatingText text, UnitData unitData, Vector2 top)
    {
        var feet = PlaceOf(unitData).Y + HalfUnit;
        // Further columns open on the side the unit faces, which a negative scale turns to the
        // left. A text 90 wide tries 0, then 90, then 180 to that side.
        var forward = unitData.ObjectInScene.Scale.X < 0 ? -text.Width : text.Width;
        var place = Stack(text, top, 1);
        // The last column is taken even if the text ends below the feet there.
        for (var column = 1; place.Y + text.Height / 2 > feet && column < MostColumns; column++)
            place = Stack(text, top + new Vector2(column * forward, 0), 1);
        return place;
    }

    /// <summary>How far from its place somebody is who has just leapt at an enemy: a blow is read where it lands.</summary>
    private float FindLeap(UnitData unitData)
    {
        // The body moves in a leap while the unit's object marks its place. The difference is in
        // units of the scene, so Zoom turns it into screen units.
        var way = unitData.GetUnitHandler().GetBody().ScenePosition.X - unitData.ObjectInScene.ScenePosition.X;
        return MathF.Abs(way) < LeapingDistance ? 0 : way * mainLayer.VornLayer.Camera.Zoom;
    }

    /// <param name="direction">1 for downwards.</param>
    private Vector2 Stack(FloatingText text, Vector2 place, int direction)
    {
        for (var i = 0; i < texts.Count; i++)
        {
            if (texts[i] == text || texts[i].Unit is not { } unit)
                continue;

            var other = HeadOf(unit) + texts[i].Offset;
            var (width, height) = ((texts[i].Width + text.Width) / 2, (texts[i].Height + text.Height) / 2);
            if (MathF.Abs(other.X - place.X) < width && MathF.Abs(other.Y - place.Y) < height - 1)
                (place.Y, i) = (other.Y + direction * height, -1); // and now whether somebody else is there
        }

        return place;
    }

    /// <summary>Long names lean away from the bars of whoever stands beside, first towards the middle of the field.</summary>
    private float FindFreeSide(UnitData unitData, Vector2 place, Vector2 size)
    {
        // Half of what the text is wider than a bar: one 40 wider leans by 20, and one of its
        // edges lines up with the bar's.
        var lean = (size.X - CharacterStatus.FullWidth) / 2 * (unitData.ObjectInScene.Scale.X < 0 ? -1 : 1);
        // The other side is taken only if it is free and the first is not; if both cover a bar,
        // the first one stays.
        return CoversBar(lean) && !CoversBar(-lean) ? -lean : lean;

        bool CoversBar(float lean)
        {
            foreach (var bar in bars.Values)
            {
                var way = bar.Position + bar.Size / 2 - place;
                // Compares the middles of bar and leaning text. Edges that merely touch do not
                // count as covering.
                if (bar.Active && MathF.Abs(way.X - lean) < (bar.Width + size.X) / 2 && MathF.Abs(way.Y) < (bar.Height + size.Y) / 2 - 1)
                    return true;
            }

            return false;
        }
    }

    /// <summary>After everybody has moved.</summary>
    protected override void Arrange()
    {
        foreach (var (unitData, bar) in bars)
        {
            // Whoever leaps at an enemy must not cover its bar.
            var way = unitData.GetUnitHandler().GetCharacterStatusPosition().ScenePosition.X - unitData.ObjectInScene.ScenePosition.X;
            // Set anew on each pass. HideBars is not undone by it, since that switches off the
            // layer and not the single bars.
            bar.Active = !unitData.IsDead() && unitData.ObjectInScene.ActiveInTree && MathF.Abs(way) < LeapingDistance;
            var head = HeadOf(unitData);
            // The place the bar would like to have. Stagger compares these among all bars, so it
            // may run only after the loop.
            bar.Place = new Vector2(head.X - bar.Width / 2, TopOfBar(head));
        }

        Stagger();
    }

    /// <summary>Where several stand together, a bar that would cover a lower one goes above it.</summary>
    private void Stagger()
    {
        // Lowest first, so that every bar with a smaller index already has its final Top when a
        // higher one looks at it.
        barsFromBelow.Sort(LowestFirst);
        for (var i = 0; i < barsFromBelow.Count; i++)
        {
            var bar = barsFromBelow[i];
            var (top, isCrowd) = (bar.Place.Y, false);
            for (var j = 0; j < barsFromBelow.Count; j++)
            {
                var other = barsFromBelow[j];
                if (j == i || !other.Active || MathF.Abs(other.Place.X - bar.Place.X) >= CharacterStatus.FullWidth)
                    continue;

                // Judged by the wanted places and in both directions, so the lowest bar of a crowd
                // knows of it too.
                isCrowd |= MathF.Abs(other.Place.Y - bar.Place.Y) < CrowdHeight;
                if (j < i)
                    top = MathF.Min(top, other.Top - other.UIContinuousState.Reach - CharacterStatus.FullHeight);
            }

            bar.UIContinuousState.IsLow = isCrowd;
            bar.Top = MathF.Max(HighestBar, top);
            bar.Reposition();
        }
    }

    protected override void OnEveryFrame()
    {
        for (var i = 0; i < texts.Count; i++)
        {
            // The head is worked out anew each frame, so a text keeps its distance when the camera
            // moves or zooms.
            if (texts[i].Unit is { } unit)
                texts[i].Step(Game.Clocks.DeltaTime, HeadOf(unit));
        }
    }

    /// <summary>Its middle on the screen.</summary>
    public Vector2 PlaceOf(UnitData unitData)
    {
        var camera = mainLayer.VornLayer.Camera;
        return camera.ToScreen(unitData.ObjectInScene.ScenePosition) + camera.Offset - new Vector2(0, HalfUnit);
    }

    /// <summary>On the bar that fills until the unit acts.</summary>
    public Vector2 GaugeOf(UnitData unitData) =>
        bars.TryGetValue(unitData, out var bar) ? bar.ToWorld(new(bar.Width * 0.5f, bar.Height)) : PlaceOf(unitData);

    /// <summary>
    /// A head at 120 would put the bar above the limit, so it stays at 118 and covers part of the
    /// head.
    /// </summary>
    private static float TopOfBar(Vector2 head) => MathF.Max(HighestBar, head.Y - CharacterStatus.FullHeight - BarAboveHead);

    /// <summary>Over the unit's place on the field, also while it leaps or gives way: what moves to and fro cannot be read.</summary>
    private Vector2 HeadOf(UnitData unitData)
    {
        var camera = mainLayer.VornLayer.Camera;
        // Takes the local position of the status point through the matrix of the unit's object,
        // which leaves out movement of the nodes between them. Arrange reads the ScenePosition of
        // the same point to notice just that movement.
        return camera.ToScreen(Vector2.Transform(unitData.GetUnitHandler().GetCharacterStatusPosition().Position, unitData.ObjectInScene.SceneMatrix)) + camera.Offset;
    }
}
