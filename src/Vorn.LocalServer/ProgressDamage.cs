namespace Vorn.LocalServer;

/// <summary>The players' progress could not be read at the start.</summary>
/// <param name="File">What is left of it.</param>
/// <param name="CopyFrom">When the copy was made that took its place. Null when there was none.</param>
/// <param name="IsPartial">Only some of it was damaged, and the rest is as it was.</param>
public sealed record ProgressDamage(string File, DateTimeOffset? CopyFrom, bool IsPartial = false);
