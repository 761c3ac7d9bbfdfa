using System.Numerics;
using MorvelUtils.Log;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Framework;

/// <summary>A scene of the battle's kind. Its popups live over everything, each on a dark layer of its own, and survive the scene.</summary>
public abstract class SceneBase : Node
{
    public const string PopupTag = "Popup";

    private static readonly List<UntouchPopupLayer> ActivePopup = [];
    [ProgramWide]
    private static Node? dontDestroyPopupRoot;

    [ProgramWide]
    private static Vector2 capturedSize;

    protected SceneBase() => this.Stretched();

    [ProgramWide]
    public static bool ScreenViewLoaded { get; private set; }

    public static void Reset() => ReleaseAllPopupResource();

    public static Node GetDontDestroyPopupCanvas()
    {
        if (dontDestroyPopupRoot is not { IsAlive: true } || dontDestroyPopupRoot.Game != Game.Current)
        {
            dontDestroyPopupRoot = new Node { Name = "DontDestroyPopupRoot" }.Stretched();
            Game.Current.Overlay.Add(dontDestroyPopupRoot);
            ActivePopup.Clear();
        }

        return dontDestroyPopupRoot;
    }

    /// <summary>The popup stays hidden until it is shown through its own <see cref="UntouchPopupLayer.Show()"/>.</summary>
    public static T OpenPopup<T>() where T : UntouchPopupLayer, new() => OpenPopup<T>(GetDontDestroyPopupCanvas());

    public static T OpenPopup<T>(Node canvas) where T : UntouchPopupLayer, new()
    {
        var popup = new T();
        popup.BuildOnce();
        canvas.Add(popup.CreateInstance(() => ActivePopup.Remove(popup)));
        popup.Active = false;
        if (ActivePopup.Find(static open => open.GetType() == typeof(T)) is { } older)
        {
            Log.Error("removing active!");
            older.Close();
        }

        ActivePopup.Add(popup);
        return popup;
    }

    public static bool IsOpenPopup<T>() where T : UntouchPopupLayer =>
        ActivePopup.Find(static open => open.GetType() == typeof(T)) is { IsAlive: true };

    public static bool IsAnyPopupSeen => ActivePopup.Exists(static open => open is { IsAlive: true, StandsBack: false });

    public static void ReleaseAllPopupResource()
    {
        while (ActivePopup.Count > 0)
        {
            ActivePopup[0].ReleaseAndDestory();
            ActivePopup.RemoveAt(0);
        }
    }

    public static void SetScreenWidthAndHeight()
    {
        capturedSize = new Vector2(Game.Current.WindowSize.Width, Game.Current.WindowSize.Height);
        ScreenViewLoaded = true;
    }

    public static float GetScreenWidth() => capturedSize.X;

    public static float GetScreenHeight() => capturedSize.Y;

    public static float GetRatedScreenHeight() => capturedSize.X / 9 * 16;

    /// <summary>What is left of the height beyond that.</summary>
    public static float GetHeightOffset() => capturedSize.Y - GetRatedScreenHeight();

    public static Vector2 GetResolutionRateTo1280720() => capturedSize / new Vector2(720, 1280);

    public static float BiggerResolutionRateTo1280720() => MathF.Max(GetResolutionRateTo1280720().X, GetResolutionRateTo1280720().Y);

    public static Vector2 GetResolutionRateToOptimizationTarget() => GetResolutionRateTo1280720() * (new Vector2(1440, 2960) / capturedSize);
}

/// <summary>A popup of the battle scenes, on a layer that keeps every touch from the scene.</summary>
public abstract class UntouchPopupLayer : Engine.Views.View
{
    private Node? instance;
    private Action? onCloseCallback;

    protected UntouchPopupLayer() => this.Stretched();

    /// <summary>Open, but neither to be seen nor in the way.</summary>
    public bool StandsBack
    {
        get => instance!.Alpha == 0;
        protected set => instance!.Alpha = value ? 0 : 1;
    }

    public Node CreateInstance(Action onCloseCallback)
    {
        this.onCloseCallback = onCloseCallback;
        instance = new ColourBox(new SkiaSharp.SKColor(0, 0, 0, 77)) { Name = SceneBase.PopupTag, BlocksPointer = true, Active = false }.Stretched();
        return instance;
    }

    public void Show() => Show(this, instance!.Parent!);

    /// <summary>Something else in the popup's place. It goes with the layer.</summary>
    /// <param name="canvas">On which the layer lies already.</param>
    public void Show(Node child, Node canvas)
    {
        instance!.Active = true;
        child.SetParent(instance);
        Active = true;
        Game.Pointer.Introduce(instance, isUnasked: true); // rounds end while the player trades
    }

    public virtual void Close()
    {
        onCloseCallback?.Invoke();
        ReleaseAndDestory();
    }

    /// <summary>Without the callback.</summary>
    public void ReleaseAndDestory()
    {
        Destroy();
        instance?.Destroy();
    }
}

/// <summary>A popup of the battle screen that a click closes, unless that is switched off.</summary>
public abstract class PopupBase : Engine.Views.View
{
    /// <summary>There is something to choose. Only a click beside the popup closes it then: one on it was meant for what lies next to the pointer.</summary>
    public virtual bool IsForChoosing => false;

    public bool ClosesOnClick { get; private set; } = true;

    public void DisableClickClose() => ClosesOnClick = false;

    /// <summary>The player wants to be rid of it, but no click closes it. Most of them wait for an answer then.</summary>
    public virtual void AskToClose()
    {
    }

    public abstract void ReleaseResources();
}
