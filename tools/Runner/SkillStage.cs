/*
 * Shows one skill of one hero on a screen without a window, so that its animation can be drawn
 * frame by frame. The constructor builds a real Battle for the units but never runs its turns;
 * Play instead reads the skill's table row, starts the animation and puts hits and effects into a
 * plan of timed actions. StepTo and StepOnce advance the clock and carry out what is due, and Draw
 * paints the current state. Play must therefore come before the steps, and the steps before Draw.
 * Friends and Foes are seen from the caster, whichever side it is on.
 */
using System.Collections.Concurrent;
using System.Numerics;
using ClientDataContainer;
using ClientDataContainer.Interfaces;
using GameContents.Battle;
using GameContents.Battle.AI;
using GameContents.Battle.Effects;
using GameContents.Battle.EventHandlers;
using GameContents.Battle.Events.BattleEvents;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Items;
using GameContents.Battle.Party;
using GameContents.Battle.Units;
using GameContents.Data;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;
using SkiaSharp;
using Vorn.Client;
using Vorn.Client.Framework;
using Vorn.Client.Scenes.BattleScene;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Engine.Pictures;
using Vorn.Engine.Platform;
using Vorn.Engine.Testing;

namespace Runner;

/// <summary>A battlefield on which one hero uses one skill, in the steps and times of a real battle.</summary>
internal sealed class SkillStage : IDisposable
{
    /// <summary>
    /// The three opponents; Spread and Play count on there being three.
    /// </summary>
    private static readonly string[] Others = ["Warrior", "Magician", "Knight"];

    private readonly Headless screen;
    private readonly MainLayer field;
    private readonly FieldHud hud;
    private readonly List<UnitData> allies;
    private readonly List<UnitData> enemies;
    private readonly UnitData caster;
    /// <summary>
    /// Actions with their time in milliseconds since Play. The list is not sorted, so StepOnce
    /// looks through all of it on every frame.
    /// </summary>
    private readonly List<(int Time, Action Action)> plan = [];
    /// <summary>
    /// Milliseconds since Play, advanced by one frame in StepOnce.
    /// </summary>
    private float time;

    /// <param name="isFar">The hero fights on the enemy's side, and its targets stand far away.</param>
    /// <param name="isPlayed">With all that the hero's player has on the screen.</param>
    public SkillStage(CharactersTemplate character, bool isFar, bool isPlayed = false)
    {
        // The device, the coroutine manager and the battle manager below are reached through
        // static members, so a new stage takes them over from an earlier one.
        Device.Current = new Device(Path.Combine(Path.GetTempPath(), "vorn-stage"));
        JinterCoroutineManager.Reset();
        screen = new Headless();
        // Coroutines are tied to the pumping of this screen, so they advance with its frames and
        // not with real time.
        screen.Game.Pumping += JinterCoroutineManager.UpdateCoroutine;
        field = new MainLayer();
        screen.Game.Root.Add(field);

        var hero = Make(character, "A");
        if (isPlayed)
            hero.SetPlayingCharacter();
        // The hero comes first in its party, since the caster is later taken as the first unit of
        // its side.
        var mine = new PartyMakingInfo(isFar ? Consts.TeamType.Red : Consts.TeamType.Blue, [hero, Make(Find("Priest"), "B")]);
        var theirs = new PartyMakingInfo(isFar ? Consts.TeamType.Blue : Consts.TeamType.Red, [.. Others.Select(name => Make(Find(name), name))]);
        var (drops, shop) = Battle.GetItemTierProbsFromRound(0);
        // The blue party is passed first and the red one second, so a far hero's party goes into
        // the second place. The seeds are fixed, which keeps the stage the same from one run to
        // the next.
        var battle = new Battle(
            new DummyBattleEventHandler(), isFar ? theirs : mine, isFar ? mine : theirs, new ItemPool(new RandomGeneratorByFixedSeed(1), []),
            TemplateContainer<MapsTemplate>.Find(1000), 1, EventRecordUsingType.Recorder, new ConcurrentQueue<EventRecord>(), new AIActionController(),
            new AITargetSelector(), new AISkillLevelUpController(), 0, false, false, shop, drops, GameMode.PVP, [], static () => new DummyUnitEventHandler());
        BattleManager.Instance.Battle = battle;

        // Sets the cells that the game logic knows; where the units are seen is decided later in
        // Spread.
        Place(battle.GetAllAllyUnits(), 1);
        Place(battle.GetAllEnemyUnits(), 2);
        // Only the hero of a played stage is marked as the player's own unit; the other side never
        // is.
        allies = battle.GetAllAllyUnits().ConvertAll(unit => new UnitData(unit, isPlayed && unit == battle.GetPlayingUnit(), 0));
        enemies = battle.GetAllEnemyUnits().ConvertAll(static unit => new UnitData(unit, false, 0));
        caster = (isFar ? enemies : allies)[0];
        field.MakeMap();
        field.MakeCharacters(allies, enemies);
        hud = isPlayed ? AddStageHud() : AddFieldHud();
        // The far view shows more of the field, because the two sides stand 4.6 apart instead of
        // 1.8.
        field.VornLayer.Camera.OrthographicSize = isFar ? 2.8f : 2.3f;
        Spread(isFar);
        // The first step lets the scene ask for its pictures, the wait brings them in, and the
        // further frames let it settle. They go straight to the screen and not through StepOnce,
        // so the skill's time stays at 0.
        screen.Step();
        LoadQueue.Shared.WaitForAll();
        screen.StepUnseen(100);
    }

