using System.Numerics;
using MorvelUtils.Log;
using Vorn.Engine;
using Vorn.Engine.Input;
using Vorn.Engine.Motion;
using Vorn.Engine.Views;

namespace Vorn.Client.Framework;

/// <summary>
/// Everything that is open in the lobby: screens stacked on each other, full screens over them, popups over those. Alerts,
/// questions and the waiting screen go through it too.
/// </summary>
public sealed class JinterUIManager : JinterSingletonWithComponent<JinterUIManager>
{
    private const string AlertPath = "Prefabs/Popup/Alert";
    private const string ConfirmPath = "Prefabs/Popup/Confirm";
    private const float SecondClickSeconds = 0.25f;
    private const float SecondClickDistance = 12;

    private readonly Node uiCanvas = Layer("UICanvas");
    private readonly Node uiAbsoluteCanvas = Layer("UIAbsoluteCanvas");
    private readonly Node popupCanvas = Layer("PopupCanvas");
    private readonly Dim dim = new();
    private readonly List<List<UIItem>> uiContainers = [];
    private readonly List<List<UIItem>> absoluteContainers = [];
    private readonly List<UIItem> popups = [];
    private readonly List<PointIndication> reservedPointIndications = [];
    private Loading? loading;
    private TutorialNotice? tutorialNotice;
    private ZandorArenaFigerPoint? currentFingerPoint;

    /// <summary>Nothing is announced while it is set; questions still are.</summary>
    [ProgramWide]
    public static bool IgnoreAlert { get; set; }

    public static UIItem? CurrentPopup => Instance.popups.LastOrDefault();

    public static UIItem? PreviousPopup => Instance.popups.Count < 2 ? null : Instance.popups[^2];

    public static int PopupCount => Instance.popups.Count;

    public static IReadOnlyList<UIItem>? CurrentUIList => Instance.uiContainers.LastOrDefault();

    public static IReadOnlyList<UIItem>? CurrentAbsoluteUIList => Instance.absoluteContainers.LastOrDefault();

    public static Node PopupCanvas => Instance.popupCanvas;

    /// <summary>The full screen that the player looks at. Null when it is the main one.</summary>
    public static UIItem? TopScreen => CurrentAbsoluteUIList?.LastOrDefault(static screen => screen is not ZandorArenaFigerPoint);

    public static bool IsScreenCovered => TopScreen is not null;

    private static Node Layer(string name) => new Node { Name = name }.Stretched();

    protected override void Created()
    {
        Node.Stretched();
        Node.IgnoresPointer = false;
        Node.Add(uiCanvas);
        Node.Add(uiAbsoluteCanvas);
        Node.Add(popupCanvas);
        popupCanvas.Add(dim);
    }

    /// <summary>Open screens close when the boot scene shows.</summary>
    public static void Reset()
    {
        DynamicIndication = null;
        if (!Exists)
            return;

        Instance.reservedPointIndications.Clear();
        RemoveCurrentFingerPoint();
        HideLoading();
    }

    // Opening

    /// <summary>The main screen of a scene.</summary>
    public static UIItem? AddUI(string path) => Instance.Open(UIType.UI, path, "AddUI");

    /// <summary>A full screen over the main one.</summary>
    public static UIItem? AddAbsoluteUI(string path) => Instance.Open(UIType.AbsoluteUI, path, "ShowAbsoluteUI");

    public static UIItem? ShowPopup(string path, bool isUseDim = true) => Instance.Open(UIType.Popup, path, "ShowPopup", isUseDim);

    public static T AddUI<T>() where T : UIItem => (T)Instance.Open(UIType.UI, ViewTemplate.Of(typeof(T)));

    public static T AddAbsoluteUI<T>() where T : UIItem => (T)Instance.Open(UIType.AbsoluteUI, ViewTemplate.Of(typeof(T)));

    public static T ShowPopup<T>(bool isUseDim = true) where T : UIItem => (T)Instance.Open(UIType.Popup, ViewTemplate.Of(typeof(T)), isUseDim);

