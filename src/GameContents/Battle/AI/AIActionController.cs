using GameContents.Battle.Controller;
using GameContents.Battle.Skills;
using GameContents.Battle.Units;
using MorvelUtils.Log;

namespace GameContents.Battle.AI;

/// <summary>Chooses what a unit does in its turn. Every unit acts this way, the players' heroes included. Each battle has its own.</summary>
public sealed class AIActionController : IActionController
{
    private readonly List<ActiveSkill> usable = []; // of one question; the next overwrites it

    public ActiveSkill? GetUnitActionAtCurrentTurn(Unit caller, List<ActiveSkill> skills)
    {
        usable.Clear();
        foreach (var skill in skills)
        {
            if (!skill.IsMoveSkill && skill.CanUse(checkCoolTime: true))
                usable.Add(skill);
        }

        return usable.Count switch
        {
            0 => MoveTowardEnemy(caller),
            1 => usable[0],
            _ => Choose(caller, usable),
        };
    }

    private static ActiveSkill? MoveTowardEnemy(Unit caller)
    {
        if (caller.GetAliveTargetableClosestEnemy() is not { } enemy)
            return null;

        var move = caller.GetMoveSkill(caller.GetDirectionToUnit(enemy));
        if (move is null || !move.CanUse(checkCoolTime: true))
            return null;

        // A skill that acts in place of the move has done so by now.
        return caller.GetOverridedMove() ? null : move;
    }

    private static ActiveSkill? Choose(Unit caller, List<ActiveSkill> usable)
    {
        var preference = caller.GetCharactersTemplate().ChooseSkillOnUsable;
        if (preference.NameConditionalRef is { } preferred && !preferred.IsInvalid()
            && Find(usable, preferred.Id) is { } favourite
            && caller.GetRandomPercentage(RandomGeneratorUsedReason.AIActionSelectActiveSkillUsable) < preference.Prob)
            return favourite;

        return caller.IsHighCoolSkillFirst() ? LongestCoolDown(usable) : PickOne(caller, usable);
    }

    private static ActiveSkill? Find(List<ActiveSkill> usable, int templateId)
    {
        foreach (var skill in usable)
        {
            if (skill.Template.Id == templateId)
                return skill;
        }

        return null;
    }

    /// <summary>The first of the skills that take longest to recover; none when all are ready again at once.</summary>
    private static ActiveSkill? LongestCoolDown(List<ActiveSkill> usable)
    {
        ActiveSkill? longest = null;
        foreach (var skill in usable)
        {
            if (skill.Template.CoolDown > (longest?.Template.CoolDown ?? 0))
                longest = skill;
        }

        return longest;
    }

    private static ActiveSkill PickOne(Unit caller, List<ActiveSkill> usable)
    {
        var roll = caller.GetRandomPercentage(RandomGeneratorUsedReason.AIActionSelectActiveSkill);
        var index = (int)(roll / (100.0 / usable.Count)); // in doubles: whole numbers would run past the end for three skills
        if (index >= 0 && index < usable.Count)
            return usable[index];

        Log.Error($"invalid index {index}");
        return usable[0];
    }
}
