using System.Reflection;
using Vorn.Engine.Input;
using Vorn.Engine.Widgets;

namespace Vorn.Engine.Views;

/// <summary>The path by which code asks for the view.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class ViewAttribute(string path) : Attribute
{
    public string Path { get; } = path;
}

/// <summary>
/// One screen, popup or row: its parts as fields, <see cref="Build"/> as the picture. Listeners that were added through the
/// view are gone when it goes back to its pool.
/// </summary>
public abstract class View : Node
{
    private readonly List<Action> undo = [];

    protected View()
    {
        Name = GetType().Name;
    }

    public bool IsBuilt { get; private set; }

    /// <summary>The view as a tree. Runs once, when the view is made.</summary>
    protected abstract Node Build();

    /// <summary>Views are made by <see cref="ViewTemplate"/>, after their constructor has set all fields.</summary>
    public void BuildOnce()
    {
        if (IsBuilt)
            return;

        IsBuilt = true;
        var content = Build();
        if (Size == default && AnchorMin == AnchorMax)
            Size = content.Size;
        Add(content);
    }

    protected void On(Button button, Action clicked)
    {
        void Click()
        {
            Steps.TraceClick(this, button, clicked);
            clicked();
        }

        button.Clicked += Click;
        Undo(() => button.Clicked -= Click);
    }

    protected void On(Toggle toggle, Action<bool> changed)
    {
        void Change(bool isOn)
        {
            if (isOn || toggle.Group is null) // else another one of the group was clicked
                Steps.TraceClick(this, toggle, changed);
            changed(isOn);
        }

        toggle.Changed += Change;
        Undo(() => toggle.Changed -= Change);
    }

    protected void On(Slider slider, Action<float> changed)
    {
        slider.Changed += changed;
        Undo(() => slider.Changed -= changed);
    }

    protected void On(TextInput input, Action<string> changed)
    {
        input.Changed += changed;
        Undo(() => input.Changed -= changed);
    }

    /// <summary>Anything can be clicked: a row, a picture, the ground behind a popup.</summary>
    protected void On(Node node, Action clicked)
    {
        void Click(PointerArgs args)
        {
            Steps.TraceClick(this, node, clicked);
            clicked();
        }

        node.Pointer.Clicked += Click;
        Undo(() => node.Pointer.Clicked -= Click);
    }

    /// <summary>For everything else that has to be undone.</summary>
    protected void Undo(Action action)
    {
        if (undo.Count == 0)
            Steps.Trace(this, "Setup"); // where a view that is shown gets its first listener
        undo.Add(action);
    }

    public void ClearListeners()
    {
        for (var i = undo.Count - 1; i >= 0; i--)
            undo[i]();
        undo.Clear();
    }

    protected override void OnDestroyed() => ClearListeners();
}

/// <summary>Makes the copies of one view.</summary>
public sealed class ViewTemplate
{
    private static readonly Lazy<Dictionary<string, ViewTemplate>> ByPath = new(FindAll);

    private ViewTemplate(string path, Type type)
    {
        Path = path;
        Type = type;
    }

    public string Path { get; }

    public Type Type { get; }

    public static IReadOnlyCollection<ViewTemplate> All => ByPath.Value.Values;

    /// <summary>Letter case doesn't matter. Null when there is no such view.</summary>
    public static ViewTemplate? Find(string path) => ByPath.Value.GetValueOrDefault(path);

    public static ViewTemplate Of(Type type) => All.FirstOrDefault(template => template.Type == type) ?? new ViewTemplate(type.Name, type);

    public View Make()
    {
        var view = (View)Activator.CreateInstance(Type)!;
        view.BuildOnce();
        return view;
    }

    private static Dictionary<string, ViewTemplate> FindAll()
    {
        var views = new Dictionary<string, ViewTemplate>(StringComparer.OrdinalIgnoreCase);
        foreach (var assembly in AppDomain.CurrentDomain.GetAssemblies())
        {
            if (assembly.GetName().Name?.StartsWith("Vorn.", StringComparison.Ordinal) != true)
                continue;

            foreach (var type in assembly.GetTypes())
            {
                if (type.GetCustomAttribute<ViewAttribute>() is { } view && !views.TryAdd(view.Path, new ViewTemplate(view.Path, type)))
                    throw new InvalidOperationException($"{type} and {views[view.Path].Type} are both the view {view.Path}");
            }
        }

        return views;
    }
}