    public static UIItem? SwitchUI(string path)
    {
        CloseUIContainer();
        return AddUI(path);
    }

    private UIItem? Open(UIType type, string path, string operation, bool isUseDim = true)
    {
        if (JinterResourceCache.Load(path) is { } template)
            return Open(type, template, isUseDim);

        Log.Error($"[JinterUIManager] {operation}() : UI object is null : {path}");
        return null;
    }

    private UIItem Open(UIType type, ViewTemplate template, bool isUseDim = true)
    {
        var parent = type switch { UIType.Popup => popupCanvas, UIType.AbsoluteUI => uiAbsoluteCanvas, _ => uiCanvas };
        var item = (UIItem)JinterObjectPool.Spawn(template, parent);
        item.SiblingIndex = parent.Children.Count;
        switch (type)
        {
            case UIType.Popup:
                item.InitUI(type, popups.Count + 1, true);
                popups.Add(item);
                if (isUseDim)
                    dim.ShowBelow(item);
                BringLoadingToFront();
                PreviousPopup?.Hide();
                item.Show();
                break;

            case UIType.AbsoluteUI:
                // It is visible at once; only its way out is a transition.
                item.InitUI(type, 0, true);
                ContainerOf(absoluteContainers).Add(item);
                break;

            default:
                var container = ContainerOf(uiContainers);
                item.InitUI(type, container.Count, true);
                container.Add(item);
                item.Show();
                break;
        }

        return item;
    }

    private static List<UIItem> ContainerOf(List<List<UIItem>> containers)
    {
        if (containers.Count == 0)
            containers.Add([]);
        return containers[^1];
    }

    // Closing

    public static void Close(UIItem item)
    {
        Log.Debug($"[JinterUIManager] Close() : {item.UIType}");
        switch (item.UIType)
        {
            case UIType.UI:
                Instance.CloseIn(Instance.uiContainers, item, "CloseUI");
                break;
            case UIType.AbsoluteUI:
                Instance.CloseIn(Instance.absoluteContainers, item, "CloseAbsoluteUI");
                Instance.CatchSecondClick();
                break;
            case UIType.Popup:
                ClosePopup(item);
                break;
        }
    }

    private void CloseIn(List<List<UIItem>> containers, UIItem item, string operation)
    {
        for (var i = containers.Count - 1; i >= 0; i--)
        {
            if (!containers[i].Remove(item))
                continue;

            HideAndDispose(item);
            if (containers[i].Count > 0)
                return;

            var wasCurrent = i == containers.Count - 1;
            containers.RemoveAt(i);
            if (wasCurrent && containers.Count > 0)
                containers[^1].ForEach(static below => below.Show());
            return;
        }

        Log.Debug($"[JinterUIManager] {operation}() not found UIItem");
    }

    private static void HideAndDispose(UIItem item) => item.Hide(item.Dispose);

    /// <summary>Many people double-click. Whatever lies below the button that closed the screen must not get the second half.</summary>
    private void CatchSecondClick()
    {
        if (Node.Game.Keyboard.WasPressed(Key.Escape))
            return;

        var place = Node.Game.Pointer.Position - new Vector2(SecondClickDistance);
        var catcher = new Node { BlocksPointer = true }.At(place.X, place.Y, 2 * SecondClickDistance, 2 * SecondClickDistance);
        uiAbsoluteCanvas.Add(catcher);
        catcher.Play(Clip.Wait(SecondClickSeconds), catcher.Destroy, unscaled: true);
    }

    public static void ClosePopup()
    {
        if (CurrentPopup is { } top)
            Close(top);
        else
            Log.Debug("[JinterUIManager] ClosePopup() not found any PopupItem");
    }

    public static void ClosePopup(UIItem item)
    {
        var popups = Instance.popups;
        if (!popups.Remove(item))
        {
            Log.Debug($"[JinterUIManager] Close() not found {item.UIType}");
            return;
        }

        HideAndDispose(item);
        if (CurrentPopup is not { } below)
        {
            Instance.dim.Hide();
            return;
        }

        Instance.dim.MoveBelow(below);
        below.Show();
        Instance.BringLoadingToFront();
    }

