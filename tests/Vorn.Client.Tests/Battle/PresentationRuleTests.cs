/*
 * Pins rules of battle presentation by calling BattleTimeline, SkillEffectLookup and Formation
 * directly with small tables of input. No screen, scene or session is set up, so the cases share
 * no state and can run in any order. The rows are the specification: a changed row means a change
 * in what players see.
 */
using ClientDataContainer;
using Vorn.Client.Scenes.BattleScene;

namespace Vorn.Client.Tests.Battle;

public sealed class PresentationRuleTests
{
    /// <summary>
    /// The speed is the larger of two needs, and the duration is divided by it with the fraction
    /// dropped: 1000 / 1.5 gives 666. Two waiting turns give 4 even without double speed.
    /// </summary>
    [Theory]
    [InlineData(0, false, 1000, 1f)]
    [InlineData(0, true, 666, 1.5f)]
    [InlineData(1, true, 500, 2f)]
    [InlineData(2, false, 250, 4f)]
    public void Whoever_lags_behind_the_server_hurries(int waitingTurns, bool isDoubleSpeed, int duration, float speed) =>
        Assert.Equal((duration, speed), BattleTimeline.Hasten(1000, waitingTurns, isDoubleSpeed));

    /// <summary>
    /// Order matters: Sleep before Stun shows both, but Stun before Sleep leaves Sleep as an icon.
    /// A second Poison becomes an icon too.
    /// </summary>
    [Theory]
    [InlineData("Stun Sleep", "Stun", "Sleep")]
    [InlineData("Sleep Stun", "Sleep Stun", "")]
    [InlineData("Poison Burning", "Poison Burning", "")]
    [InlineData("Poison Poison", "Poison", "Poison")]
    [InlineData("Sleep Stun Restrict", "Stun", "Sleep Restrict")]
    public void A_state_that_comes_after_a_stronger_one_only_gets_an_icon(string states, string shown, string icons)
    {
        var (execution, except) = SkillEffectLookup.CheckDuplicateSkillEffects([.. states.Split(' ').Select(static state => new SkillsEffectsTemplate
        {
            Effect = { Type = SkillEffectType.AbnormalState },
            AbnormalStataRef = new SkillsEffectsAbnormalStateTemplate { Type = Enum.Parse<AbnormalStateType>(state) },
        })]);

        Assert.Equal(shown, string.Join(' ', execution.Select(static effect => effect.GetAbnormalStateTemplate()!.Type)));
        Assert.Equal(icons, string.Join(' ', except.Select(static state => state.Type)));
    }

    /// <summary>
    /// Place 1 is preferred, then 0. With 0, 1 and 2 taken the answer is 3, beyond the usual
    /// places, instead of a refusal.
    /// </summary>
    [Theory]
    [InlineData(new int[0], 1)]
    [InlineData(new[] { 0 }, 1)]
    [InlineData(new[] { 1 }, 0)]
    [InlineData(new[] { 2 }, 1)]
    [InlineData(new[] { 0, 2 }, 1)]
    [InlineData(new[] { 2, 1 }, 0)]
    [InlineData(new[] { 0, 2, 1 }, 3)] // called ones ask nobody whether there is room
    public void Who_comes_to_a_cell_takes_a_free_place(int[] taken, int place) => Assert.Equal(place, Formation.ChooseSlot([.. taken]));

    /// <summary>
    /// Unlike a single arrival, a group gets all its places or none: with 0 and 1 taken, one unit
    /// gets 2 but two units get nothing.
    /// </summary>
    [Theory]
    [InlineData(new int[0], 2, new[] { 1, 0 })]
    [InlineData(new[] { 1 }, 2, new[] { 0, 2 })]
    [InlineData(new[] { 2 }, 2, new[] { 0, 1 })]
    [InlineData(new[] { 0, 1 }, 1, new[] { 2 })]
    [InlineData(new[] { 0, 1 }, 2, new int[0])]
    public void Who_is_swept_along_gets_a_place_beside_those_who_stand_there(int[] taken, int count, int[] places) =>
        Assert.Equal(places, Formation.ChooseSlotsOfPulled([.. taken], count).Take(count));
}
