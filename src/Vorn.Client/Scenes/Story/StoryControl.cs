using ClientDataContainer;
using GameContents.Battle.Items;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;

namespace Vorn.Client;

/// <summary>The campaign as the player has come through it: chapters of five stages, each of which opens the next.</summary>
public static class StoryControl
{
    public const int StageInChapter = 5;

    /// <summary>The last stage to which the finger leads a new player.</summary>
    private const int LastGuidedStageId = 1003;

    private static bool isSending;

    public static OpenScreen<StorySceneUI> StorySceneUI { get; } = new();

    /// <summary>Where the chapter begins that the map shows.</summary>
    public static int FirstStageId { get; set; } = Consts.BaseStageId;

    private static UserInfo User => UserInfo.Instance;

    public static void Reset()
    {
        FirstStageId = Consts.BaseStageId;
        isSending = false;
    }

    // Chapters and stages

    public static int GetFirstStageId(int currentChapterIndex) => StageInChapter * currentChapterIndex + Consts.BaseStageId;

    /// <summary>Its chapter and its place there, such as 2-3.</summary>
    public static string GetStageNumber(int stageId)
    {
        var (chapter, level) = Math.DivRem(stageId - Consts.BaseStageId, StageInChapter);
        return $"{chapter + 1}-{level + 1}";
    }

    public static bool Exists(int stageId) => !TemplateContainer<StagesTemplate>.Find(stageId).IsInvalid();

    /// <summary>One star is enough, whichever it is.</summary>
    public static bool IsOpenNextChapterOrStage(int stageID) => User.GetStageStars(stageID).Stars.Exists(static star => star.Completed);

    /// <summary>
    /// The stage that a new player should begin next; null for everybody who has seen how heroes rise, and knows the way.
    /// </summary>
    public static int? GetGuidedStage()
    {
        var next = Consts.BaseStageId + StageStars.GetStageProgress(User.StageStars);
        return User.FirstHeroId == 0 || next > LastGuidedStageId || (next == LastGuidedStageId && User.LocalUserData.FirstUpgradeExplanation) ? null : next;
    }

    // Missions

    public static void UpdateMission(StagesTemplate stagesTemplate, StageStars stageStars, IReadOnlyList<StageClearMissionData> stageClearMissionDatas)
    {
        for (var i = 0; i < stagesTemplate.StarCondition.Count; i++)
        {
            stageClearMissionDatas[i].Setup(stagesTemplate.StarCondition[i]);
            stageClearMissionDatas[i].SetAnimation(stageStars.Stars[i].Completed);
        }

        AppsFlyerManager.SendEvent(
            AppsFlyerManager.EventType.Campaign_Mission_Clear, Write(User.GetCurrentChapterIndex() + 1), Write(ReadyControl.SelectStageLevel + 1),
            Write(stageStars.Stars.Count(static star => star.Completed)));
    }

    internal static string Write(int number) => number.ToString(System.Globalization.CultureInfo.InvariantCulture);

    public static string GetReadyStarConditionString(StagesTemplate.CStarCondition condition)
    {
        object[]? arguments = condition.Type switch
        {
            StarCondition.Clear or StarCondition.LoseNoLife => [],
            StarCondition.UsedHero => [condition.Value, NameOf(condition.CharacterConditionalRef)],
            StarCondition.MadeSet => DescribeSet(condition),
            StarCondition.Make2LevelItems or StarCondition.Make3LevelItems or StarCondition.ClearLastRoundByTurn => [condition.Value],
            StarCondition.UsedSpecificSkill =>
                [NameOf(condition.CharacterConditionalRef), condition.SkillConditionalRef.IsInvalid() ? "" : condition.SkillConditionalRef.NameConditionalRef.Get()],
            _ => null,
        };
        if (arguments is not null)
            return StringsHelper.GetStarConditionMessage(condition.Type, arguments);

        Log.Error($"cannot handle condition {condition.Type}");
        return "";
    }

