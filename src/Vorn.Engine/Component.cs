namespace Vorn.Engine;

/// <summary>Something that a node does besides being drawn.</summary>
public abstract class Component
{
    internal bool WasShown;

    public Node Node { get; internal set; } = null!; // set before anything else happens

    public Game Game => Node.Game;

    /// <summary>Once, when it comes to its node.</summary>
    protected internal virtual void Created()
    {
    }

    /// <summary>The node became visible.</summary>
    protected internal virtual void Enabled()
    {
    }

    /// <summary>Once, before its first frame on screen.</summary>
    protected internal virtual void FirstShown()
    {
    }

    protected internal virtual void EveryFrame()
    {
    }

    protected internal virtual void Disabled()
    {
    }

    protected internal virtual void Destroyed()
    {
    }
}