    public static void ShowUIContainer() => Instance.uiContainers.LastOrDefault()?.ForEach(static item => item.Show());

    public static void HideUIContainer() => Instance.uiContainers.LastOrDefault()?.ForEach(static item => item.Hide());

    public static void CloseUIContainer() => CloseLast(Instance.uiContainers, HideAndDispose);

    public static void CloseAbsoluteUIContainer() => CloseLast(Instance.absoluteContainers, HideAndDispose);

    private static void CloseLast(List<List<UIItem>> containers, Action<UIItem> close)
    {
        if (containers.Count == 0)
            return;

        var container = containers[^1];
        containers.RemoveAt(containers.Count - 1);
        container.ForEach(close);
    }

    public static void CloseAllUIContainer()
    {
        CloseUIContainer();
        while (Instance.uiContainers.Count > 0)
            CloseLast(Instance.uiContainers, static item => item.Dispose());
    }

    public static void CloseAllPopup()
    {
        foreach (var popup in Instance.popups.ToArray())
            popup.Dispose();
        Instance.popups.Clear();
        Instance.dim.Hide();
    }

    /// <summary>Back to nothing, when the client starts over.</summary>
    public static void InitiateUI()
    {
        CloseAllUIContainer();
        CloseAllPopup();
        CloseLast(Instance.absoluteContainers, static item => item.Dispose());
    }

    /// <summary>A message is answered by key as by its buttons, once it is there to be read.</summary>
    public static bool AnswerKey(Key key) =>
        CurrentPopup is { UIState.Current: UIItem.State.Show } popup && (popup is Confirm || !IsLoading()) && popup.OnKey(key);

    internal static void OnDimClick() => CurrentPopup?.OnDimClick();

    // What everybody needs

    /// <summary>What the player has not put away yet is not said again.</summary>
    public static void ShowAlert(string title, string description, Action? callback = null)
    {
        if (!IgnoreAlert && !Instance.popups.OfType<Alert>().Any(open => open.SaysAlso(title, description, callback)))
            ((Alert)ShowPopup(AlertPath)!).Setup(title, description, callback);
    }

    /// <param name="icon">Name of a set's emblem.</param>
    public static void ShowAlert(string title, string icon, string description, string label, Action? callback)
    {
        if (!IgnoreAlert)
            ((Alert)ShowPopup(AlertPath)!).Setup(title, icon, description, label, callback);
    }

    public static void ShowAlert(string title, AlertLevelUp levelUp, Action? callback)
    {
        if (!IgnoreAlert)
            ((Alert)ShowPopup(AlertPath)!).Setup(title, levelUp, callback);
    }

    public static void ShowAlert(string title, int gold, int trophyPoint, int reward, Action? callback)
    {
        if (!IgnoreAlert)
            ((Alert)ShowPopup(AlertPath)!).Setup(title, gold, trophyPoint, reward, callback);
    }

    /// <param name="isDangerous">Something is lost for good, or the game ends: the button says so by its colour.</param>
    public static void ShowConfirm(
        string title, string description, string confirmLabel, string cancelLabel, Action? confirmCallback, Action? cancelCallback = null, bool isDangerous = false)
    {
        if (!Instance.popups.OfType<Confirm>().Any(open => open.Asks(title, description)))
            ((Confirm)ShowPopup(ConfirmPath)!).Setup(title, description, confirmLabel, cancelLabel, confirmCallback, cancelCallback, isDangerous);
    }

    public static void ShowLoading(Loading.LoadingType loadingType, float delay = 0.1f, float alpha = 1)
    {
        var manager = Instance;
        if (manager.loading is null)
        {
            manager.loading = new Loading();
            manager.popupCanvas.Add(manager.loading);
        }

        manager.BringLoadingToFront();
        manager.loading.Show(loadingType, delay, alpha);
    }

    public static void HideLoading() => Instance.loading?.Hide();

