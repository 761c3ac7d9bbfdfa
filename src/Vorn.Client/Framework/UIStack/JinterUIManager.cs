/*
 * Keeps lists of what is open and moves views in and out of them. Main and full screens lie in
 * stacks of stacks, of which the last is the current one; popups lie in one flat list, of which
 * the last is on top. Opening spawns a view from the pool, registers it with InitUI, adds it to
 * its list and, unless it is a full screen, plays its way in. Closing takes the view out of its
 * list first, then lets go of what it holds, and gives it back once its way out has played. The
 * lists therefore already tell the new state while a view still fades.
 */
using MorvelUtils.Log;
using Vorn.Engine;
using Vorn.Engine.Views;

namespace Vorn.Client.Framework;

/// <summary>
/// Everything that is open in the lobby: screens stacked on each other, full screens over them, popups over those. Alerts,
/// questions, the waiting screen and the finger that guides new players go through it too.
/// </summary>
public sealed partial class JinterUIManager : JinterSingletonWithComponent<JinterUIManager>
{
    /// <summary>For the servers to answer a click. What comes later comes unasked.</summary>
    private const double AnswerSeconds = 1;

    private readonly Node uiCanvas = Layer("UICanvas");
    private readonly Node uiAbsoluteCanvas = Layer("UIAbsoluteCanvas");
    private readonly Node popupCanvas = Layer("PopupCanvas");
    /// <summary>
    /// One dim serves the popups in turn: it moves below the one that comes to the top, and hides
    /// when the last has closed.
    /// </summary>
    private readonly Dim dim = new();
    /// <summary>
    /// Each inner list is a stack in order of opening, with the newest screen last. A stack may be
    /// empty, between AddUIContainer and the first screen opened after it.
    /// </summary>
    private readonly List<List<UIItem>> uiContainers = [];
    private readonly List<List<UIItem>> absoluteContainers = [];
    private readonly List<UIItem> popups = [];

    public static UIItem? CurrentPopup => Instance.popups.LastOrDefault();

    public static UIItem? PreviousPopup => Instance.popups.Count < 2 ? null : Instance.popups[^2];

    public static int PopupCount => Instance.popups.Count;

    public static IReadOnlyList<UIItem>? CurrentUIList => Instance.uiContainers.LastOrDefault();

    /// <summary>
    /// Null while there are fewer than two stacks, as SkipLast(1) then leaves nothing.
    /// </summary>
    public static IReadOnlyList<UIItem>? PreviousUIList => Instance.uiContainers.SkipLast(1).LastOrDefault();

    public static int UIContainerCount => Instance.uiContainers.Count;

    public static IReadOnlyList<UIItem>? CurrentAbsoluteUIList => Instance.absoluteContainers.LastOrDefault();

    public static IReadOnlyList<UIItem>? PreviousAbsoluteUIList => Instance.absoluteContainers.SkipLast(1).LastOrDefault();

    public static int AbsoluteUIContainerCount => Instance.absoluteContainers.Count;

    public static Node PopupCanvas => Instance.popupCanvas;

    /// <summary>The full screen that the player looks at. Null when it is the main one.</summary>
    public static UIItem? TopScreen => CurrentAbsoluteUIList?.LastOrDefault(static screen => !screen.IsGuide);

    /// <summary>
    /// Looks at the current stack of full screens only, and a guide such as the finger doesn't
    /// count as cover.
    /// </summary>
    public static bool IsScreenCovered => TopScreen is not null;

    private static Node Layer(string name) => new Node { Name = name }.Stretched();

