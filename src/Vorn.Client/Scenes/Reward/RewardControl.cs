using ClientDataContainer;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;

namespace Vorn.Client;

/// <summary>Everything that the player is granted comes through here: it joins what they own, and is shown to them.</summary>
public static class RewardControl
{
    private const string DUNGEON_REWARD = "PveBox";

    public static OpenScreen<RewardBoxUI> RewardBoxUI { get; } = new();

    public static OpenScreen<RewardBoxInformationUI> RewardBoxInformationUI { get; } = new();

    public static void Init()
    {
    }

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

        OpenPasses(user, rewards);
        SynchronizeRewards(rewards);
        MainControl.RefreshUserInformation();
        MainControl.RefreshProperty();
        user.CheckLevelUp();
    }

    /// <summary>From here on the paid line of each road can be walked, without another login.</summary>
    private static void OpenPasses(UserInfo user, Rewards? rewards)
    {
        if (rewards is null)
            return;

        if (rewards.UpdatedPremiumLeftSeconds > 0)
            user.LeftPremiumSeconds = rewards.UpdatedPremiumLeftSeconds;
        var passes = user.UserResourceData;
        passes.BattlePass = Math.Max(passes.BattlePass, rewards.UpdatedBattlePass);
        passes.BattlePassPve = Math.Max(passes.BattlePassPve, rewards.UpdatedBattlePassPve);
        passes.BattlePassPveScarecrow = Math.Max(passes.BattlePassPveScarecrow, rewards.UpdatedBattlePassPveScarecrow);
        passes.BattlePassPveDragon = Math.Max(passes.BattlePassPveDragon, rewards.UpdatedBattlePassPveDragon);
        passes.BattlePassPveGolem = Math.Max(passes.BattlePassPveGolem, rewards.UpdatedBattlePassPveGolem);
        if (rewards.UpdatedBattlePass != 0)
            TrophyControl.TrophyUI.Current?.RefreshPremiumDim();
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
    }

    private static void Grant(UserInfo user, CharacterRewardData granted)
    {
        if (user.GetCharacterUpgradedData(granted.TemplateId) is not { } hero)
        {
            if (CharacterStatHelper.Instance.MakeDefaultCharacterSkills(granted.TemplateId) is not { } skills)
                return; // a hero of a later version; the log names it

            user.AddCharacterUpgradedData(hero = new CharacterUpgradedData(granted.TemplateId, 0, 0, skills));
        }

        hero.EarnedExp += granted.Exp;
        if (TemplateContainer<SkillsTemplate>.Find(granted.AcquiredSkill) is var skill && !skill.IsInvalid())
        {
            Log.Trace($"[RewardControl] SynchronizeRewards : SkillData : {skill.StringId}");
            hero.Skills.Add(new CharacterSkill(granted.AcquiredSkill, hero.SkillAlignmentInfo.SkillTemplateIds.Count < Consts.MaxSkillCount));
        }

        if (!TemplateContainer<SkinsTemplate>.Find(granted.AcquiredSkin).IsInvalid())
            hero.Skins.Add(new Skin(granted.AcquiredSkin, false));
    }

    /// <summary>Shows the presents, one after the other.</summary>
    /// <param name="box">The name of the chest that they came in, for the player to open it.</param>
    public static void Reveal(Rewards rewards, string? box = null)
    {
        if (box is null && Present.ListOf(rewards).Count == 0)
            return;

        RewardBoxUI.Close();
        RewardBoxUI.Current = JinterUIManager.AddAbsoluteUI<RewardBoxUI>();
        RewardBoxUI.Current!.Setup(rewards, box);
    }

    /// <summary>The chest that labyrinth cards open.</summary>
    public static async void OpenRewardBoxAsync()
    {
        if (await Servers.Ask(new OpenPveCardBox(), "[RewardControl] OpenRewardBoxAsync() request : ") is not { } answer)
            return;

        Receive(answer.Rewards, new Totals(answer.UpdatedGold, answer.UpdatedCash, answer.UpdatedPveCard));
        if (MainControl.MainScene?.MainSceneUI.Current is { } lobby)
        {
            lobby.UpdateDungeonReward();
            lobby.RemoveLabyrinthTutorial();
        }

        Reveal(answer.Rewards, DUNGEON_REWARD);
    }

    public static void ShowContents() => ShowContents(StringsHelper.GetMessage(StringsHelper.Message.DungeonReward), DUNGEON_REWARD);

    /// <summary>What can be in a chest, and how likely.</summary>
    /// <param name="isForSale">Most are presents.</param>
    public static void ShowContents(string title, string box, bool isForSale = false)
    {
        RewardBoxInformationUI.Close();
        RewardBoxInformationUI.Current = JinterUIManager.AddAbsoluteUI<RewardBoxInformationUI>();
        RewardBoxInformationUI.Current!.Setup(title, box, isForSale);
    }

    /// <summary>What the player has after a grant or a purchase, by the servers' count.</summary>
    public readonly record struct Totals(int? Gold = null, int? Cash = null, int? PveCards = null, int? ClanPoint = null);
}
