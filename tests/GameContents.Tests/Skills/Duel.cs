using ClientDataContainer;
using GameContents.Battle;
using GameContents.Battle.AI;
using GameContents.Battle.Events;
using GameContents.Battle.Events.BattleEvents;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Items;
using GameContents.Battle.Units;
using GameContents.Tests.Battle;
using Protocol.GameWebAndClient;

namespace GameContents.Tests.Skills;

/// <summary>
/// A battle of units with round numbers and no skills but those that a test gives them. The battle's first percentages are
/// 24, 11, 46, 77, 65, 43, 35, 94, 10, 64.
/// </summary>
internal sealed class Duel
{
    private readonly TestBattle test = new(new TestBattle.Settings { Allies = [], Enemies = [] });

    public GameContents.Battle.Battle Battle => test.Battle;

    /// <summary>1000 hit points, 100 of both attacks, defences and speed; never critical, neither accurate nor resistant.</summary>
    public Unit Add(bool isAlly, int x, Action<CharactersTemplate.CBase>? change = null, bool isNpc = true, int gold = 0, List<ItemData>? items = null)
    {
        var character = new CharactersTemplate
        {
            Base =
            {
                Hp = 1000, PhysicalAttack = 100, MagicalAttack = 100, PhysicalDefence = 100, MagicalDefence = 100, Speed = 100, CriticalDamage = 150,
            },
        };
        change?.Invoke(character.Base);

        var party = Battle.GetParty(isAlly);
        var (races, materials) = Consts.GetAllSets();
        var unit = new Unit(
            $"{(isAlly ? 'A' : 'E')}{party.Units.Count}", isNpc, character, Battle, party, new Position(x), new AIActionController(), null,
            new AIItemController(), test.Log.MakeUnitHandler(), new ItemInfoForBattle(new ItemInfo(gold, [], items ?? []), true), isAlly, races,
            materials, 0, [], 0, [], npcLevel: 1, null, false, 1, [], -1, [], 0, "", null, null);
        party.Units.Add(unit);
        unit.SetUnitInfos();
        return unit;
    }

    public Unit AddAlly(int x, Action<CharactersTemplate.CBase>? change = null) => Add(true, x, change);

    public Unit AddEnemy(int x, Action<CharactersTemplate.CBase>? change = null) => Add(false, x, change);

    /// <summary>Random numbers drawn so far. Forgets what there was to tell.</summary>
    public int CountDraws()
    {
        Battle.GetRandom(-1, RandomGeneratorUsedReason.BaseDamage); // is announced, but draws nothing
        return test.Log.Take().OfType<RandomGeneratorUsedEvent>().Last().Index;
    }

    /// <summary>What happened since the last call, in short: "?Reason" is a draw, "2>3" a move, "-Poison" a state that went.</summary>
    public string Tell() => string.Join(", ", test.Log.Take().Select(Tell));

    private static string Tell(BattleEvent battleEvent) => battleEvent switch
    {
        RandomGeneratorUsedEvent e => $"?{e.Reason}",
        MoveEvent e => $"{e.Old.GetX()}>{e.New.GetX()} {e.Reason}",
        MoveImmediatelyEvent e => $"{e.Old.GetX()}>{e.New.GetX()} {e.Reason} by {Tell(e.Attacker)}",
        DamageEvent e => $"{Tell(e.Damaged)} loses {e.DamageSet.GetTotalDamage()}",
        HealEvent e => $"{Tell(e.Healed)} gains {e.Heal}",
        ReviveEvent e => $"revived with {e.Heal}",
        AddBuffEvent e => $"+{e.Buff.GetName()}",
        RemoveBuffEvent e => $"-{e.Buff.GetName()}",
        AddAbnormalStateEvent e => $"+{e.AbnormalState.GetName()}",
        RemoveAbnormalStateEvent e => $"-{e.AbnormalState.GetName()}",
        RefreshGoldEvent e => $"gold {e.increaseGold}",
        StartSkillEffectEvent e => $"({e.Effect.TemplateName}",
        EndSkillEffectEvent => ")",
        StartPassiveSkillEvent e => $"[{e.Skill.skillId}",
        StartPassiveSkillEffectEvent e => $"({e.Effect.TemplateName}",
        EndPassiveSkillEffectEvent => ")",
        EndPassiveSkillEvent => "]",
        _ => battleEvent.GetType().Name.Replace("Event", "", StringComparison.Ordinal),
    };

    private static string Tell(UnitInfo unit) => $"{(unit.IsAlly ? 'A' : 'E')}{unit.UnitIndex}";
}
