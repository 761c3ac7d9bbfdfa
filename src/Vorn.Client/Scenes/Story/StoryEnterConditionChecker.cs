/*
 * Decides whether a stage's enter condition is met and, if not, prepares the way to meet it.
 * CanEnter picks the hero that the condition is about, has IsMet compare the player's data with
 * it, and on a failure calls PointAtHero and builds the message. The data are read afresh at each
 * call, and no answer is kept. What it does write is DeckControl.ReservedIndicatingHeroId.
 */
using ClientDataContainer;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;

namespace Vorn.Client;

/// <summary>What the player must have done elsewhere in the game before a stage opens.</summary>
public sealed class StoryEnterConditionChecker : PlayerSingleton<StoryEnterConditionChecker>
{
    public const int FullSkillSet = 6;

    private static UserInfo User => UserInfo.Instance;

    /// <returns>Whether it is open, and if not, what is missing.</returns>
    public (bool CanEnter, string Failure) CanEnter(StagesTemplate stage)
    {
        var condition = stage.EnterCondition;
        // CurrentHeroOverStar is about whoever plays this stage's chapter; the other types take
        // the hero in the condition. The Id is read below for every type, so a template has to be
        // there even where no hero matters.
        var hero = condition.Type == StageEnterCondition.CurrentHeroOverStar
            ? TemplateContainer<CharactersTemplate>.Find(StoryProcessor.GetMainHeroId(stage))
            : condition.CharacterConditionalRef;
        if (IsMet(condition, hero.Id))
            return (true, "");

        PointAtHero(condition.Type, hero.Id);
        // The arguments go in this order, the value before the name.
        return (false, StringsHelper.GetEnterConditionFailureMessage(condition.Type, condition.Type switch
        {
            StageEnterCondition.HeroOverStar or StageEnterCondition.CurrentHeroOverStar => [condition.Value, hero.NameRef.Get()],
            StageEnterCondition.LabyrinthStageClear or StageEnterCondition.ArenaPointOver => [condition.Value],
            _ => [],
        }));
    }

    private static bool IsMet(StagesTemplate.CEnterCondition condition, int heroId)
    {
        var resources = User.UserResourceData;
        switch (condition.Type)
        {
            case StageEnterCondition.None:
                return true;
            case StageEnterCondition.HeroOverStar or StageEnterCondition.CurrentHeroOverStar:
                // A hero whom the player doesn't own gives null here, and the condition isn't met.
                return User.GetCharacterUpgradedData(heroId) is { } hero && CharacterStatHelper.Instance.GetExternalLevel(hero) >= condition.Value;
            case StageEnterCondition.ArenaPlay:
                return resources.Win >= 1 || resources.Lose >= 1;
            case StageEnterCondition.LabyrinthPlay:
                return resources.HighestPveRecord >= 1;
            case StageEnterCondition.LabyrinthStageClear:
                return resources.HighestPveRecord >= condition.Value;
            case StageEnterCondition.ArenaPointOver:
                return resources.HighestTrophyPoint >= condition.Value;
            case StageEnterCondition.ChangeNickname:
                return User.NicknameChanged;
            case StageEnterCondition.JoinedClan:
                return User.ClanMemberInfo is { ClanName.Length: > 0 };
            case StageEnterCondition.EquippedAnySkin:
                return User.CharacterUpgradedDatas.Exists(static hero => hero.Skins.Exists(static skin => skin.Equipped));
            case StageEnterCondition.EquippedAnySkill:
                // One hero alone must fill six slots, and a -1 isn't counted. Five skills and a -1
                // make 5 and don't pass, nor do six skills spread over two heroes.
                return User.CharacterUpgradedDatas.Exists(static hero => hero.SkillAlignmentInfo.SkillTemplateIds.Count(static id => id != -1) >= FullSkillSet);
            case StageEnterCondition.TournamentPlayed:
                return User.TournamentParticipatedCount >= 1;
            case StageEnterCondition.TournamentFirstDone:
                // Without a record the left side compares null with 1, which is false, so the
                // current point decides.
                return User.TournamentUserRecord?.UserData.Point >= 1 || User.TournamentCurrentPoint >= 1;
            default:
                Log.Error($"cannot verify type {condition.Type}");
                return false;
        }
    }

    /// <summary>The finger that leads out of here will look for this hero in the deck editor.</summary>
    private static void PointAtHero(StageEnterCondition type, int heroId)
    {
        // Null keeps the hero that was reserved before, be it that the type has no arm or that
        // nobody has a skin or six skills.
        DeckControl.ReservedIndicatingHeroId = type switch
        {
            StageEnterCondition.HeroOverStar or StageEnterCondition.CurrentHeroOverStar => heroId,
            StageEnterCondition.EquippedAnySkin => FindHeroWithSkin()?.TemplateId,
            StageEnterCondition.EquippedAnySkill => FindHeroWithSixSkills()?.TemplateId,
            _ => null,
        } ?? DeckControl.ReservedIndicatingHeroId;
    }

    /// <summary>
    /// Asks for a skin that is owned, not one that is worn, so it finds a hero with whom the
    /// condition can be met.
    /// </summary>
    public static CharacterUpgradedData? FindHeroWithSkin() => User.CharacterUpgradedDatas.Find(static hero => hero.Skins.Count > 0);

    /// <summary>
    /// Counts the skills owned, where IsMet counts the slots filled.
    /// </summary>
    public static CharacterUpgradedData? FindHeroWithSixSkills() => User.CharacterUpgradedDatas.Find(static hero => hero.Skills.Count >= FullSkillSet);
}
