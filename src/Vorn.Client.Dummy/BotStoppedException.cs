using MorvelUtils.Log;

namespace Vorn.Client.Dummy;

/// <summary>A bot cannot go on. The log says why, so whoever only lets it play needs no line of his own.</summary>
public sealed class BotStoppedException : Exception
{
    public BotStoppedException(string reason) : base(reason) => Log.Error(reason);
}