    protected override void Created()
    {
        Node.Stretched();
        Node.IgnoresPointer = false;
        // The order of these calls is the order of the layers: what is added later lies over what
        // came before.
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

        // Screens and popups are left alone here. Only the reserved fingers, the one on show and
        // the waiting screen go.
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

    /// <summary>
    /// Finds the template by type, so the path lookup that may end in null is passed by and the
    /// caller needs no check.
    /// </summary>
    public static T AddUI<T>() where T : UIItem => (T)Instance.Open(UIType.UI, ViewTemplate.Of(typeof(T)));

    public static T AddAbsoluteUI<T>() where T : UIItem => (T)Instance.Open(UIType.AbsoluteUI, ViewTemplate.Of(typeof(T)));

    public static T ShowPopup<T>(bool isUseDim = true) where T : UIItem => (T)Instance.Open(UIType.Popup, ViewTemplate.Of(typeof(T)), isUseDim);

    /// <summary>In place of the screens of the current stack, which stay when there is no such one.</summary>
    public static UIItem? SwitchUI(string path)
    {
        if (ViewTemplate.Find(path) is not null)
        {
            // The whole current stack goes, and an empty one takes its place. Without the new one,
            // the screen would land in the stack below, among screens it has nothing to do with.
            CloseUIContainer();
            AddUIContainer();
        }

        return Instance.Open(UIType.UI, path, "SwitchUI");
    }

    private UIItem? Open(UIType type, string path, string operation, bool isUseDim = true)
    {
        // An unknown path is logged under the name of the public call and gives null; nothing is
        // spawned and no list changes.
        if (JinterResourceCache.Load(path) is { } template)
            return Open(type, template, isUseDim);

        Log.Error($"[JinterUIManager] {operation}() : {(type == UIType.Popup ? "popup" : "UI")} object is null : {path}");
        return null;
    }

    /// <summary>
    /// All ways of opening end here. InitUI has to come before Show, since Show refuses a view that
    /// isn't registered.
    /// </summary>
    private UIItem Open(UIType type, ViewTemplate template, bool isUseDim = true)
    {
        Log.Trace($"[{template.Type.Name}] Instantiate()");
        var parent = type switch { UIType.Popup => popupCanvas, UIType.AbsoluteUI => uiAbsoluteCanvas, _ => uiCanvas };
        var item = (UIItem)JinterObjectPool.Spawn(template, parent);
        item.SiblingIndex = parent.Children.Count;
        switch (type)
        {
            case UIType.Popup:
                // The count is read before the popup is added, so the first one gets depth 1 and
                // the second depth 2. Main screens count from 0 in the same way.
                item.InitUI(type, popups.Count + 1, true);
                popups.Add(item);
                // A popup without a dim doesn't take away the one that an earlier popup brought.
                if (isUseDim)
                    dim.ShowBelow(item);
                BringLoadingToFront();
                // The new popup is in the list already, so this is the one that was on top until
                // now. It is only hidden: it stays in the list, and ClosePopup shows it again.
                PreviousPopup?.Hide();
                item.Show();
                break;

            case UIType.AbsoluteUI:
                // It is visible at once; only its way out is a transition.
                item.InitUI(type, 0, true);
                // Without a Show it stays in State.Add. That counts as registered, so Hide and
                // Dispose work on it all the same.
                ContainerOf(absoluteContainers).Add(item);
                break;

            default:
                var container = ContainerOf(uiContainers);
                item.InitUI(type, container.Count, true);
                container.Add(item);
                item.Show();
                break;
        }

        Introduce(item);
        return item;
    }

    /// <summary>A popup with all that lies around it, as a click there may answer it.</summary>
    private static void Introduce(UIItem item)
    {
        // A popup that opens 0.3 seconds after a click counts as its answer; one that opens 3
        // seconds after it counts as unasked. Screens count as asked for, whenever they open.
        var pointer = Game.Current.Pointer;
        if (item.UIType == UIType.Popup)
            pointer.Introduce(PopupCanvas, isUnasked: pointer.SecondsSinceClick > AnswerSeconds);
        else
            pointer.Introduce(item, isUnasked: false);
    }

    /// <summary>
    /// Makes the first stack when there is none, so a screen can be opened without a call to
    /// AddUIContainer before it.
    /// </summary>
    private static List<UIItem> ContainerOf(List<List<UIItem>> containers)
    {
        if (containers.Count == 0)
            containers.Add([]);
        return containers[^1];
    }

    // Closing

    public static void Close(UIItem item)
    {
        Log.Trace($"[JinterUIManager] Close() : {item.UIType}");
        // The view knows its kind from InitUI. One that was never opened has UIType.None, and
        // nothing happens to it.
        switch (item.UIType)
        {
            case UIType.UI:
                Instance.CloseIn(Instance.uiContainers, item, "CloseUI");
                break;
            case UIType.AbsoluteUI:
                Instance.CloseIn(Instance.absoluteContainers, item, "CloseAbsoluteUI");
                break;
            case UIType.Popup:
                ClosePopup(item);
                break;
        }
    }

    /// <summary>
    /// Searches from the newest stack down, as a screen may be closed while others lie over its
    /// stack. With the stacks [A] and [B], closing B empties and removes the second, and A is shown
    /// again. Closing A instead removes the first, and B stays as it is.
    /// </summary>
    private void CloseIn(List<List<UIItem>> containers, UIItem item, string operation)
    {
        // Has to be read before the view leaves its list; afterwards there is no telling whether
        // this close uncovered the screen.
        var wasCovered = IsScreenCovered;
        for (var i = containers.Count - 1; i >= 0; i--)
        {
            var container = containers[i];
            if (!container.Remove(item))
                continue;

            var wasCurrent = i == containers.Count - 1;
            if (container.Count == 0)
                containers.RemoveAt(i);
            HideAndDispose(item); // which may close others, too
            // The counts are read again here because DisposeUI may have changed the stacks in the
            // meantime.
            if (wasCurrent && container.Count == 0 && containers.Count > 0)
                containers[^1].ForEach(static below => below.Show());
            // Only the step from covered to uncovered counts, so closing one of two full screens
            // in the current stack doesn't call OnUncovered.
            if (wasCovered && !IsScreenCovered && CurrentUIList is [.., var screen])
                screen.OnUncovered();
            return;
        }

        Log.Trace($"[JinterUIManager] {operation}() not found UIItem");
    }

    private static void HideAndDispose(UIItem item)
    {
        // Set before DisposeUI runs, so that an OpenScreen that holds this view reports it as gone
        // from here on, while it still fades.
        item.IsClosing = true;
        LetGo(item);
        // Dispose runs when the transition is over, so the view goes back to the pool only after
        // it is out of sight.
        item.Hide(item.Dispose);
    }

    private static void DisposeAtOnce(UIItem item)
    {
        LetGo(item);
        item.Dispose();
    }

    /// <summary>
    /// Both ways of closing pass through here before the view is disposed of, so DisposeUI runs
    /// while the view is still registered.
    /// </summary>
    private static void LetGo(UIItem item)
    {
        if (item.IsShowingFinger)
            RemoveCurrentFingerPoint();
        Steps.Trace(item, "DisposeUI");
        item.DisposeUI();
    }

    public static void ClosePopup()
    {
        if (CurrentPopup is { } top)
            Close(top);
        else
            Log.Trace("[JinterUIManager] ClosePopup() not found any PopupItem");
    }

    /// <summary>
    /// Works for a popup in the middle of the list, too. With A and B open, closing B brings A back
    /// with the dim below it; closing A leaves B on top, and its Show changes nothing once B is
    /// fully shown.
    /// </summary>
    public static void ClosePopup(UIItem item)
    {
        var popups = Instance.popups;
        // Taking it out first makes a second close of the same popup harmless: it ends in a trace,
        // and DisposeUI isn't called again.
        if (!popups.Remove(item))
        {
            Log.Trace($"[JinterUIManager] Close() not found {item.UIType}");
            return;
        }

        HideAndDispose(item);
        if (CurrentPopup is not { } below)
        {
            Instance.dim.Hide();
            return;
        }

        Instance.dim.MoveBelow(below);
        // Another popup came over this one before it had finished opening, so the player sees it
        // properly only now and the pointer has to hear of it anew.
        if (!below.WasSeen)
            Introduce(below);
        below.Show();
        Instance.BringLoadingToFront();
    }

    // Screens that open from now on lie in a stack of their own. When its last one closes, the stack below comes back.

    public static void AddUIContainer() => Instance.uiContainers.Add([]);

    public static void ShowUIContainer() => Instance.uiContainers.LastOrDefault()?.ForEach(static item => item.Show());

    /// <summary>
    /// The screens stay registered and in their stack, so ShowUIContainer can bring them back.
    /// </summary>
    public static void HideUIContainer() => Instance.uiContainers.LastOrDefault()?.ForEach(static item => item.Hide());

    public static void CloseUIContainer() => CloseLast(Instance.uiContainers, HideAndDispose);

    public static void CloseUIContainerImediatly() => CloseLast(Instance.uiContainers, DisposeAtOnce);

    public static void AddAbsoluteUIContainer() => Instance.absoluteContainers.Add([]);

    public static void ShowAbsoluteUIContainer() => Instance.absoluteContainers.LastOrDefault()?.ForEach(static item => item.Show());

    public static void HideAbsoluteUIContainer() => Instance.absoluteContainers.LastOrDefault()?.ForEach(static item => item.Hide());

    public static void CloseAbsoluteUIContainer() => CloseLast(Instance.absoluteContainers, HideAndDispose);

    public static void CloseAbsoluteUIContainerImediatly() => CloseLast(Instance.absoluteContainers, DisposeAtOnce);

    /// <summary>
    /// Unlike the closing of a single screen, this neither shows the stack below again nor calls
    /// OnUncovered.
    /// </summary>
    private static void CloseLast(List<List<UIItem>> containers, Action<UIItem> close)
    {
        if (containers.Count == 0)
            return;

        var container = containers[^1];
        // The stack leaves the list before its views close. If a DisposeUI closes a neighbour, it
        // isn't found any more; otherwise it would be removed from the list that ForEach walks
        // through, which throws.
        containers.RemoveAt(containers.Count - 1);
        container.ForEach(close);
    }

    public static void CloseAllUIContainer()
    {
        // Only the current stack plays its way out. With three stacks open, the newest fades and
        // the two below it vanish at once.
        CloseUIContainer();
        while (Instance.uiContainers.Count > 0)
            CloseUIContainerImediatly();
    }

    public static void CloseAllPopup()
    {
        // Works on a copy and empties the list first, so a DisposeUI that asks for the current
        // popup or closes another one finds none of these.
        var open = Instance.popups.ToArray();
        Instance.popups.Clear();
        Array.ForEach(open, DisposeAtOnce);
        Instance.dim.Hide();
    }

    /// <summary>Screens go with the scene in which they were opened. What the player has to read or to answer stays.</summary>
    public static void CloseScreens()
    {
        while (Instance.absoluteContainers.Count > 0)
            CloseAbsoluteUIContainerImediatly();
        while (Instance.uiContainers.Count > 0)
            CloseUIContainerImediatly();
        RemoveCurrentFingerPoint();
        RemoveTutorial();
    }

    /// <summary>Back to nothing, when the client starts over.</summary>
    public static void InitiateUI()
    {
        CloseAllUIContainer();
        CloseAllPopup();
        CloseAbsoluteUIContainerImediatly();
    }

    /// <summary>What waits for the player or for a server is over.</summary>
    public static void Dispose()
    {
        Log.Trace("[JinterUIManager] Dispose()");
        CloseAllPopup();
        Instance.loading?.Destroy();
        // Cleared so that the destroyed node isn't used again; a second call passes over it.
        Instance.loading = null;
    }

    /// <summary>
    /// The topmost popup decides for itself whether a click beside it closes it.
    /// </summary>
    internal static void OnDimClick() => CurrentPopup?.OnDimClick();
}