    /// <summary>
    /// Used when no player is shown: just the field display, with every unit added by hand.
    /// </summary>
    private FieldHud AddFieldHud()
    {
        var hud = new FieldHud(field);
        screen.Game.Root.Add(hud);
        foreach (var unit in allies.Concat(enemies))
            hud.AddUnit(unit);
        return hud;
    }

    /// <summary>
    /// Adds the whole battle display but returns only its field part, so that Play and Show can use
    /// hud in the same way in both cases.
    /// </summary>
    private FieldHud AddStageHud()
    {
        var hud = new StageHud(field, [.. allies, .. enemies], caster.Unit);
        screen.Game.Root.Add(hud);
        return hud.Field;
    }

    /// <summary>Everybody is to be seen, so they stand further apart than on their cells.</summary>
    private void Spread(bool isFar)
    {
        // Mirrors the layout for a hero on the enemy's side, so that it faces the other way.
        var side = isFar ? -1 : 1;
        var distance = isFar ? 4.6f : 1.8f;
        Put(Friends[0], -0.9f, 1);
        Put(Friends[1], -2, 1.25f);
        Put(Foes[0], -0.9f + distance, 1);
        Put(Foes[1], distance + 0.15f, 1.25f);
        Put(Foes[2], distance + 0.3f, 0.75f);

        void Put(UnitData unit, float x, float y)
        {
            // Near, the caster lands at 2 - 0.9 = 1.1 and the first foe at 2 + 0.9 = 2.9. Far, the
            // places are shifted by 1.3 and mirrored: the caster at 2 + 2.2 = 4.2 and the first
            // foe at 2 - 2.4 = -0.4.
            unit.ObjectInScene.Position = new Vector2(2 + side * (x - (isFar ? 1.3f : 0)), y);
            // Height decides the order: 1.25 gives 0, 1 gives 1 and 0.75 gives 2.
            unit.SetFormationOrder(y > 1 ? 0 : y < 1 ? 2 : 1);
        }
    }

    /// <summary>
    /// The caster is the first entry here, which the code relies on when an effect aims at Me and
    /// only one friend is taken.
    /// </summary>
    private List<UnitData> Friends => caster.Unit.IsAlly ? allies : enemies;

    private List<UnitData> Foes => caster.Unit.IsAlly ? enemies : allies;

    private static CharactersTemplate Find(string name) => TemplateContainer<CharactersTemplate>.Find(name);

    private static void Place(List<Unit> units, int cell)
    {
        // Each unit gets a Position of its own, so moving one does not move the others.
        foreach (var unit in units)
            unit.Position = new Position(cell);
    }

    private static CharacterDataForBattle Make(CharactersTemplate character, string nickname)
    {
        // Invalid skills are dropped before six are taken, so they do not use up a place.
        var skills = character.Skills.Where(static skill => !skill.IsInvalid()).Take(6).Select(static skill => new CharacterSkill(skill.Id, true)).ToList();
        var upgraded = new CharacterUpgradedData(character.Id, 0, 0, skills, new SkillAlignmentInfo(character.Id, skills), []);
        var (races, materials) = Consts.GetAllSets();
        // A character that cannot be played is entered as an NPC.
        return new CharacterDataForBattle(
            nickname, !character.IsPlayableCharacter, new CharacterData(upgraded), new AIActionController(), new AISkillLevelUpController(), new GameContents.Battle.AI.AIItemController(),
            new DummyUnitEventHandler(), new ItemInfo(0, [], []), races, materials, true, 0, 1, "", null);
    }

