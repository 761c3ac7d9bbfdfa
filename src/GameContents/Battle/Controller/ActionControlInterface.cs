/*
 * Passes each request for a unit's action to the automatic or the manual controller, whichever is
 * selected at that moment, so SetAuto and SetManual take effect from the next request.
 */
using GameContents.Battle.EventRecords;
using GameContents.Battle.Skills;
using GameContents.Battle.Units;
using MorvelUtils.Math;

namespace GameContents.Battle.Controller;

/// <summary>Lets a unit's actions change hands between the computer and its player.</summary>
public sealed class ActionControlInterface(IActionController autoActionSelector, IActionController manualActionSelector, bool isAutoDefault)
    : IActionController, IControlSwitcher
{
    private readonly Switcher<IActionController> actionControlSwitcher = new(autoActionSelector, manualActionSelector, isAutoDefault);
    /// <summary>
    /// Starts empty and is only handed out here: choosing an action records nothing, so whoever
    /// wants a choice kept must call RecordControl.
    /// </summary>
    private readonly ActionControlRecorder actionControlRecorder = new([]);

    public RandomGeneratorByFixedSeed? RandomGenerator { get; private set; }

    public void SetRandomGenerator(RandomGeneratorByFixedSeed randomGenerator) => RandomGenerator = randomGenerator;

    public void SetAuto() => actionControlSwitcher.IsAuto = true;

    public void SetManual() => actionControlSwitcher.IsAuto = false;

    public IControlRecorder ActionControlRecorder() => actionControlRecorder;

    public ActiveSkill? GetUnitActionAtCurrentTurn(Unit caller, List<ActiveSkill> skills) =>
        actionControlSwitcher.Get().GetUnitActionAtCurrentTurn(caller, skills);
}
