/*
 * Turns abnormal states into the pose of a unit. Rest asks FindStrongestPose which of the unit's
 * states wins, hands it to TakePose and falls back to idling when there is no pose for it.
 */
using ClientDataContainer;
using GameContents.Battle.Units;
using Vorn.Client.Scenes.BattleScene.Field;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>How somebody stands who cannot fight.</summary>
internal static class Poses
{
    /// <summary>
    /// Returns whether a pose was taken; for types without one the unit is left as it stands, and
    /// the caller decides what to do.
    /// </summary>
    public static bool TakePose(UnitData unitData, AbnormalStateType type)
    {
        switch (type)
        {
            case AbnormalStateType.Stun:
                unitData.GetUnitHandler().Stun();
                return true;
            case AbnormalStateType.Freezing:
                unitData.GetUnitHandler().Freezing();
                return true;
            case AbnormalStateType.Sleep:
                unitData.GetUnitHandler().Sleep();
                return true;
            case AbnormalStateType.Restrict:
                unitData.GetUnitHandler().Restrict();
                return true;
            default:
                return false;
        }
    }

    /// <summary>Whoever was moved while asleep sleeps on.</summary>
    public static void Rest(UnitData unitData)
    {
        if (!TakePose(unitData, FindStrongestPose(unitData.Unit)))
            unitData.GetUnitHandler().Idle();
    }

    public static AbnormalStateType FindStrongestPose(Unit unit)
    {
        // None ranks 0 and only a higher rank replaces it, so states without a pose are passed
        // over and a unit without states gives None. With Restrict and Sleep the result is Sleep,
        // 2 over 1, in either order.
        var strongest = AbnormalStateType.None;
        foreach (var state in unit.GetAbnormalStates())
        {
            if (PoseRank(state.Type()) > PoseRank(strongest))
                strongest = state.Type();
        }

        return strongest;
    }

    /// <summary>Who sleeps in fetters is seen to sleep, while a skill that does both shows the fetters.</summary>
    private static int PoseRank(AbnormalStateType type) => type switch
    {
        AbnormalStateType.Stun => 4,
        AbnormalStateType.Freezing => 3,
        AbnormalStateType.Sleep => 2,
        AbnormalStateType.Restrict => 1,
        _ => 0,
    };
}