    /// <summary>What the battle scene does for a skill, at the times of its table row.</summary>
    public void Play(SkillsTemplate skill, int slot)
    {
        // The times planned below count from this zero, not from the building of the stage.
        time = 0;
        var effects = skill.Type == SkillType.Passive ? skill.GetPassiveSkillEffects(0)! : skill.GetActiveEffects(0)!;
        var damage = effects.Find(static effect => effect.Type() == SkillEffectType.Damage);
        // Picks who takes the damage: all foes for the two kinds that hit everybody, two for
        // HighAggroTwo, otherwise one. A skill without a damage effect strikes nobody, and the
        // loop over struck then plans nothing.
        var struck = damage is null ? [] : damage.GetTarget().Type is SkillTarget.EnemyAll or SkillTarget.DirectiveEnemyAll ? Foes : Foes.Take(damage.GetTarget().Type == SkillTarget.HighAggroTwo ? 2 : 1).ToList();
        // Marks the targets before the skill starts. Without damage the first effect decides: one
        // foe, the caster alone for Me, or both friends.
        foreach (var unit in struck.Count > 0 ? struck : IsForFoes(effects[0], false) ? Foes.Take(1) : Friends.Take(effects[0].GetTarget().Type == SkillTarget.Me ? 1 : 2))
            unit.GetUnitHandler().SetTarget(true);

        caster.GetUnitHandler().SetActiveTurn(true);
        if (skill.SkillCategory == SkillCategoryType.Ultimate)
        {
            field.ShowUltimateEffect(200, skill.PrepareTime + skill.ProcessTime + 300, 500);
            caster.GetEffectHandler().Ultimate(caster.ObjectInScene);
        }

        if (skill.IsNeedAnimation())
            caster.GetUnitHandler().Skill(slot);

        // The moment of the first hit. With a prepare time of 300 and a fire time of 200 it is
        // 500; a second target is fired at from 420 and hit at 620, and the effects follow at 560.
        var hit = skill.PrepareTime + skill.FireTime;
        plan.Add((skill.PrepareTime, () => caster.GetEffectHandler().SetFireTime(skill.FireTime)));
        for (var i = 0; i < struck.Count; i++)
        {
            // Declared inside the loop, so each planned action keeps its own target and event; i
            // is used only for the times, which are worked out at once.
            var unit = struck[i];
            var hitEvent = DamageOf(skill, unit, damage!.GetDamageTemplate()!.Type);
            var record = new SkillEvent(unit, hitEvent, unit);
            plan.Add((skill.PrepareTime + 120 * i, () => caster.GetEffectHandler().Skill(record, slot)));
            plan.Add((hit + 120 * i, () =>
            {
                // The hit, the damage pose and the number belong to one moment, and the target
                // mark goes away with them.
                unit.GetEffectHandler().Hit();
                unit.GetUnitHandler().Damage();
                unit.GetUnitHandler().SetTarget(false);
                hud.ShowDamage(unit, hitEvent.DamageSet, 0);
            }
            ));
        }

        foreach (var effect in effects)
        {
            // Effects start 60 ms after the first hit and do not wait for later targets.
            // PreEffectTargets means foes only if the skill also does damage.
            foreach (var unit in IsForFoes(effect, damage is not null) ? Foes.Take(1) : Friends.Take(effect.GetTarget().Type == SkillTarget.Me ? 1 : 2))
                plan.Add((hit + 60, () => Show(effect, unit, slot)));
        }
    }

    /// <summary>
    /// With hasDamage false, PreEffectTargets falls to the friends, as there is no struck foe it
    /// could refer to.
    /// </summary>
    private static bool IsForFoes(ISkillEffect effect, bool hasDamage) =>
        effect.GetTarget().Type is SkillTarget.HighAggro or SkillTarget.EnemyAll or SkillTarget.RandomEnemy || (hasDamage && effect.GetTarget().Type == SkillTarget.PreEffectTargets);