    private static string NameOf(CharactersTemplate hero) => hero.IsInvalid() ? "" : hero.NameRef.Get();

    private static object[] DescribeSet(StagesTemplate.CStarCondition condition) => condition switch
    {
        { Material: not MaterialType.Max and var material, Value: var level } =>
            [StringsTemplate.GetMaterial(material), level, GetItemCountForMaterialSetLevel(material, level)],
        { Race: not RaceType.Max and var race, Value: var level } => [StringsTemplate.GetRace(race), level, GetItemCountForRaceSetLevel(race, level)],
        _ => ["", condition.Value, 0],
    };

    public static int GetItemCountForMaterialSetLevel(MaterialType material, int level) =>
        GetItemCount(ItemInfoForBattle.MaterialSetLevelChecker[(int)material], level, material);

    public static int GetItemCountForRaceSetLevel(RaceType race, int level) => GetItemCount(ItemInfoForBattle.RaceSetLevelChecker[(int)race], level, race);

    private static int GetItemCount(ItemSetInfo[] steps, int level, Enum set)
    {
        foreach (var step in steps)
        {
            if (step.Level == level)
                return step.MatchCount;
        }

        Log.Error($"cannot find count of item {set}");
        return 0;
    }

    // Clears that the servers have still to hear of

    /// <summary>A star that was earned counts at once, and stays: the server is told until it has heard.</summary>
    /// <returns>Whether the stage was won for the first time.</returns>
    public static bool ReportClear(StageStars earned)
    {
        var isFirstTime = Merge(User.StageStars, earned);
        QuestControl.QuestRefreshAsync(PeriodicQuestType.DoStory); // first, to be saved with the star
        User.LocalUserData.UnsentClears.Add(new UnsentClear(User.LocalUserData.AccountName, earned));
        User.SaveUserData();
        SendClears();
        return isFirstTime;
    }

    /// <summary>In the order in which they were won, as each opens the next.</summary>
    public static async void SendClears()
    {
        if (isSending || !User.IsLogin())
            return;

        isSending = true;
        while (NextUnsentClear() is { } clear)
        {
            var isRefused = false;
            var answer = await Servers.AskQuietly(new ClearStory(clear.Stars), refused =>
            {
                isRefused = true;
                Prompts.TellRefusal("[StoryControl] SendClears() response : ", refused);
            });
            if (answer is null && !isRefused)
                break; // the next scene asks again

            if (answer?.FirstMatch is { } match && clear.AccountName == User.LocalUserData.AccountName)
                TournamentControl.TakeMatch(match);
            User.LocalUserData.UnsentClears.Remove(clear);
            User.SaveUserData();
            StorySceneUI.Current?.UpdateMail();
        }

        isSending = false;
    }

    /// <summary>Another account may have played here before.</summary>
    private static UnsentClear? NextUnsentClear() =>
        User.LocalUserData.UnsentClears.Find(static clear => clear.AccountName == User.LocalUserData.AccountName);

    /// <summary>It brings the stars that the server knows; what it hasn't heard of yet comes on top.</summary>
    public static void TakeLogin(LoginResponse login, LoginNews news)
    {
        foreach (var clear in User.LocalUserData.UnsentClears)
        {
            if (clear.AccountName == User.LocalUserData.AccountName)
                Merge(User.StageStars, clear.Stars);
        }

        SendClears();
    }

    /// <summary>Both records of the stage know all its stars afterwards.</summary>
    /// <returns>Whether the stage was won for the first time.</returns>
    public static bool Merge(List<StageStars> known, StageStars earned)
    {
        if (known.Find(stage => stage.TemplateId == earned.TemplateId) is not { } stored)
        {
            known.Add(earned);
            return true;
        }

        foreach (var (old, star) in stored.Stars.Zip(earned.Stars))
            old.Completed = star.Completed = old.Completed || star.Completed;
        return false;
    }
}
