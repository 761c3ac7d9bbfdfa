using SkiaSharp;
using Vorn.Engine.Pictures;

namespace Vorn.Engine.Widgets;

/// <summary>On or off. Children of <see cref="On"/> show only while it is on, those of <see cref="Off"/> only while it is off.</summary>
public class Toggle : Node
{
    private readonly Sprite? onSprite;
    private readonly Sprite? offSprite;
    private bool isOn;
    private bool isHovered;

    /// <param name="off">Without one it looks the same in both states, and only its children tell them apart.</param>
    public Toggle(Sprite? on = null, Sprite? off = null)
    {
        onSprite = on;
        offSprite = off ?? on;
        if (offSprite is not null)
            Size = new(offSprite.Size.Width, offSprite.Size.Height);
        On = new Node { Name = "On", Active = false }.Stretched();
        Off = new Node { Name = "Off" }.Stretched();
        base.Add(Off);
        base.Add(On);
        Pointer.Entered = _ => isHovered = true;
        Pointer.Left = _ => isHovered = false;
        Pointer.Clicked = _ => Click();
    }

    /// <summary>Raised exactly when the value changes, from code too.</summary>
    public event Action<bool>? Changed;

    public Node On { get; }

    public Node Off { get; }

    public ToggleGroup? Group
    {
        get;
        set
        {
            field?.Remove(this);
            field = value;
            field?.Add(this);
        }
    }

    public bool IsOn
    {
        get => isOn;
        set => Set(value, notifies: true);
    }

    public void SetSilently(bool value) => Set(value, notifies: false);

    public void Click()
    {
        // In a group one is always chosen.
        if (Group is null || !isOn)
            IsOn = !isOn;
    }

    public void ClearListeners() => Changed = null;

    private void Set(bool value, bool notifies)
    {
        if (isOn == value)
            return;

        isOn = value;
        On.Active = value;
        Off.Active = !value;
        if (value)
            Group?.OnChosen(this, notifies);
        if (notifies)
            Changed?.Invoke(value);
    }

    protected override void OnDisabled() => isHovered = false;

    protected override void Draw(SKCanvas canvas) =>
        (isOn ? onSprite : offSprite)?.Draw(canvas, SKRect.Create(Width, Height), isHovered ? Highlight.Paint : null);
}

/// <summary>Toggles of which at most one is on.</summary>
public sealed class ToggleGroup
{
    private readonly List<Toggle> toggles = [];

    public IReadOnlyList<Toggle> Toggles => toggles;

    internal void Add(Toggle toggle) => toggles.Add(toggle);

    internal void Remove(Toggle toggle) => toggles.Remove(toggle);

    internal void OnChosen(Toggle chosen, bool notifies)
    {
        foreach (var other in toggles.ToArray())
        {
            if (other == chosen)
                continue;
            if (notifies)
                other.IsOn = false;
            else
                other.SetSilently(false);
        }
    }
}
