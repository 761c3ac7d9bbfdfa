/*
 * Keeps the state of a story game that outlasts one round: the retries left, what a retry pays out
 * and which star missions are met. The constructor fills the lives and groups the missions by
 * condition type. Each public Complete method passes on one fact, and a shared private method
 * marks the missions of that type whose test accepts it. CheckAllRoundFinished starts the final
 * check once the last round is won, while its battle can still be read. Retrying depends on order:
 * RetryRound clears the reserved amounts, and the payout needs a built round.
 */
using ClientDataContainer;
using GameContents.Story;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace GameContents.Battle;

// A story stage: three lives, one revive for gems, three star missions.
public sealed partial class GameManager
{
    /// <summary>
    /// With 3, BaseStageId gives lesson 1, BaseStageId + 2 gives lesson 3 and BaseStageId + 3 gives
    /// 0 again.
    /// </summary>
    private const int Lessons = 3;

    /// <summary>
    /// The value is a list because a stage may hold two missions of one type, for example two
    /// different heroes to use.
    /// </summary>
    private readonly Dictionary<StarCondition, List<StarConditionChecker>> starConditions = [];
    private int currentLifes;
    private int currnetGemReviveChances;
    private int reservedReviveGold;
    private int reservedReviveExperience;
    private int madeCountOf2LevelItem;
    private int madeCountOf3LevelItem;
    /// <summary>
    /// CheckAllRoundFinished may be asked every frame after the win, so this keeps the final check
    /// from running again.
    /// </summary>
    private bool checkedStarConditions;

    /// <summary>The first stages teach how to play. Which of these lessons this game is, from 1; 0 for every other game.</summary>
    public int Lesson =>
        GameMode == GameMode.PVEStory && StageNo is >= Consts.BaseStageId and < Consts.BaseStageId + Lessons ? StageNo - Consts.BaseStageId + 1 : 0;

    public int GetCurrentLifes() => currentLifes;

    public int GetCurrentGemReviveChances() => currnetGemReviveChances;

    public int GetRevivedGold() => reservedReviveGold;

    public int GetReviveExperience() => reservedReviveExperience;

    private void CreateStarConditionCheckers(int stageNo)
    {
        // Any count but three leaves the dictionary empty, so all stars stay unfinished.
        // GetCompletedStarConditions relies on this, since it writes into exactly three places.
        var missions = TemplateContainer<StagesTemplate>.Find(stageNo).StarCondition;
        if (missions.Count != 3)
        {
            Log.AssertAndError("invalid star condition");
            return;
        }

        for (var index = 0; index < missions.Count; index++)
        {
            if (!starConditions.TryGetValue(missions[index].Type, out var checkers))
                starConditions.Add(missions[index].Type, checkers = []);
            // The index keeps the mission's place in the stage, which grouping by type would lose.
            checkers.Add(new StarConditionChecker(missions[index], index));
        }
    }

    /// <summary>The last life is never spent: whoever has one left must pay with gems.</summary>
    public void DecreaseCurrentLifeOrChances()
    {
        // Three lives go 3, 2, 1; the next loss takes the gem revive, and one more only logs an
        // error and leaves the reserved amounts as they were.
        if (currentLifes >= 2)
        {
            currentLifes--;
        }
        else if (currnetGemReviveChances >= 1)
        {
            currnetGemReviveChances--;
        }
        else
        {
            Log.AssertAndError("invalid state");
            return;
        }

        // Round counts from 0, so a retry in the first round reserves 100 gold and 50 experience,
        // in the fifth 500 and 250. The amounts replace earlier ones and don't add up.
        reservedReviveGold = 100 * (Round + 1);
        reservedReviveExperience = 50 * (Round + 1);
    }

    public void InitializeReservedReviveGoldAndExperience()
    {
        reservedReviveGold = 0;
        reservedReviveExperience = 0;
    }

    /// <summary>Hands out what makes the next try easier than the last.</summary>
    public void GiveAssetsForRetrying()
    {
        // Without a built round there is no battle and nobody gets anything. The amounts aren't
        // cleared here, so a second call pays again.
        foreach (var hero in GetFirstBattle()?.GetAllAllyUnits() ?? [])
        {
            hero.ItemInfo.IncreaseGold(reservedReviveGold, canIncrease: false);
            hero.IncreaseExp(reservedReviveExperience);
        }
    }

    /// <summary>Reopens a lost stage; the round that was lost is built again.</summary>
    public void RetryRound()
    {
        InitializeReservedReviveGoldAndExperience();
        // EndGameOrAdvance doesn't raise Round when the game ends, so it still points at the lost
        // round.
        AllRoundFinished = false;
    }

