using GameContents.Battle.Events.BattleEvents;
using GameContents.Battle.Units;
using MorvelUtils.Log;
using Vorn.Client.Scenes.BattleScene.Field;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>Units that fall, and units that are called.</summary>
public sealed class DeathShow(BattleStage stage, Formation formation, Travels travels)
{
    private readonly List<Unit> summonUnits = [];

    /// <summary>Called ones who still stand.</summary>
    public int SummonCount => summonUnits.Count;

    /// <summary>Somebody was seen to fall.</summary>
    public event Action<UnitData>? Died;

    public void ProcessCharacterDead(UnitData unitData, int turn)
    {
        Log.Debug($"[CharacterDead] {unitData.Unit.Nickname} turn {turn}");
        if (unitData.Unit.IsDead() && !unitData.IsDead())
        {
            if (summonUnits.Remove(unitData.Unit))
                ForgetSummoned(unitData);

            stage.Timeline.Add(
                stage.Times.DeathPlayTime,
                () =>
                {
                    stage.Timeline.IncreaseAnimationStack();
                    unitData.SetDead(true);
                    unitData.GetUnitHandler().SetTarget(false);
                    stage.Hud.UpdateStatus(unitData);
                    stage.Hud.UpdateHp(unitData);
                    unitData.GetUnitHandler().Death();
                    BattleStage.Sounds.Die.Play();
                },
                () =>
                {
                    stage.Timeline.DecreaseAnimationStack();
                    unitData.Die();
                    Died?.Invoke(unitData);
                    stage.Timeline.InvokeNextSkillAction();
                });
        }

        BattleQuests.ReportKill(unitData.Unit.GetCharactersTemplate());
    }

    private void ForgetSummoned(UnitData unitData)
    {
        formation.LeaveCell(unitData);
        stage.Hud.RemoveUnit(unitData);
        stage.Units.SideOf(unitData.Unit).Remove(unitData);
    }

    public void ProcessSummonCharacter(int turn, UnitData summoner, int skillIndex)
    {
        foreach (var record in stage.Events.FindSkillEvent<CreateNewUnitEvent>(turn))
        {
            stage.Timeline.Wait();
            var unit = ((CreateNewUnitEvent)record.BattleEvent).NewUnit;
            var unitData = new UnitData(unit, false, 0);
            summonUnits.Add(unit);
            stage.Units.SideOf(summoner.Unit).Add(unitData);
            formation.Enter(unitData);
            stage.Field.MakeCharacter(unitData);
            record.UnitData = unitData;
            travels.PlaceAt(unitData, unit.Position);
            unitData.GetUnitHandler().ChangeCurrentAnimationsSpeed(UnitHandler.GetAnimationSpeed());
            (unitData.GetUnitHandler() as UnitHandler)?.Enter();
            stage.Hud.AddUnit(unitData);
            summoner.GetEffectHandler().Skill(record, skillIndex);
        }

        stage.Timeline.InvokeNextSkillAction();
    }
}
