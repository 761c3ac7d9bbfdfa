namespace ClientDataContainer;

/// <summary>One clan level.</summary>
public sealed class ClanTemplate : TemplateBase
{
    public int Level { get; set; }

    /// <summary>The clan leaves the level when it has this much.</summary>
    public int Exp { get; set; }

    public int MaxMember { get; set; }

    public int MaxElder { get; set; }
}
