using System.Numerics;
using GameContents.Battle.Effects;
using GameContents.Battle.Units;
using MorvelUtils.Log;
using Vorn.Client.Scenes.BattleScene.Field.Effects;
using Vorn.Engine;
using Vorn.Engine.Pictures;

namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>How the client sees one unit of the simulation: its figure on the field and what it did this round.</summary>
public sealed class UnitData
{
    private readonly BattleAssetData battleAssetData;
    private UnitHandler? unitHandler;
    private CombatPowerHandler? combatPowerHandler;
    private bool isDead;

    public UnitData(Unit unit, bool isPlayingCharacter, int layerOrder)
    {
        Unit = unit;
        IsPlayingCharacter = isPlayingCharacter;
        FormationOrder = layerOrder;

        // Monsters of one kind share their name, but not their deeds.
        var key = unit.IsNpc ? $"{unit.Nickname}{unit.GetUnitInfo().UnitIndex}" : unit.Nickname;
        battleAssetData = BattleAssetData.GetRoundBattleData(key);
        battleAssetData.IsNpc = unit.IsNpc;
        battleAssetData.Name = key;
        battleAssetData.IsAlly = unit.IsAlly;
        battleAssetData.Portrait = GetCharacterPortrait();
    }

    /// <summary>The unit's figure. Until the battlefield has made it, an empty one that stands nowhere.</summary>
    public FieldObject ObjectInScene { get; private set; } = new();

    /// <summary>Texts and marks that go with the figure when there are any.</summary>
    public Node? Damaged { get; set; }

    public (Node Label, GameContents.Battle.ContinuousStates.AbnormalState State)? Abnormal { get; set; }

    public Node? Attack { get; set; }

    /// <summary>The local player's own hero. In an item set-up that is the one who is being equipped.</summary>
    public bool IsPlayingCharacter { get; set; }

    public Unit Unit { get; }

    /// <summary>Charmed, it was seen to go over. The battle may know more already.</summary>
    public bool StandsWithOthers { get; set; }

    /// <summary>The unit's slot on its cell: 0 to 2, and more in a crowd.</summary>
    public int FormationOrder { get; private set; }

    public Sprite? GetCharacterPortrait() => AtlasControl.GetCharacterPortrait(Unit);

    public Sprite? GetCharacterFacePortrait() => AtlasControl.GetCharacterFacePortrait(Unit);

    public void SetGameObject(FieldObject view)
    {
        ObjectInScene = view;
        unitHandler = view.GetComponent<UnitHandler>();
        if (unitHandler is not null)
        {
            unitHandler.SetUnit(Unit);
            unitHandler.SetSpineAnimationHandler(Unit.GetCharactersTemplate());
            unitHandler.InitUnitSkin();
            unitHandler.Idle();
        }

        combatPowerHandler = view.GetComponent<CombatPowerHandler>();
    }

    /// <summary>Allies look to the right.</summary>
    public void SetDirection(bool isAlly)
    {
        var scale = ObjectInScene.Scale;
        if (isAlly == scale.X > 0)
            return;

        ObjectInScene.Scale = scale with { X = -scale.X };
        (unitHandler?.GetBody() as UnitBody)?.Mirror();
    }

    /// <inheritdoc cref="UnitHandler.IsGiant"/>
    public bool IsGiant => unitHandler?.IsGiant == true;

    public void SetFormationOrder(int order)
    {
        FormationOrder = order;
        GetUnitHandler().ChangeLayerOrder(order % GameContents.Battle.Battle.MaxUnitsInVorn + 1);
    }

    public bool IsMe(Unit unit) => ReferenceEquals(unit, Unit);

    public void TranslateToDestination(Vector2 vector)
    {
        Translate(ObjectInScene);
        Translate(Damaged);
        Translate(Attack);

        void Translate(Node? node)
        {
            if (node is not null)
                node.Position += vector;
        }
    }

    /// <summary>Takes the figure off the field.</summary>
    public void Die()
    {
        GetUnitHandler().SetTarget(false);
        GetUnitHandler().SetActiveTurn(false);
        combatPowerHandler?.HideAura();
        ObjectInScene.Active = false;
    }

    public void Revive()
    {
        isDead = false;
        combatPowerHandler?.ShowAura();
        ObjectInScene.Active = true;
    }

    /// <summary>A unit without a figure gets one that stands nowhere: a missing picture must not stop the battle.</summary>
    public IUnitHandler GetUnitHandler()
    {
        if (unitHandler is null)
        {
            Log.Error("UnitHandler is Null");
            SetGameObject(UnitViewFactory.MakePlaceholder());
        }

        return unitHandler!;
    }

    public IEffectHandler GetEffectHandler() => GetUnitHandler().GetEffectHandler();

    public bool IsDead() => isDead;

    public void SetDead(bool isDead) => this.isDead = isDead;

    public void AddDamageDealt(DamageSet damageSet)
    {
        battleAssetData.TrueDamageDealt += damageSet.ReducedDamage;
        battleAssetData.DamageDealt += damageSet.GetTotalDamage();
    }

    public void AddDamageTaken(DamageSet damageSet) => battleAssetData.DamageTaken += damageSet.GetTotalDamage();

    public void AddHealDone(int heal) => battleAssetData.HealingDone += heal;

    public double GetTotalDamageDealt() => battleAssetData.DamageDealt;

    public double GetTotalTrueDamageDealt() => battleAssetData.TrueDamageDealt;

    public double GetTotalDamageTaken() => battleAssetData.DamageTaken;

    public int GetTotalHealDone() => battleAssetData.HealingDone;

    public void SetOtherBattleStatus(int turn, List<BattleStatusData> battleStatuses) => battleAssetData.LatestBattleStatuses = (turn, battleStatuses);

    public (int Turn, List<BattleStatusData> Statuses) GetOtherBattleStatus() => battleAssetData.LatestBattleStatuses ?? (-1, []);

    public void CombatPowerRefresh() => combatPowerHandler?.Refresh(Unit);
}
