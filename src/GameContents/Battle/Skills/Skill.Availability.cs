/*
 * Answers whether a skill may be used right now, narrowing from the whole record to one
 * alternative, one test and finally one unit. PassiveSkill enters through the check without
 * parameters; each test then takes the caster or the skill's targets as its reference units, and
 * Holds compares one of them with the battle. No answer is stored, and asking may draw, so a
 * repeated call can answer differently.
 */
using ClientDataContainer;
using GameContents.Battle.AI;
using GameContents.Battle.Units;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Skills;

// Whether the situation allows the skill at all: its record lists alternatives, each a list of tests that must all hold.
public abstract partial class Skill
{
    public bool CheckSkillAvailable()
    {
        var alternatives = Template.Available.Condition;
        // A record without alternatives sets no condition; the loop below alone would answer false
        // for it.
        if (alternatives.Count == 0)
            return true;

        foreach (var alternative in alternatives)
        {
            if (AllHold(alternative.CaseConditionalRef))
                return true;
        }

        return false;
    }

    private bool AllHold(List<SkillsAvailableTemplate> tests)
    {
        // An empty list of tests holds, so an alternative without tests allows the skill.
        foreach (var test in tests)
        {
            if (!CheckSkillAvailable(test))
                return false;
        }

        return true;
    }

    /// <summary>Whether the test holds for one of the units it looks at. Without such a unit it fails, inverted or not.</summary>
    public bool CheckSkillAvailable(SkillsAvailableTemplate test)
    {
        switch (test.Stance)
        {
            case SkillStanceType.Caster:
                return CheckSkillAvailable(master, test);

            case SkillStanceType.Target:
            case SkillStanceType.RefTarget:
                foreach (var target in battle.AITargetSelector.GetFirstEffectTargets(this))
                {
                    if (CheckSkillAvailable(target, test))
                        return true;
                }

                return false;

            default:
                Log.AssertAndError($"invalid stance {test.Stance}");
                return false;
        }
    }

    /// <summary>
    /// Inversion works per unit: an inverted test on targets passes as soon as one target fails the
    /// plain test, not only when all do. With HpUnder and a value of 30, a unit at half health
    /// gives 50 &lt; 30, which is false, so the inverted test holds.
    /// </summary>
    public bool CheckSkillAvailable(Unit reference, SkillsAvailableTemplate test) =>
        Holds(reference, test) != test.IsComplement;

    private bool Holds(Unit reference, SkillsAvailableTemplate test)
    {
        var x = reference.Position.GetX();
        switch (test.State)
        {
            case AvailableStateType.AbnormalStateType:
                foreach (var state in test.Ref)
                {
                    if (reference.IsOnAbnormalState(state))
                        return true;
                }

                return false;

            case AvailableStateType.HpUnder:
                // The rate is a fraction scaled to percent. The limit itself doesn't count: a rate
                // of 0.5 fails a value of 50.
                return reference.GetCurrentHpRate() * 100 < test.Value;

            case AvailableStateType.CanMoveLeft:
                return CanGo(x, -1, test.Value);

            case AvailableStateType.CanMoveRight:
                return CanGo(x, 1, test.Value);

            case AvailableStateType.CanMoveMyDirection:
                return reference.Direction switch
                {
                    Direction.Left => CanGo(x, -1, test.Value),
                    Direction.Right => CanGo(x, 1, test.Value),
                    _ => false,
                };

            case AvailableStateType.EnemyExistsOnSameVorn:
                foreach (var enemy in master.GetEnemyParty().Units)
                {
                    // Measured from the owner's cell, whichever unit is the reference.
                    if (enemy.Position.GetX() == master.Position.GetX() && enemy.IsFightingForOwnSide())
                        return true;
                }

                return false;

            case AvailableStateType.AllyAhead:
                foreach (var ally in master.GetParty().Units)
                {
                    var lead = ally.Position.GetX() - master.Position.GetX();
                    // Ahead means a larger x for the allied side and a smaller one for the other.
                    // The owner's own lead is 0, so it doesn't count as its own ally.
                    if ((master.IsAlly ? lead > 0 : lead < 0) && ally.IsFightingForOwnSide())
                        return true;
                }

                return false;

            case AvailableStateType.EnemyNotFullOnVorn:
                return HasRoomFor(reference.GetEnemyParty().Units, x);

            case AvailableStateType.AllyNotFullOnVorn:
                return HasRoomFor(reference.GetParty().Units, x);

            default:
                return false;
        }
    }

    /// <summary>Whether every one of the next cells in the direction of <paramref name="step"/> can be entered.</summary>
    private bool CanGo(int x, int step, int cells)
    {
        // From x 5 with step -1 and 2 cells, this asks for cells 4 and 3. A count of 0 or less
        // asks for none and passes.
        for (var i = 1; i <= cells; i++)
        {
            if (!battle.Map.IsMovableVorn(x + (step * i)))
                return false;
        }

        return true;
    }

    /// <summary>The fallen keep their place on a cell.</summary>
    private static bool HasRoomFor(List<Unit> units, int x)
    {
        var standing = 0;
        foreach (var unit in units)
        {
            if (unit.Position.GetX() == x)
                standing++;
        }

        return standing < Battle.MaxUnitsInVorn;
    }
}