    public static bool IsLoading() => Instance.loading?.IsLoading() ?? false;

    /// <summary>What tells the player what the client waits for.</summary>
    public static Node? LoadingGraphic => Instance.loading?.Graphic;

    /// <summary>It covers everything but a question, which can be answered even while the client waits.</summary>
    private void BringLoadingToFront()
    {
        if (loading is not null)
            loading.SiblingIndex = popupCanvas.Children.Count;
        if (popups.LastOrDefault() is Confirm question)
            question.SiblingIndex = popupCanvas.Children.Count;
    }

    public static void ShowTutorial(string text, Action? clicker)
    {
        var manager = Instance;
        if (manager.tutorialNotice is not { IsAlive: true } notice)
        {
            notice = (TutorialNotice)ViewTemplate.Of(typeof(TutorialNotice)).Make();
            manager.popupCanvas.Add(manager.tutorialNotice = notice);
        }

        notice.Active = true;
        notice.SiblingIndex = manager.popupCanvas.Children.Count;
        notice.SetText(text);
        notice.OnPointerClickDelegate = clicker;
    }

    public static void RemoveTutorial()
    {
        if (Instance.tutorialNotice is { IsAlive: true } notice)
            notice.Active = false;
    }

    /// <summary>As a click would. False when no board is shown, or it goes away by itself.</summary>
    public static bool GoOnWithTutorial()
    {
        if (Instance.tutorialNotice is not { ActiveInTree: true, OnPointerClickDelegate: { } goOn })
            return false;

        goOn();
        return true;
    }

    // The finger that guides new players

    /// <summary>Once for each screen, however often the way there is shown.</summary>
    public static void ReservePointIndication(PointIndication pointIndication)
    {
        if (!Instance.reservedPointIndications.Contains(pointIndication))
            Instance.reservedPointIndications.Add(pointIndication);
    }

    /// <summary>A new finger; whoever reads this places it.</summary>
    public static ZandorArenaFigerPoint CurrentFingerPoint
    {
        get
        {
            RemoveCurrentFingerPoint();
            return Instance.currentFingerPoint = ZandorArenaFigerPoint.Instantiate();
        }
    }

    /// <summary>A finger leads the player somewhere, and nothing else should.</summary>
    public static bool IsPointing => Instance.currentFingerPoint is not null || Instance.reservedPointIndications.Count > 0;

    /// <summary>Asked by features that place the finger themselves.</summary>
    public static Action<PointIndicationDynamicType>? DynamicIndication { get; set; }

    internal static void ShowFingerPointIfReserved(UIItem item)
    {
        var reserved = Instance.reservedPointIndications;
        if (reserved.Count == 0 || item is ZandorArenaFigerPoint)
            return;

        var next = reserved[0];
        var name = item.GetType().Name;
        if (item.UIType == UIType.Popup && next.UiName != name)
            return; // news on the way; the way is the same afterwards

        reserved.RemoveAt(0);
        string outcome;
        if (next.UiName != name)
        {
            outcome = "] Point Indication cancelled by open ui ";
        }
        else if (!item.IsFingerPointShowConditionSatisfied())
        {
            outcome = "] Point Indication cancelled by condition invalid ";
        }
        else
        {
            item.SetShowingFinger();
            if (next.Type == PointIndicationType.Static)
                CurrentFingerPoint.Setup(next.TransformEnum);
            else
                DynamicIndication?.Invoke(next.DynamicType);
            if (item.UIType == UIType.Popup)
                Instance.currentFingerPoint?.StandOver(item);
            return;
        }

        Log.Debug($"[{next.UiName}{outcome}{name}");
        RemoveCurrentFingerPoint();
        reserved.Clear();
    }

    public static void RemoveCurrentFingerPoint()
    {
        if (Instance.currentFingerPoint is not { } finger)
            return;

        Instance.currentFingerPoint = null;
        foreach (var container in Instance.absoluteContainers)
            container.Remove(finger);
        finger.Dispose();
    }
}
