namespace Vorn.LocalServer.Periods;

/// <summary>Something that ends at certain moments and begins anew, such as a day, a season or a war.</summary>
/// <param name="Name">Under which is stored how far it has come: a new name begins from nothing.</param>
/// <param name="EndAfter">The first end after a moment, in local time.</param>
/// <param name="End">
/// Ranks and rewards what there is, and clears it away for the next period; says whether any person got something. It happens in a
/// transaction of its own. The moment can be long ago, after an absence.
/// </param>
internal sealed record Period(string Name, Func<DateTime, DateTime> EndAfter, Func<DateTime, bool> End)
{
    /// <summary>Only once, before the first end.</summary>
    public Action Begin { get; init; } = static () => { };

    /// <summary>It knows itself who has had something at an end. So this one can come again, for the others.</summary>
    public bool KnowsReceivers { get; init; }
}
