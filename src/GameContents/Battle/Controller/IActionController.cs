using GameContents.Battle.Skills;
using GameContents.Battle.Units;

namespace GameContents.Battle.Controller;

/// <summary>Chooses what a unit does in its turn.</summary>
public interface IActionController
{
    ActiveSkill? GetUnitActionAtCurrentTurn(Unit caller, List<ActiveSkill> skills);
}

public interface IControlSwitcher
{
    void SetAuto();

    void SetManual();
}
