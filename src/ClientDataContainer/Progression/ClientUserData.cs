using Protocol.GameWebAndClient;

namespace ClientDataContainer;

public enum LatestLoginType { Guest, Google, Facebook, Max }

/// <summary>
/// What the client remembers from run to run: the account it logs in with, and what the player has been shown already.
/// The names are those of the file.
/// </summary>
public sealed class ClientUserData
{
    /// <summary>Of the addresses that accounts are made with. Nobody can receive mail there, so nothing sent by mistake arrives anywhere.</summary>
    public const string MailDomain = "players.invalid";

    public LatestLoginType LatestLoginType { get; set; }

    /// <summary>A desktop is none of the kinds that the servers tell apart.</summary>
    public DeviceType DeviceType { get; set; } = DeviceType.Max;

    public string AccountName { get; set; } = "";
    public string NickName { get; set; } = "";
    public string Password { get; set; } = "";
    public string Email { get; set; } = "";
    public long LatestLoginDateTime { get; set; }
    public string GoogleAccount { get; set; } = "";
    public string FacebookAccount { get; set; } = "";
    public string AppleAccount { get; set; } = "";
    public bool TutorialPickbanDone { get; set; }
    public int CurrentChapterIndex { get; set; }
    public bool FirstIndicatedUpgraded { get; set; }
    public bool FirstIndicatedSkillEquip { get; set; }
    public bool FirstIndicatedSkinEquip { get; set; }
    public bool FirstIndicatedArena { get; set; }
    public bool FirstIndicatedLabyrinth { get; set; }
    public bool FirstPostExplanation { get; set; }
    public bool First3HeroReadyExplanation { get; set; }
    public bool FirstUpgradeExplanation { get; set; }
    public bool FirstLabyrinthPieceExplanation { get; set; }
    public bool FirstReviewExposed { get; set; }
    public bool FirstSkillEquipExplanation { get; set; }
    public bool FirstRareGoodExposed { get; set; }
    public bool FirstHeroicGoodExposed { get; set; }
    public bool FirstLegendaryGoodExposed { get; set; }
    public bool FirstNormalGoodExposed { get; set; }
    public bool SpareItemsMessageIgnored { get; set; }
    public bool DoubleSpeed { get; set; }

    /// <summary>Won stages that the servers have not heard of yet.</summary>
    public List<UnsentClear> UnsentClears { get; set; } = [];

    /// <inheritdoc cref="UnsentQuest"/>
    public List<UnsentQuest> UnsentQuests { get; set; } = [];

    /// <summary>
    /// For the next account on this device. What the servers have still to hear of the others waits until those are back; what their
    /// players have been shown concerns nobody else.
    /// </summary>
    public ClientUserData MakeNext() => new() { UnsentClears = UnsentClears, UnsentQuests = UnsentQuests };

    /// <summary>What proves the account in every request.</summary>
    public AuthInfo MakeAuthInfo() => new() { AccountName = AccountName, Password = Password };
}

/// <param name="AccountName">Who has won it.</param>
public sealed record UnsentClear(string AccountName, StageStars Stars);

/// <summary>A quest that is further than the servers have confirmed.</summary>
/// <param name="Day">The servers' day to which it belongs.</param>
/// <param name="Count">How often it is done by now. It may be told any number of times.</param>
public sealed record UnsentQuest(string AccountName, int Day, int QuestId, int Count);
