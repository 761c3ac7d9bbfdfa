/*
 * Checks which skill sets DeckControl.FindFault refuses when a skill is dropped into a slot, and
 * with which message. The rows of Drops feed the theory, while two facts cover a skill that counts
 * twice and a hero with too few skills. MakeHero builds the hero from its template, so the ids
 * used here must agree with the template data.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client.Tests.Scenes.Heroes;

public class SkillSetTests
{
    private const int Magician = 1001;
    private const int Clown = 1013;

    private const int Great = Consts.UltimateDoubleEquippableLevel;

    // The Magician's skills: base attacks 1010 and 1133, active 1011, ultimates 1012 and 1134, all others passive.
    private static readonly int[] Full = [1010, 1011, 1012, 1013, 1014, 1015];
    /// <summary>
    /// Slot 5 is empty, which -1 stands for.
    /// </summary>
    private static readonly int[] OneEmpty = [1010, 1011, 1012, 1013, 1014, -1];

    /// <summary>
    /// The slot counts from zero, and a null message means that the drop is allowed. With one
    /// passive skill left, 1134 replaces 1014 in slot 4 and only 1013 stays passive; the grade
    /// Great rules out the second ultimate as the reason.
    /// </summary>
    public static TheoryData<string, int[], int, int, int, Message?> Drops => new()
    {
        { "a base attack for a base attack", Full, 1133, 0, 1, null },
        { "a passive skill for the active one", Full, 1135, 1, 1, null },
        { "a passive skill into an empty place", OneEmpty, 1135, 5, 1, null },
        { "onto its own place", Full, 1013, 3, 1, Message.CharacterSkillAlreadyNotice },
        { "from another place", Full, 1013, 0, 1, Message.CharacterSkillAlreadyNotice },
        { "no base attack left", Full, 1135, 0, 1, Message.CharacterSkillBaseSkillNotice },
        { "a second base attack", OneEmpty, 1133, 5, 1, Message.CharacterSkillBaseSkillNotice },
        { "one passive skill left", OneEmpty, 1134, 4, Great, Message.CharacterSkillPassiveNotice },
        { "no ultimate left", Full, 1135, 2, Great, Message.CharacterSkillUltimateSkillNotice },
        { "a second ultimate too early", Full, 1134, 1, Great - 1, Message.CharacterSkillUltimateSkillNotice },
        { "a second ultimate", Full, 1134, 1, Great, null },
    };

    [Theory]
    [MemberData(nameof(Drops))]
    public void A_set_that_cannot_fight_is_refused_with_its_reason(string drop, int[] set, int skill, int slot, int grade, Message? fault)
    {
        using var client = new ClientScreen();
        // Compared inside Assert.True so that a failure prints the name of the drop.
        Assert.True(fault == DeckControl.FindFault(MakeHero(Magician, grade), set, skill, slot), drop);
    }

    [Fact]
    public void A_passive_ultimate_is_both()
    {
        using var client = new ClientScreen();
        Assert.Null(DeckControl.FindFault(MakeHero(Clown, grade: 1), [1088, 1089, 1090, 1091, -1, -1], 1170, 2));
    }

    [Fact]
    public void A_hero_with_five_skills_has_nothing_to_choose_from()
    {
        using var client = new ClientScreen();
        var hero = MakeHero(Magician, grade: 1);
        hero.Skills.RemoveRange(5, hero.Skills.Count - 5);
        // 1010 already lies in slot 0, which would otherwise give CharacterSkillAlreadyNotice, so
        // the number of skills has to be judged first.
        Assert.Equal(Message.CharacterSkillSlotNotice, DeckControl.FindFault(hero, OneEmpty, 1010, 0));
        Assert.False(DeckControl.IsEquippableSkill(hero));
    }

    /// <summary>
    /// The hero is built with experience, so the grade is first turned into a total for this id.
    /// </summary>
    private static CharacterUpgradedData MakeHero(int id, int grade)
    {
        var skills = TemplateContainer<CharactersTemplate>.Find(id).Skills.ConvertAll(static skill => new CharacterSkill(skill.Id, false));
        return new CharacterUpgradedData(id, 0, CharacterStatHelper.Instance.GetTotalIncreasedExp(id, grade), skills);
    }
}
