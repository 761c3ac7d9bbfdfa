namespace Protocol.GameWebAndClient;

/// <summary>Goods that the server has granted. The fields that begin with Updated carry a new value, the others amounts.</summary>
public sealed class Rewards
{
    public List<CharacterRewardData> CharacterRewardDatas { get; set; } = [];
    public DeckInfo? UpdatedDeckInfo { get; set; }
    public int Gold { get; set; }
    public int Cash { get; set; }
    public int CardOfPve { get; set; }
    public int UpdatedBattlePass { get; set; }
    public int UpdatedBattlePassPve { get; set; }
    public int UpdatedBattlePassPveScarecrow { get; set; }
    public int UpdatedBattlePassPveDragon { get; set; }
    public int UpdatedBattlePassPveGolem { get; set; }
    public int UpdatedPremiumLeftSeconds { get; set; }
    public int ClanPoint { get; set; }

    /// <summary>Adds what came later: amounts are summed, new values replace the earlier ones.</summary>
    public void Add(Rewards other)
    {
        CharacterRewardDatas.AddRange(other.CharacterRewardDatas);
        UpdatedDeckInfo = other.UpdatedDeckInfo ?? UpdatedDeckInfo;
        Gold += other.Gold;
        Cash += other.Cash;
        CardOfPve += other.CardOfPve;
        ClanPoint += other.ClanPoint;
        if (other.UpdatedBattlePass != 0)
            UpdatedBattlePass = other.UpdatedBattlePass;
        if (other.UpdatedBattlePassPve != 0)
            UpdatedBattlePassPve = other.UpdatedBattlePassPve;
        if (other.UpdatedBattlePassPveScarecrow != 0)
            UpdatedBattlePassPveScarecrow = other.UpdatedBattlePassPveScarecrow;
        if (other.UpdatedBattlePassPveDragon != 0)
            UpdatedBattlePassPveDragon = other.UpdatedBattlePassPveDragon;
        if (other.UpdatedBattlePassPveGolem != 0)
            UpdatedBattlePassPveGolem = other.UpdatedBattlePassPveGolem;
        if (other.UpdatedPremiumLeftSeconds > 0)
            UpdatedPremiumLeftSeconds = other.UpdatedPremiumLeftSeconds;
    }
}

/// <summary>What one hero received; a skill or skin id that names no record means none.</summary>
public sealed class CharacterRewardData
{
    public int TemplateId { get; set; }
    public int Exp { get; set; }
    public int AcquiredSkill { get; set; }
    public bool GivenSpareRewardOfSkill { get; set; }
    public bool ExpMax { get; set; }
    public int AcquiredSkin { get; set; }
}

public sealed class RewardsByQuest
{
    public int QuestTemplateId { get; set; }
    public Rewards Rewards { get; set; } = new();
}
