namespace Vorn.LocalServer.Players;

/// <summary>How often a good of the clan shop was bought in the week or month that began on a day.</summary>
internal sealed record ClanPurchase(int TemplateId, DateOnly Since)
{
    public int Count { get; set; }
}
