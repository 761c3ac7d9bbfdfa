namespace Vorn.LocalServer.Players;

/// <summary>How often a good of the clan shop was bought since it was last new.</summary>
internal sealed record ClanPurchase(int TemplateId)
{
    public int Count { get; set; }
}
