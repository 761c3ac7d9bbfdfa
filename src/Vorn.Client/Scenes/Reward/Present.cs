using ClientDataContainer;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.UI;
using Vorn.Engine.Pictures;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>One thing that was granted, as the player sees it.</summary>
/// <param name="Name">Under the card that shows it alone.</param>
/// <param name="Line">In the list of everything.</param>
/// <param name="Tier">0 to 3, from normal to legendary: how much is made of it.</param>
/// <param name="Layers">Its picture, from back to front.</param>
public sealed record Present(string Name, string Line, int Tier, params Sprite?[] Layers)
{
    private const string GOLD = "Gold500";
    private const string CASH = "Cash20";
    private const string CLANPOINT = "ClanPoint";
    private const string LabyrinthCards = "LabyrinthCards";
    private const string Premium = "PremiumPass";
    private const int TierOfUltimates = 2;

    /// <summary>Only currencies stay so long when they come last: there is nobody to look at.</summary>
    public bool IsCurrency { get; private init; }

    /// <summary>Who can do more now. Null when it is no skill.</summary>
    public CharactersTemplate? Learner { get; private init; }

    /// <summary>In the order in which they are shown.</summary>
    public static List<Present> ListOf(Rewards rewards)
    {
        List<Present> presents = [];
        AddCurrency(rewards.Gold, Message.Gold, GOLD);
        AddCurrency(rewards.Cash, Message.Cash, CASH);
        AddCurrency(rewards.ClanPoint, Message.ClanInfoClanPoint, CLANPOINT);
        if (rewards.CardOfPve != 0)
            presents.Add(Counted(TextOf("LabyrinthCard"), rewards.CardOfPve, 0, AtlasControl.GetCommonIcon(LabyrinthCards)) with { IsCurrency = true });
        if (rewards.UpdatedPremiumLeftSeconds > 0)
            presents.Add(Single(TextOf("Goods_PremiumPass"), 3, AtlasControl.GetCommonIcon(Premium)));
        foreach (var granted in rewards.CharacterRewardDatas)
        {
            if (!granted.GivenSpareRewardOfSkill && Of(granted) is { } present)
                presents.Add(present);
        }

        return presents;

        void AddCurrency(int amount, Message name, string picture)
        {
            if (amount != 0)
                presents.Add(Counted(StringsHelper.GetMessage(name), amount, 0, AtlasControl.GetCommonIcon(picture)) with { IsCurrency = true });
        }
    }

    /// <summary>Pieces count more than a skill, and a skill more than a skin. Null when there is none of them.</summary>
    private static Present? Of(CharacterRewardData granted)
    {
        var hero = TemplateContainer<CharactersTemplate>.Find(granted.TemplateId);
        if (hero.IsInvalid())
            Log.Trace($"[RewardControl] RewardStart() CharacterData : {granted.TemplateId}");
        if (granted.Exp != 0)
            return Counted(hero.NameRef.Get(), granted.Exp, hero.Tier, AtlasControl.GetCommonIcon(AtlasControl.PIECE + hero.StringId));

        var skill = TemplateContainer<SkillsTemplate>.Find(granted.AcquiredSkill);
        if (!skill.IsInvalid())
        {
            var isUltimate = skill.SkillCategory == SkillCategoryType.Ultimate;
            var ground = (isUltimate ? "Ultimate" : "") + skill.Type;
            return Single(
                skill.NameConditionalRef.Get(), isUltimate ? TierOfUltimates : 0,
                AtlasControl.GetCommonIcon(AtlasControl.REWARD_SKILL + ground), AtlasControl.GetSkillIcon(skill.Icon),
                AtlasControl.GetCommonIcon(AtlasControl.REWARD_SKILL_FRAME + ground)) with { Learner = hero };
        }

        if (granted.AcquiredSkill != 0)
            Log.Trace($"[RewardControl] RewardStart() SkillData : {granted.AcquiredSkill}");
        var skin = TemplateContainer<SkinsTemplate>.Find(granted.AcquiredSkin);
        return skin.IsInvalid()
            ? null
            : Counted(skin.NameRef.Get(), 1, skin.Tier, AtlasControl.GetCommonIcon(AtlasControl.PIECE + skin.StringId)) with { Name = skin.NameRef.Get() };
    }

    private static Present Counted(string name, int amount, int tier, Sprite? picture)
    {
        var text = StringsHelper.GetMessage(Message.RewardAmount, name, MainControl.ParseProperty(amount));
        return new Present(text, text, tier, picture);
    }

    private static Present Single(string name, int tier, params Sprite?[] layers)
    {
        var text = StringsHelper.GetMessage(Message.RewardSkill, name);
        return new Present(text, text, tier, layers);
    }

    private static string TextOf(string name) => StringsHelper.GetMessage(TemplateContainer<StringsTemplate>.Find(name).Get());
}
