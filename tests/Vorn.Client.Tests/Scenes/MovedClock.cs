namespace Vorn.Client.Tests.Scenes;

/// <summary>The clock of the servers, which can be put forward.</summary>
internal sealed class MovedClock : TimeProvider
{
    private TimeSpan ahead;

    public void Move(TimeSpan time) => ahead += time;

    public override DateTimeOffset GetUtcNow() => System.GetUtcNow() + ahead;
}