    /// <summary>
    /// Runs from the plan when an effect is due. Buff, abnormal state and instant effect are
    /// checked one after the other, so an effect that has several shows them all.
    /// </summary>
    private void Show(ISkillEffect effect, UnitData unit, int slot)
    {
        var shared = unit.GetEffectHandler().GetShareEffectHandler();
        if (effect.GetBuffTemplate() is { } buff)
            shared.AddBuffInvoke(buff.Type);
        if (effect.GetAbnormalStateTemplate() is { } state)
        {
            shared.AddAbnormalStateInvoke(state.Type);
            // Only these four states also change how the unit itself behaves on the field; others
            // show just the shared effect.
            switch (state.Type)
            {
                case AbnormalStateType.Stun: unit.GetUnitHandler().Stun(); break;
                case AbnormalStateType.Sleep: unit.GetUnitHandler().Sleep(); break;
                case AbnormalStateType.Restrict: unit.GetUnitHandler().Restrict(); break;
                case AbnormalStateType.Freezing: unit.GetUnitHandler().Freezing(); break;
            }

            // A skill without damage has no hit that would clear the mark, so it is cleared here.
            unit.GetUnitHandler().SetTarget(false);
        }

        // Without an instant template the value is null and no case applies. The events built
        // below are only shown and do not go through the battle, so hit points and positions in it
        // stay as they are.
        switch (effect.GetInstantTemplate()?.Type)
        {
            case InstantType.Heal:
                caster.GetEffectHandler().Skill(new SkillEvent(unit, new HealEvent(caster.Unit.GetUnitInfo(), unit.Unit.GetUnitInfo(), 50, 0, 0), caster), slot);
                shared.Healing();
                // The same 50 as in the event, so the number on the screen agrees with it.
                hud.ShowHeal(unit, 50, 0);
                break;
            case InstantType.Revive:
                caster.GetEffectHandler().Skill(new SkillEvent(unit, new ReviveEvent(caster.Unit.GetUnitInfo(), 50, 0, 0), null), slot);
                break;
            case InstantType.ReduceCooltime:
                caster.GetEffectHandler().Skill(new SkillEvent(unit, new ReduceAllSkillsCooltimeEvent(caster.Unit.GetUnitInfo(), 0, 0), null), slot);
                break;
            case InstantType.Summon or InstantType.SummonSelf:
                caster.GetEffectHandler().Skill(new SkillEvent(unit, new CreateNewUnitEvent(caster.Unit, unit.Unit, unit.Unit.GetUnitInfo(), 0, 0), null), slot);
                break;
            case InstantType.MoveToNearestAlly or InstantType.MoveToNearestEnemy or InstantType.Move:
                // The caster is the one that moves here, whatever unit the effect was planned for.
                caster.GetEffectHandler().Skill(new SkillEvent(caster, new MoveEvent(new Position(0), new Position(1), MoveReason.Moved, 0, 0), null), slot);
                break;
            // Must stand before the general Pull case, which would otherwise catch this character
            // too.
            case InstantType.Pull when caster.Unit.GetTemplateId() == 1017:
                var target = Foes[0];
                // The target is drawn to a point on the caster's own column, worked out for the
                // target's side of the field.
                var place = field.GetTileFormationToVector(caster.Unit.Position.GetX(), 1, target.Unit.IsAlly);
                caster.GetEffectHandler().Skill(
                    new SkillEvent(target, new MoveImmediatelyEventToVector3(0, 0, place.X, place.Y, MoveReason.Pulled, caster.Unit.GetUnitInfo(), 0, 0), null), slot);
                break;
            case InstantType.Pull:
                // Pulls the first foe and not the unit passed in, which can be a friend.
                caster.GetEffectHandler().Skill(new SkillEvent(Foes[0], new MoveEvent(new Position(1), new Position(0), MoveReason.Pulled, 0, 0), null), slot);
                break;
            case InstantType.DispelAllBad or InstantType.DispelOneBad:
                shared.Purify();
                break;
            case InstantType.DispelAllGood or InstantType.DispelOneGood:
                shared.Dispel();
                break;
        }
    }

    /// <summary>
    /// The amount is fixed and not calculated from stats, so the same skill shows the same number
    /// each time; ultimates differ only by their flag.
    /// </summary>
    private DamageEvent DamageOf(SkillsTemplate skill, UnitData target, DamageType damageType) => new DamageEvent(
        caster.Unit.GetUnitInfo(), target.Unit.GetUnitInfo(),
        new DamageSet(123, 0, SkillDamageType.ActiveAttackSkill, damageType, skill, skill.SkillCategory == SkillCategoryType.Ultimate, DamageEffect.AdditionalHitType.None),
        0, UnitStats.ShieldDamagedResult.NoShield, 0, 0);

    /// <param name="milliseconds">Since the skill began.</param>
    public void StepTo(int milliseconds)
    {
        // Moves in whole frames, so it can end up to one frame past the time asked for; a time
        // already reached does nothing. Time never runs backwards here.
        while (time < milliseconds)
            StepOnce();
    }

    public void StepOnce()
    {
        // Due actions run before the frame is made, so their effect is already part of it. Those
        // due in the same frame run in the order in which they were planned.
        for (var i = 0; i < plan.Count; i++)
        {
            if (plan[i].Time > time)
                continue;

            var action = plan[i].Action;
            // Stepping back by one makes up for the removed entry: after index 2 is taken out, the
            // next action moves to 2 and is looked at next. The entry goes before its action runs,
            // so it cannot run twice.
            plan.RemoveAt(i--);
            action();
        }

        screen.StepUnseen();
        // The clock follows the fixed frame length and not real time, so a slow machine gives the
        // same pictures.
        time += Headless.FrameSeconds * 1000;
    }

    /// <summary>
    /// Paints without advancing anything, so it can be called repeatedly between steps.
    /// </summary>
    public void Draw(SKCanvas canvas) => screen.Game.Draw(canvas);

    public void Dispose() => screen.Dispose();
}
