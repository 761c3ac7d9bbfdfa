namespace Vorn.LocalServer.Web;

/// <summary>The way of one kind of request to its answer. Everything between them is one transaction.</summary>
internal abstract class Route(Type requestType)
{
    public Type RequestType { get; } = requestType;

    public abstract object Answer(object request);
}
