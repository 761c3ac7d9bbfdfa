namespace MorvelCore.Network;

/// <summary>Something that lives as long as one connection.</summary>
public interface ISessionComponent : IDisposable
{
    /// <summary>Called once the connection exists, on the thread that made it.</summary>
    void SetSession(Session session);
}
