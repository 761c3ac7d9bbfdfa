/*
 * Keeps the traps that lie on the field and plays what happens to them, each found by its number
 * and mostly by its type as well. AddTrap picks the looks by the hero's template and needs
 * SetMainLayer to have been called before. InvokeFacility and InvokeHitFacilityEffect then show
 * the trap snapping and the blow at its victim. InvokeRemoveFacility only throws smoke, so it has
 * to come before RemoveTrap, which takes the trap out of the list and destroys it.
 */
using GameContents.Battle.Units;
using MorvelUtils.Log;
using SkiaSharp;
using Vorn.Client.Scenes.BattleScene.Field.Effects;

namespace Vorn.Client.Scenes.BattleScene.Field;

public enum FacilityType { Trap, Max }

/// <summary>How the traps of one hero look.</summary>
/// <param name="Armed">While it lies there.</param>
/// <param name="Snaps">When somebody steps in.</param>
/// <param name="Hit">At whoever that is.</param>
public sealed record TrapLooks(int CharacterTemplateId, string Armed, string Snaps, string Hit);

/// <summary>Shows the traps on the battlefield.</summary>
public sealed class FacilityManager
{
    private readonly IReadOnlyList<TrapLooks> trapPrefabs = FieldSettings.Instance.Traps;
    private readonly List<BaseFacility> activeFacilitys = [];
    /// <summary>
    /// Pairs each hit effect with the number of its trap, so that RemoveTrap can find and destroy
    /// an effect that is a separate object on the layer.
    /// </summary>
    private readonly List<(int FacilityId, HitFacilityEffect Effect)> activeHitFacilityEffect = [];
    private MainLayer? mainLayer;

    public void SetMainLayer(MainLayer mainLayer) => this.mainLayer = mainLayer;

    /// <summary>Lies in the middle of the cell, on the side of those who can step into it.</summary>
    public void AddTrap(UnitData unitData, int trapId, Position trapPosition)
    {
        // Without a layer or matching looks no trap is added, and later calls with this trapId
        // find nothing and do nothing.
        if (mainLayer is null || FindBaseFacility(unitData) is not { } looks)
        {
            Log.Error("Not found! Prefabs");
            return;
        }

        var trap = new BaseFacility(looks) { Position = mainLayer.GetTileFormationToVector(trapPosition.GetX(), 1, !unitData.Unit.IsAlly) };
        // A new trap has number 0 until this call, and every lookup goes by the number, so it must
        // be set before the trap joins the list.
        trap.SetFacility(trapId, FacilityType.Trap);
        mainLayer.VornLayer.Add(trap);
        activeFacilitys.Add(trap);
    }

    /// <summary>
    /// The first entry with the hero's template wins; null means that this hero has no trap to
    /// show.
    /// </summary>
    public TrapLooks? FindBaseFacility(UnitData unitData) => trapPrefabs.FirstOrDefault(looks => looks.CharacterTemplateId == unitData.Unit.GetTemplateId());

    /// <summary>
    /// An unknown number or another type is passed over without a word, here and in
    /// InvokeRemoveFacility.
    /// </summary>
    public void InvokeFacility(int facilityId, FacilityType facilityType) => Find(facilityId, facilityType)?.InvokeFacility();

    public void InvokeRemoveFacility(int facilityId, FacilityType facilityType) => Find(facilityId, facilityType)?.InvokeRemoveFacility();

    public void InvokeHitFacilityEffect(int facilityId, UnitData targetUnitData)
    {
        // One pattern covers two cases: no trap with this number, and a trap whose looks name no
        // hit effect.
        if (activeFacilitys.Find(trap => trap.FacilityId == facilityId) is not { Looks.Hit.Length: > 0 } trap)
            return;

        // The place is read once and the effect is added to the layer, not to the target, so it
        // stays where the victim stood when hit.
        var effect = new HitFacilityEffect(trap.Looks) { Position = targetUnitData.ObjectInScene.ScenePosition };
        // The layer cannot be null here: only AddTrap fills the list, and it refuses to without
        // one.
        mainLayer!.VornLayer.Add(effect);
        activeHitFacilityEffect.Add((facilityId, effect));
    }

    public void RemoveTrap(int trapId)
    {
        if (Find(trapId, FacilityType.Trap) is not { } trap)
            return;

        var index = activeHitFacilityEffect.FindIndex(pair => pair.FacilityId == trapId);
        // There is no entry when nobody was hit or the looks have no hit effect; the trap itself
        // still has to go.
        if (index >= 0)
        {
            activeHitFacilityEffect[index].Effect.Destroy();
            activeHitFacilityEffect.RemoveAt(index);
        }

        activeFacilitys.Remove(trap);
        trap.Destroy();
    }

    private BaseFacility? Find(int id, FacilityType type) => activeFacilitys.Find(trap => trap.FacilityId == id && trap.FacilityType == type);
}

/// <summary>One trap on the ground.</summary>
public sealed class BaseFacility : FieldObject
{
    private readonly SpineEffectHandler animator = new(SKColors.White);

    public BaseFacility(TrapLooks looks)
    {
        Looks = looks;
        // The order matters: the armed look comes first and is started below, and InvokeFacility
        // steps on from it to the snap.
        animator.Initialized([new SpineEffectData(0, true, looks.Armed), new SpineEffectData(0, false, looks.Snaps)]);
        Add(animator);
        animator.InvokeEffect();
    }

    public TrapLooks Looks { get; }

    /// <summary>The trap's number in the simulation.</summary>
    public int FacilityId { get; private set; }

    public FacilityType FacilityType { get; private set; }

    public void SetFacility(int id, FacilityType facilityType) => (FacilityId, FacilityType) = (id, facilityType);

    public int GetCharacterTemplateId() => Looks.CharacterTemplateId;

    /// <summary>Somebody stepped in.</summary>
    public void InvokeFacility() => animator.NextChangeAnimation();

    /// <summary>It was taken away, or its time is over.</summary>
    public void InvokeRemoveFacility() => Space?.Particles.Throw("Smoke", SKColors.White, 5, ScenePosition, false);
}

/// <summary>What a trap does to whoever stepped in.</summary>
public sealed class HitFacilityEffect : FieldObject
{
    private readonly TrapLooks looks;

    public HitFacilityEffect(TrapLooks looks)
    {
        // Kept only to answer GetCharacterTemplateId; the effect takes its name from the
        // parameter.
        this.looks = looks;
        var effect = new SpineEffectHandler(SKColors.White, 4);
        effect.Initialized([new SpineEffectData(0, false, looks.Hit)]);
        Add(effect);
        effect.InvokeEffect();
    }

    public int GetCharacterTemplateId() => looks.CharacterTemplateId;
}
