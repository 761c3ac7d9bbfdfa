namespace Vorn.LocalServer.Periods;

/// <summary>Something that ends at certain moments and begins anew, such as a day, a season or a war.</summary>
internal interface IPeriod
{
    /// <summary>Under which is stored how far it has come: a new name begins from nothing.</summary>
    string Name { get; }

    /// <summary>The first end after a moment, in local time.</summary>
    DateTime EndAfter(DateTime moment);

    /// <summary>
    /// Ranks and rewards what there is, and clears it away for the next period. It happens in a transaction of its own: all is stored, or
    /// nothing. What is read here has no sign of the new period yet.
    /// </summary>
    /// <param name="moment">Of the end. After an absence it can be long ago.</param>
    /// <returns>Whether any person got something by it.</returns>
    bool End(DateTime moment);

    /// <summary>Only once, before the first end. Whatever earlier versions have stored in another way is brought over here.</summary>
    /// <returns>The moment from which ends count.</returns>
    DateTime Begin(DateTime now) => now;
}
