/*
 * Shows the states on a unit as icons with their remaining turns, in rows that grow upwards. Init
 * has to run before the first state is added, since it fills the pool that the icons come from.
 * AddContinuousState lets the icon itself judge whether the state can be shown, and each removal
 * goes through Remove, which gives the icon back and closes the gap. ContinuousStateIcon keeps its
 * state and rewrites the number only when it changes.
 */
using System.Globalization;
using GameContents.Battle.ContinuousStates;
using MorvelUtils.Log;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>What has hold of a unit, with the turns that it still lasts.</summary>
public sealed class UIContinuousState : Node
{
    private const float StepX = 34;
    private const float StepY = -32;
    private const float LowScale = 0.7f;

    private readonly UIObjectPool<ContinuousStateIcon> iconPool = new();
    private readonly List<ContinuousStateIcon> activeContinuousState = [];
    private int columns = 1;
    private int poolSize;

    public void Init(int poolSize, int columns)
    {
        (this.poolSize, this.columns) = (poolSize, columns);
        iconPool.Initialized(MakeIcon, poolSize);
    }

    /// <summary>All in one low row, where there is no room for more.</summary>
    public bool IsLow
    {
        get;
        set
        {
            if (field == value)
                return;

            field = value;
            Scale = new(value ? LowScale : 1);
            // The scale alone is not enough: Columns has changed too, so icons from upper rows
            // have to move into the single one.
            Place();
        }
    }

    /// <summary>
    /// A low row is as wide as the pool, so with a pool of 8 the icons 0 to 7 all land in the first
    /// row. Reach and Place divide by this, so it must not be 0 when they do.
    /// </summary>
    private int Columns => IsLow ? poolSize : columns;

    /// <summary>How far the icons reach up.</summary>
    public float Reach => (activeContinuousState.Count + Columns - 1) / Columns * -StepY * Scale.Y;

    /// <summary>
    /// The icon becomes a child here and stays one; going in and out of the pool only switches
    /// Active.
    /// </summary>
    private ContinuousStateIcon MakeIcon()
    {
        var icon = new ContinuousStateIcon();
        Add(icon);
        return icon;
    }

    public void AddContinuousState(ContinuousState state)
    {
        var icon = iconPool.Pop()!;
        // A refused icon was never activated or listed, so it can go straight back.
        if (!icon.Refresh(state))
        {
            iconPool.Push(icon);
            return;
        }

        icon.Active = true;
        activeContinuousState.Add(icon);
        Place();
    }

    public void RemoveContinuousState(ContinuousState state)
    {
        // Backwards, because Remove shifts all later icons down by one.
        for (var i = activeContinuousState.Count - 1; i >= 0; i--)
        {
            if (activeContinuousState[i].ContinuousState == state)
                Remove(i);
        }
    }

    public void ClearContinuousState()
    {
        for (var i = activeContinuousState.Count - 1; i >= 0; i--)
            Remove(i);
    }

    /// <summary>Writes the turns anew. A state that has run out goes, whether or not anybody says so.</summary>
    public void UpdateState()
    {
        for (var i = activeContinuousState.Count - 1; i >= 0; i--)
        {
            if (activeContinuousState[i].ContinuousState!.leftTurn < 1)
                Remove(i);
            else
                activeContinuousState[i].UpdateState();
        }
    }

    private void Remove(int index)
    {
        var icon = activeContinuousState[index];
        activeContinuousState.RemoveAt(index);
        icon.Active = false;
        iconPool.Push(icon);
        Place();
    }

    private void Place()
    {
        // With 4 columns, icon 5 is in column 1 of the second row, at (34, -64). The first row is
        // already one step up, at -32.
        for (var i = 0; i < activeContinuousState.Count; i++)
            activeContinuousState[i].Position = new(i % Columns * StepX, (i / Columns + 1) * StepY);
    }
}

public sealed class ContinuousStateIcon : Node
{
    private readonly Picture icon = new();
    private readonly Label leftTurnText = new(Texts.Outlined.Sized(18));
    private int shownTurns = -1;

    public ContinuousStateIcon()
    {
        this.Sized(34, 28);
        Active = false;
        Add([icon.At(0, 0, 28, 28), leftTurnText.At(22, 8, 18, 24)]);
    }

    public ContinuousState? ContinuousState { get; private set; }

    /// <returns>False when there is nothing to show: it lasts for ever, or has no picture.</returns>
    public bool Refresh(ContinuousState state)
    {
        ContinuousState = state;
        if (state.IsPermanent())
            return false;

        // A buff has two pictures, so its name gets "Up" or "Down" added before the lookup.
        var name = state is Buff ? state.GetName() + (state.IsGood() ? "Up" : "Down") : state.GetName();
        if (AtlasControl.GetContinuousState(name) is not { } sprite)
        {
            Log.Error($"Not Found ContinuousState Name : {name}!");
            return false;
        }

        icon.Sprite = sprite;
        UpdateState();
        return true;
    }

    public void UpdateState()
    {
        // Also holds for an icon reused from the pool: its text still shows shownTurns, so an
        // equal number needs no writing.
        if (ContinuousState!.leftTurn == shownTurns)
            return;

        shownTurns = ContinuousState.leftTurn;
        leftTurnText.Text = shownTurns.ToString(CultureInfo.InvariantCulture);
    }
}
