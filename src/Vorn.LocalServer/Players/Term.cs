using System.Text.Json.Serialization;

namespace Vorn.LocalServer.Players;

/// <summary>The time of something that runs out by itself: a pass, a mail, a wait. <see cref="Player.Terms"/> names them all.</summary>
internal sealed class Term
{
    /// <summary>By the clock of that moment, which may have been wrong. A default value until it begins.</summary>
    public DateTimeOffset Begun { get; set; }

    public TimeSpan Length { get; set; }

    public DateTimeOffset Until { get; set; }

    /// <summary>By today's clock.</summary>
    [JsonIgnore]
    public DateTimeOffset Start => Until - Length;

    /// <summary>At which of the player's remembered visits it has begun: -1 for an earlier one, null for the last.</summary>
    public int? Visit { get; set; }

    public void Begin(DateTimeOffset now, TimeSpan length) => (Begun, Length, Until, Visit) = (now, length, now + length, null);

    public void Extend(TimeSpan time) => (Length, Until) = (Length + time, Until + time);

    public TimeSpan LeftAt(DateTimeOffset now) => Until > now ? Until - now : TimeSpan.Zero;
}
