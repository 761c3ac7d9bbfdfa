namespace ClientDataContainer;

/// <summary>One account level.</summary>
public sealed class AccountLevelUpTemplate : TemplateBase
{
    public int CurrentLevel { get; set; }

    public int ToNextExp { get; set; }

    /// <summary>What every hero of such an account gains.</summary>
    public CStat Stat { get; set; } = new();

    public sealed class CStat : UnitBaseStats;
}
