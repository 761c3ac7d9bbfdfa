using System.Text.Json.Serialization;

namespace Vorn.LocalServer.Players;

/// <summary>How often a good of the clan shop was bought since it was last new.</summary>
internal sealed record ClanPurchase(int TemplateId)
{
    public int Count { get; set; }

    /// <summary>From earlier versions: the first day of the week or month in which it was bought.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public DateOnly? Since { get; set; }
}