    public void IncreaseMadeCountOf2LevelItem() => madeCountOf2LevelItem++;

    public void IncreaseMadeCountOf3LevelItem() => madeCountOf3LevelItem++;

    /// <summary>
    /// The mission's value is a minimum: a set of level 3 also meets a mission that asks for 2.
    /// </summary>
    public void CompleteMaterialSet(MaterialType material, int level) =>
        Complete(StarCondition.MadeSet, mission => mission.Material == material && mission.Value <= level);

    public void CompleteRaceSet(RaceType race, int level) =>
        Complete(StarCondition.MadeSet, mission => mission.Race == race && mission.Value <= level);

    public void Complete(StarCondition type) => Complete(type, _ => true);

    public void CompleteBySpecificSkill(int skillTemplateId) =>
        Complete(StarCondition.UsedSpecificSkill, mission => mission.SkillConditionalRef.Id == skillTemplateId);

    public void Complete2LevelItems(int count) => Complete(StarCondition.Make2LevelItems, mission => mission.Value <= count);

    public void Complete3LevelItems(int count) => Complete(StarCondition.Make3LevelItems, mission => mission.Value <= count);

    /// <summary>
    /// Here the value is an upper limit: with 10, a win in turn 8 counts and one in turn 11
    /// doesn't.
    /// </summary>
    public void CompleteClearLastRoundByTurn(int turn) =>
        Complete(StarCondition.ClearLastRoundByTurn, mission => mission.Value >= turn);

    public void CompleteUsedHero(List<(int TemplateId, int ExternalLevel)> heroes) => Complete(
        StarCondition.UsedHero,
        mission => heroes.Exists(hero => hero.TemplateId == mission.CharacterConditionalRef.Id && hero.ExternalLevel >= mission.Value));

    private void Complete(StarCondition type, Predicate<StagesTemplate.CStarCondition> isFulfilled)
    {
        // A type that the stage doesn't ask for yields an empty list. A mission once met stays
        // met, through retries too.
        foreach (var checker in starConditions.GetValueOrDefault(type, []))
        {
            if (isFulfilled(checker.StarCondition))
                checker.SetCompleted();
        }
    }

    /// <summary>Looks at the won last round, once per game.</summary>
    public void CompleteFinishedStarConditions()
    {
        // Without a battle the flag stays unset, so a later call can still do the check.
        if (checkedStarConditions || GetFirstBattle() is not { } battle)
            return;

        checkedStarConditions = true;
        Complete(StarCondition.Clear);
        CompleteUsedHero(blueTeamPlayers.ConvertAll(player => (player.InitialBaseData.TemplateId, GetExternalLevel(player.InitialBaseData))));
        if (currentLifes == Consts.MaxStoryLife)
            Complete(StarCondition.LoseNoLife);
        CompleteClearLastRoundByTurn(battle.CurrentTurn);
        foreach (var skill in battle.GetAllUnitsInBattle().SelectMany(unit => unit.GetAllSkills()))
            CompleteBySpecificSkill(skill.GetTemplateId());
        Complete2LevelItems(madeCountOf2LevelItem);
        Complete3LevelItems(madeCountOf3LevelItem);
    }

    private static int GetExternalLevel(CharacterData hero) => CharacterStatHelper.Instance.GetExternalLevel(
        new CharacterUpgradedData(hero.TemplateId, hero.IncreasedExp, hero.IncreasedExp, [], new SkillAlignmentInfo(), []));

    /// <summary>The stage's three stars in their order.</summary>
    public List<StageStar> GetCompletedStarConditions()
    {
        List<StageStar> stars = [new(), new(), new()];
        foreach (var checker in starConditions.Values.SelectMany(checkers => checkers))
            stars[checker.StarConditionIndex].Completed = checker.Completed;
        return stars;
    }

    public bool IsLastRoundOfStory() => IsLastRoundOfStory(Round);

    /// <summary>
    /// Rounds count from 0: with five entries in Enemy, round 4 is the last.
    /// </summary>
    public bool IsLastRoundOfStory(int round) => TemplateContainer<StagesTemplate>.Find(StageNo).Enemy.Count == round + 1;

    public bool IsBossRoundOfStory() => IsBossRoundOfStory(Round);

    /// <summary>
    /// A round outside the list counts as no boss round instead of throwing.
    /// </summary>
    public bool IsBossRoundOfStory(int round) =>
        TemplateContainer<StagesTemplate>.Find(StageNo).EnemyConditionalRef.ElementAtOrDefault(round) is { IsBossRound: true };
}
