namespace Protocol.GameWebAndClient;

public static class SystemEnums
{
    /// <summary>What a mail or a grant can hold. Not the kinds of battle items.</summary>
    public enum ItemType
    {
        EmptyMessage, Gold, Cash, CardOfPve, CharacterExp, CharacterExpOfTier, Box, CharacterSkin, ClanPoint,
        CharacterSkill, CharacterSkillSpecific, FirstHeroExp, FirstHeroSkin, Max,
    }
}

public interface IItemPack
{
    long Id { get; set; }
    SystemEnums.ItemType ItemType { get; set; }
    long ObjectId { get; set; }
    int Amount { get; set; }
}

public enum PostSenderType { System, User }

public enum PostState { Unread, Read }

/// <summary>One mail. <see cref="ObjectId"/> names what is attached: the box, the skin, or what else the kind needs.</summary>
public sealed class PostData : IItemPack
{
    public long Id { get; set; }
    public PostSenderType SenderType { get; set; }
    public string SenderNickname { get; set; } = "";
    public string Content { get; set; } = "";
    public SystemEnums.ItemType ItemType { get; set; }
    public long ObjectId { get; set; }
    public CharacterData? CharacterData { get; set; }
    public int Amount { get; set; }
    public PostState State { get; set; }
    public int LeftTime { get; set; }
}

/// <summary>One of the day's shop offers.</summary>
public sealed class DailyGoodData
{
    public int Index { get; set; }
    public bool Bought { get; set; }
    public int TemplateId { get; set; }
    public int SelectedCharacterId { get; set; }
    public int Amount { get; set; }

    public void SetDailyGoodTemplates(int templateId, int selectedCharacterId, int amount)
    {
        TemplateId = templateId;
        SelectedCharacterId = selectedCharacterId;
        Amount = amount;
    }
}

/// <summary>An offer for a limited time; sold out when it was bought as often as it may be.</summary>
public sealed class LimitedGoods
{
    public long Id { get; set; }
    public int TemplateId { get; set; }
    public int MaxPurchasableCount { get; set; }
    public int PurchasedCount { get; set; }
    public int LeftSeconds { get; set; }
    public long BeginTime { get; set; }
    public long EndTime { get; set; }
}

public sealed class ClanGoodsPurchasedInfo
{
    public int TemplateId { get; set; }
    public int PurchasedCount { get; set; }
}
