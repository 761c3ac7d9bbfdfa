using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;

namespace Vorn.Client;

/// <summary>Everything that the player is granted comes through here: it joins what they own, and is shown to them.</summary>
public static class RewardControl
{
    private const int MAX_SKILL_SLOT_COUNT = 6;

    public static OpenScreen RewardBoxUI { get; } = new();

    public static OpenScreen RewardBoxInformationUI { get; } = new();

    /// <summary>The player is in a hurry: the presents come out of the box at once.</summary>
    public static bool IsSkip { get; set; }

    public static void Init()
    {
    }

    public static void Reset() => IsSkip = false;

    /// <summary>
    /// Takes over what the servers have granted: currencies, heroes and what belongs to them, the screens that show them,
    /// the level. To be called once for each answer; showing the presents is the next step.
    /// </summary>
    /// <param name="totals">The new amounts, where the answer names them. Without, the granted amounts are added.</param>
    public static void Receive(Rewards? rewards, Totals totals = default)
    {
        var user = UserInfo.Instance;
        var resources = user.UserResourceData;
        resources.Gold = totals.Gold ?? resources.Gold + (rewards?.Gold ?? 0);
        resources.Cash = totals.Cash ?? resources.Cash + (rewards?.Cash ?? 0);
        resources.PveCards = totals.PveCards ?? resources.PveCards + (rewards?.CardOfPve ?? 0);
        if (user.ClanMemberInfo is { } member)
        {
            member.ClanTotalPoint += rewards?.ClanPoint ?? 0;
            member.ClanPoint = totals.ClanPoint ?? member.ClanPoint + (rewards?.ClanPoint ?? 0);
        }

        SynchronizeRewards(rewards);
        MainControl.RefreshUserInformation();
        MainControl.RefreshProperty();
        user.CheckLevelUp();
    }

    /// <summary>Heroes, their pieces, skills and skins, and the first page of the decks.</summary>
    public static void SynchronizeRewards(Rewards? rewards)
    {
        if (rewards is null)
            return;

        var user = UserInfo.Instance;
        if (rewards.UpdatedDeckInfo is { } firstPage)
            user.SetFirstDeckPage(firstPage);
        foreach (var granted in rewards.CharacterRewardDatas)
            Grant(user, granted);
        SkinControl.RefreshSkins();
    }

    private static void Grant(UserInfo user, CharacterRewardData granted)
    {
        if (user.GetCharacterUpgradedData(granted.TemplateId) is not { } hero)
        {
            var skills = CharacterStatHelper.Instance.MakeDefaultCharacterSkills(granted.TemplateId) ?? [];
            user.AddCharacterUpgradedData(hero = new CharacterUpgradedData(granted.TemplateId, 0, 0, skills));
        }

        hero.EarnedExp += granted.Exp;
        if (!TemplateContainer<SkillsTemplate>.Find(granted.AcquiredSkill).IsInvalid())
            hero.Skills.Add(new CharacterSkill(granted.AcquiredSkill, hero.SkillAlignmentInfo.SkillTemplateIds.Count < MAX_SKILL_SLOT_COUNT));
        if (!TemplateContainer<SkinsTemplate>.Find(granted.AcquiredSkin).IsInvalid())
            hero.Skins.Add(new Skin(granted.AcquiredSkin, false));
    }

    /// <summary>Shows the presents, one after the other.</summary>
    public static void Reveal(Rewards rewards) =>
        JinterUIManager.ShowAlert(StringsHelper.GetMessage(StringsHelper.Message.Reward), rewards.Gold, 0, 0, null);

    public static void OpenRewardBox() =>
        ComingSoonUI.Open(StringsHelper.GetMessage(StringsHelper.Message.DungeonReward), AtlasControl.GetCommonIcon("ChestHeroic"));

    public static void ShowContents() => OpenRewardBox();

    /// <summary>What the player has after a grant or a purchase, by the servers' count.</summary>
    public readonly record struct Totals(int? Gold = null, int? Cash = null, int? PveCards = null, int? ClanPoint = null);
}
