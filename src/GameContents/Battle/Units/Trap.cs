/*
 * Holds the state of one trap while its user drives it: OnTurnExpired counts down, IsExpired is
 * asked next, and Destroy reports the end with a reason. Destroy changes nothing in the trap
 * itself; it only calls OnRemoved if one is set.
 */
using ClientDataContainer;

namespace GameContents.Battle.Units;

public enum TrapDestroyedReason { Expired, Worked, Removed }

/// <summary>Waits on a cell for a unit of the other side.</summary>
/// <param name="id">Unique within a game.</param>
/// <param name="leftTurn">Turns of the whole battle; -1 never runs out.</param>
public sealed class Trap(int id, bool isAlly, int leftTurn, TrapsTemplate trapsTemplate, SkillsTemplate skillsTemplate, Unit master, Position position)
{
    public int Id { get; } = id;

    public bool IsAlly { get; set; } = isAlly;

    public int LeftTurn { get; set; } = leftTurn;

    public Position Position { get; set; } = position;

    public Action<TrapDestroyedReason>? OnRemoved { get; set; }

    /// <summary>
    /// There is room for one callback; a second call replaces the first.
    /// </summary>
    public void SetOnRemoved(Action<TrapDestroyedReason> onRemoved) => OnRemoved = onRemoved;

    public Unit GetMaster() => master;

    public SkillsTemplate GetSkillsTemplate() => skillsTemplate;

    public TrapsTemplate GetTrapsTemplate() => trapsTemplate;

    public SkillsEffectsDamageTemplate GetDamagesTemplate() => trapsTemplate.DamageConditionalRef;

    public SkillsEffectsAbnormalStateTemplate GetAbnormalStateTemplate() => trapsTemplate.AbnormalStateRef;

    public int GetTrapAbnormalDuration() => trapsTemplate.Duration;

    public void OnTurnExpired()
    {
        if (LeftTurn != -1)
            LeftTurn--;
    }

    /// <summary>
    /// Has to be asked after each countdown: one more step from 0 would give -1, which stands for a
    /// trap without end.
    /// </summary>
    public bool IsExpired() => LeftTurn == 0;

    public void Destroy(TrapDestroyedReason reason) => OnRemoved?.Invoke(reason);
}
