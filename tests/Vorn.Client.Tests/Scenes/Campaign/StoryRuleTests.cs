/*
 * Checks the campaign's rules without a server or a screen flow: when a stage opens, how dice fill
 * the team, who takes an empty place and how earned stars are merged. The constructor gives the
 * static UserInfo six heroes and a deck of them in the order of their ids, with the magician as
 * main hero, and the tests rely on that order. The controls and processors under test are static
 * or shared instances too, so the tests set the fields they need first.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Network.Player;

namespace Vorn.Client.Tests.Scenes.Campaign;

public sealed class StoryRuleTests : IDisposable
{
    private const int Fighter = 1000;
    private const int Magician = 1001;

    private readonly ClientScreen client = new();

    public StoryRuleTests()
    {
        User.FirstHeroId = Magician;
        // The index in this list follows the id: 0 is hero 1000 and 5 is hero 1005.
        User.CharacterUpgradedDatas = [.. new[] { Fighter, Magician, 1002, 1003, 1004, 1005 }.Select(static id => new CharacterUpgradedData(id, 0, 0, CharacterStatHelper.Instance.MakeDefaultCharacterSkills(id)!))];
        User.SetDeckInfo([new DeckInfo { Characters = [.. User.CharacterUpgradedDatas.Select(static hero => hero.TemplateId)] }]);
    }

    private static UserInfo User => UserInfo.Instance;

    public void Dispose() => client.Dispose();

    /// <summary>
    /// Each row holds a condition, its value and the deed that meets it. The deeds are delegates
    /// because they change the user, which may happen only after the stage was found closed.
    /// </summary>
    public static TheoryData<StageEnterCondition, int, Action> Conditions => new()
    {
        { StageEnterCondition.HeroOverStar, 2, static () => User.GetCharacterUpgradedData(Fighter)!.IncreasedExp = 10 },
        { StageEnterCondition.CurrentHeroOverStar, 2, static () => User.GetCharacterUpgradedData(Magician)!.IncreasedExp = 10 },
        { StageEnterCondition.ArenaPlay, 0, static () => User.UserResourceData.Lose = 1 },
        { StageEnterCondition.LabyrinthPlay, 0, static () => User.UserResourceData.HighestPveRecord = 1 },
        { StageEnterCondition.LabyrinthStageClear, 5, static () => User.UserResourceData.HighestPveRecord = 5 },
        { StageEnterCondition.ArenaPointOver, 100, static () => User.UserResourceData.HighestTrophyPoint = 100 },
        { StageEnterCondition.ChangeNickname, 0, static () => User.NicknameChanged = true },
        { StageEnterCondition.JoinedClan, 0, static () => User.ClanMemberInfo = new ClanMemberInfo { ClanName = "Foxes" } },
        { StageEnterCondition.EquippedAnySkin, 0, static () => User.CharacterUpgradedDatas[3].Skins = [new Skin(1, true)] },
        { StageEnterCondition.TournamentPlayed, 0, static () => User.TournamentParticipatedCount = 1 },
        { StageEnterCondition.TournamentFirstDone, 0, static () => User.TournamentCurrentPoint = 1 },
    };

    [Theory]
    [MemberData(nameof(Conditions))]
    public void A_stage_opens_when_its_condition_is_met(StageEnterCondition type, int value, Action meet)
    {
        // A stage made up for the test, with references to three heroes, so that only the
        // condition under test stands in the way. The skin in the conditions goes to the hero at
        // index 3, which is 1003, one of these three.
        var stage = new StagesTemplate
        {
            HeroConditionalRef = [.. new[] { Fighter, Magician, 1003 }.Select(TemplateContainer<CharactersTemplate>.Find)],
            EnterCondition = new() { Type = type, Value = value, CharacterConditionalRef = TemplateContainer<CharactersTemplate>.Find(Fighter) },
        };
        var (canEnter, failure) = StoryEnterConditionChecker.Instance.CanEnter(stage);
        // The refusal comes first; without it, a condition that is always met would pass as well.
        Assert.False(canEnter);
        Assert.NotEmpty(failure);
        meet();
        // An open stage comes with an empty reason.
        Assert.Equal((true, ""), StoryEnterConditionChecker.Instance.CanEnter(stage));
    }

    [Fact]
    public void The_last_die_is_kept_for_an_empty_place_and_nobody_sent_away_comes_back()
    {
        StoryControl.FirstStageId = 1000;
        ReadyControl.SelectStageLevel = 3;
        User.UserResourceData.DiceCount = 3;
        ReadyControl.Init();
        // Place 0 belongs to the main hero and can't be rolled.
        Assert.Equal((false, true, true), Rollable());
        // Holds whoever was in the team at some time. Add returns false for a hero seen before,
        // and that fails the roll.
        var known = new HashSet<int> { Magician };
        // The second roll sends the first hero away and leaves one die of three. Place 1 is taken
        // and place 2 empty, so only place 2 may still be rolled.
        Roll(1);
        Roll(1);
        Assert.Equal((false, false, true), Rollable());
        Roll(2);
        Assert.Equal((false, false, false), Rollable());
        // No die is left, so the roll itself has to refuse as well, not just the check before it.
        Assert.False(ReadyControl.MakeRandomPickCharacter(1));

        // A new start empties the rolled places, marked by -1, and must also clear the hero whom
        // the processor remembers.
        ReadyControl.Init();
        Assert.Equal([Magician, -1, -1], ReadyControl.GetParticipationCharacters());
        Assert.Null(StoryProcessor.Instance.Character2);

        void Roll(int place)
        {
            Assert.True(ReadyControl.MakeRandomPickCharacter(place));
            Assert.True(known.Add(ReadyControl.GetParticipationCharacters()[place]));
        }

        static (bool, bool, bool) Rollable() => (ReadyControl.IsCanRollDice(0), ReadyControl.IsCanRollDice(1), ReadyControl.IsCanRollDice(2));
    }

    [Fact]
    public void Empty_places_are_taken_by_the_first_others_of_the_deck()
    {
        var story = StoryProcessor.Instance;
        story.Character2 = User.GetCharacterUpgradedData(Fighter);
        story.SetPlayerInfo(Magician);
        // The fighter keeps the place already given. Going through the deck, 1000 and 1001 are in
        // the team, so 1002 is the first one free.
        Assert.Equal((Fighter, 1002), (story.Character2?.TemplateId, story.Character3?.TemplateId));
    }

    [Fact]
    public void An_earned_star_stays_earned()
    {
        List<StageStars> known = [];
        // The first merge adds the stage to the empty list and reports true.
        Assert.True(StoryControl.Merge(known, Stars(true, false, true)));
        var again = Stars(false, true, false);
        Assert.False(StoryControl.Merge(known, again));
        // Stars 1 and 3 were known and star 2 is new. Both the known list and the stars passed in
        // have to end with all three, so Merge writes to both sides.
        Assert.All([known[0], again], static stars => Assert.True(stars.Stars.TrueForAll(static star => star.Completed)));

        static StageStars Stars(params bool[] earned) => new() { TemplateId = 1000, Stars = [.. earned.Select(static star => new StageStar { Completed = star })] };
    }
}
