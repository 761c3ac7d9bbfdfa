using ClientDataContainer;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using TutorialMessage = Vorn.Client.UI.StringsHelper.TutorialMessage;

namespace Vorn.Client;

/// <summary>Before a stage: who goes there. The dice choose companions from the player's deck, anew on each visit.</summary>
public static class ReadyControl
{
    private const int DefaultSkillViewChapter = 3;
    private const int None = -1;
    private const int FirstStageWithCompanions = Consts.BaseStageId + 2;

    /// <summary>The first is the main hero; the others are -1 until the dice have chosen them.</summary>
    private static readonly int[] ParticipationCharacters = [None, None, None];

    /// <summary>Sent away in this visit. They don't come back.</summary>
    private static readonly List<int> TombCharacters = [];

    private static int diceCount;

    public static OpenScreen<ReadySceneUI> ReadySceneUI { get; } = new();

    /// <summary>The chosen stage's place in the chapter that the map shows.</summary>
    public static int SelectStageLevel { get; set; }

    public static IReadOnlyList<int> GetParticipationCharacters() => ParticipationCharacters;

    private static UserInfo User => UserInfo.Instance;

    public static void Reset()
    {
        SelectStageLevel = diceCount = 0;
        Array.Fill(ParticipationCharacters, None);
        TombCharacters.Clear();
    }

    public static void Init()
    {
        var stage = GetStagesTemplate();
        diceCount = stage.HeroCount == 1 ? 0 : User.UserResourceData.DiceCount;
        TombCharacters.Clear();
        Array.Fill(ParticipationCharacters, None);
        ParticipationCharacters[0] = StoryProcessor.GetMainHeroId(stage);
        StoryProcessor.Instance.Character2 = StoryProcessor.Instance.Character3 = null;
        if (stage.Id != FirstStageWithCompanions || User.LocalUserData.First3HeroReadyExplanation)
            return;

        User.SetFirstStageExplanation(true);
        Prompts.Explain(TutorialMessage.First3HeroExplanation1, TutorialMessage.First3HeroExplanation3, CampaignStageTutorialUI.BoardOverRounds);
    }

    public static StagesTemplate GetStagesTemplate() => TemplateContainer<StagesTemplate>.Find(StoryControl.FirstStageId + SelectStageLevel);

    public static CharactersTemplate GetChapterCharacter() => TemplateContainer<CharactersTemplate>.Find(ParticipationCharacters[0]);

    /// <summary>New players look at what their hero can do, others at who could come along.</summary>
    public static bool IsCharacterSkillViewChapter() => GetStagesTemplate().Stage < DefaultSkillViewChapter;

    public static void EnterStage() => StoryProcessor.Instance.StartStoryBattle(GetStagesTemplate());

    // The dice

    /// <summary>Whom they can still choose.</summary>
    public static List<int> GetCanSelectDecks() =>
        [.. User.Deck.Where(static id => id != None && !ParticipationCharacters.Contains(id) && !TombCharacters.Contains(id))];

    public static int GetDiceCount() => Math.Min(diceCount, GetCanSelectDecks().Count);

    /// <summary>The last die is kept for a place that is still empty.</summary>
    public static bool IsCanRollDice(int index) => index > 0 && GetDiceCount() switch
    {
        0 => false,
        1 => ParticipationCharacters[index] == None || !ParticipationCharacters.Contains(None),
        _ => true,
    };

    /// <returns>Whether somebody else stands in the place now.</returns>
    public static bool MakeRandomPickCharacter(int index)
    {
        if (!IsCanRollDice(index))
            return false;

        var candidates = GetCanSelectDecks();
        var chosen = candidates[new RandomGeneratorByFixedSeed(TimeControl.Clock.GetLocalNow().Millisecond).GetRandom(candidates.Count)];
        if (!User.IsPremiumUser())
            diceCount--;
        if (ParticipationCharacters[index] != None)
            TombCharacters.Add(ParticipationCharacters[index]);
        ParticipationCharacters[index] = chosen;
        if (index == 1)
            StoryProcessor.Instance.Character2 = User.GetCharacterUpgradedData(chosen);
        else
            StoryProcessor.Instance.Character3 = User.GetCharacterUpgradedData(chosen);
        return true;
    }

    // The finger

    /// <summary>The place at which a new player is led to the dice; 0 when it is time to start, null for those who know the way.</summary>
    public static int? GetGuidedPlace() => GetStagesTemplate().Id switch
    {
        Consts.BaseStageId or Consts.SecondStageId => 0,
        FirstStageWithCompanions when StoryControl.GetGuidedStage() is not null => Math.Max(0, Array.IndexOf(ParticipationCharacters, None)),
        _ => null,
    };
}
