using MorvelUtils.Log;
using Vorn.Client.Framework;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>
/// The popups over a battle, the newest on top. Each round is a scene of its own, so the stack belongs to no scene; the
/// screen that is open lends it the place on which popups stand.
/// </summary>
public partial class UIManager
{
    private const byte DimAlpha = 0xcc;

    /// <summary>What a click brings is there at once. What comes later comes unasked, while the player trades.</summary>
    private const double AnswerSeconds = 0.2;

    private static readonly List<Entry> PopupStacks = [];
    private static readonly List<PopupBase> DisableBackgroundPopupStacks = [];
    private static Node? overlayCanvas;
    private static Node? popupBackground;
    private static UIEffectManager? loot;

    private static Node MakePopupCanvas()
    {
        var background = new ColourBox(Colours.Night.WithAlpha(DimAlpha)) { Name = "popup background" }.Stretched().Hidden();
        background.Pointer.Clicked = static _ => ClosePopupByKey();
        return new Node { background }.Stretched().Named("popups");
    }

    public static void Reset()
    {
        isUIHide = isDoubleSpeed = false;
        PopupStacks.Clear();
        DisableBackgroundPopupStacks.Clear();
        overlayCanvas = popupBackground = null;
        loot = null;
    }

    /// <summary>Popups of the round before went with their scene.</summary>
    private static void Register(Node canvas, UIEffectManager effectManager)
    {
        overlayCanvas = canvas;
        loot = effectManager;
        popupBackground = canvas.Children[0];
        PopupStacks.RemoveAll(static entry => !entry.Popup.IsAlive);
        DisableBackgroundPopupStacks.RemoveAll(static popup => !popup.IsAlive);
    }

    /// <summary>A click beside the popup closes it. So does one on it, where nothing takes the click, if all of it is only to be read.</summary>
    /// <param name="worldPositionStays">It stands somewhere already, for instance beside what was clicked.</param>
    /// <param name="onCloseAction">However the popup is closed; it is off the stack by then.</param>
    /// <param name="isAside">The player goes on with the popup below afterwards. Else that one stays in the dark, and the next click closes it.</param>
    public static void SetPopup(PopupBase popup, bool worldPositionStays = false, Action? onCloseAction = null, bool isAside = false)
    {
        if (overlayCanvas is not { IsAlive: true } canvas || popupBackground is null)
        {
            Log.Error($"{popup} has no screen to open on");
            popup.Destroy();
            return;
        }

        popup.BuildOnce();
        if (!popup.IsForChoosing)
        {
            popup.Pointer.Clicked += _ =>
            {
                if (popup.ClosesOnClick)
                    ClosePopup(popup);
            };
        }

        var scale = popup.Scale;
        popupBackground.SiblingIndex = canvas.Children.Count;
        popup.SetParent(canvas, worldPositionStays);
        popup.Scale = scale;
        PopupStacks.Add(new Entry(popup, onCloseAction, isAside));
        ShowBackground();
        Introduce(canvas);
        popup.Alpha = 0;
        popup.Scale = scale * 0.88f;
        popup.Play(Clip.Together(popup.FadeTo(1, 0.12f), popup.ScaleTo(scale, 0.22f, Ease.OutBack)), unscaled: true);
    }

    /// <summary>Something else is there now. Gold is spent with one click, and whoever clicks in this moment means what was there before.</summary>
    internal static void Introduce(Node node)
    {
        var pointer = node.Game.Pointer;
        pointer.Introduce(node, isUnasked: pointer.SecondsSinceClick > AnswerSeconds);
    }

    /// <summary>What lay on top has gone, and below it the shop is open.</summary>
    internal static void Uncover()
    {
        if (overlayCanvas is { IsAlive: true, Parent: { } scene })
            scene.Game.Pointer.Introduce(scene, isUnasked: false);
    }

    private static void ShowBackground()
    {
        if (popupBackground!.Active)
            return;

        popupBackground.Active = true;
        popupBackground.Alpha = 0;
        popupBackground.Play(popupBackground.FadeTo(1, 0.16f), unscaled: true);
    }

    private static void HideBackground()
    {
        if (popupBackground is not null)
            popupBackground.Active = false;
    }

    /// <summary>The battle stays in sight beside this popup.</summary>
    public static void SetDisablePopupBackground(PopupBase popup)
    {
        DisableBackgroundPopupStacks.Add(popup);
        if (PopupStacks.Exists(entry => entry.Popup == popup))
            HideBackground();
    }

    public static void ClosePopup(PopupBase popup)
    {
        var index = PopupStacks.FindLastIndex(entry => entry.Popup == popup);
        if (index >= 0)
            Close(index);
    }

    /// <summary>The newest one.</summary>
    public static void ClosePopup(bool force)
    {
        if (PopupStacks.Count > 0)
            Close(PopupStacks.Count - 1);
    }

    /// <summary>As a click beside it does.</summary>
    /// <returns>Whether there was one, also if it wants an answer first.</returns>
    public static bool ClosePopupByKey()
    {
        if (!HasAnyPopup())
            return false;

        if (PopupStacks[^1].Popup is { ClosesOnClick: false } top)
            top.AskToClose();
        else
            ClosePopup(false);
        return true;
    }

    /// <summary>It leaves the stack first, as what is told of the end often closes it once more.</summary>
    private static void Close(int index)
    {
        var closed = PopupStacks[index];
        PopupStacks.RemoveAt(index);
        Release(closed);
        Uncover();
        if (PopupStacks.FindLast(static entry => entry.Popup.IsAlive)?.Popup is not { } top || DisableBackgroundPopupStacks.Contains(top))
        {
            HideBackground();
        }
        else if (closed.IsAside)
        {
            popupBackground!.SiblingIndex = 0;
            popupBackground.SiblingIndex = top.SiblingIndex - 1;
        }
    }

    public static void CloseAllPopup()
    {
        while (PopupStacks.Count > 0)
        {
            var top = PopupStacks[^1];
            PopupStacks.RemoveAt(PopupStacks.Count - 1);
            Release(top);
        }

        HideBackground();
    }

    private static void Release(Entry entry)
    {
        if (!entry.Popup.IsAlive)
            return;

        entry.OnClose?.Invoke();
        entry.Popup.ReleaseResources();
        DisableBackgroundPopupStacks.Remove(entry.Popup);
        entry.Popup.Destroy();
    }

    /// <summary>Somebody has fallen, and what they had flies to the player.</summary>
    public static bool IsLootOnItsWay => loot is { IsAlive: true, IsAnyOnItsWay: true };

    public static bool HasAnyPopup() => PopupStacks.Exists(static entry => entry.Popup.IsAlive);

    /// <summary>Whether the battle lies in the dark, behind what the player reads.</summary>
    public static bool IsReading => popupBackground is { IsAlive: true, Active: true } || JinterUIManager.PopupCount > 0;

    /// <summary>What is said on the field now would be missed.</summary>
    public static bool IsFieldCovered => IsReading || SceneBase.IsAnyPopupSeen;

    /// <param name="onCloseAction">Gets the alert, which knows the answer.</param>
    /// <param name="needsAnswer">Much hangs on it: a click beside it is none.</param>
    public static void ShowConfirmAlert(
        string title, string contentText, PopupConfirmAlert.PopupType popupType, Action<PopupConfirmAlert>? onCloseAction = null, bool isAside = false,
        bool needsAnswer = false)
    {
        var alert = new PopupConfirmAlert();
        alert.BuildOnce();
        alert.Init(title, contentText, popupType);
        if (needsAnswer)
            alert.DisableClickClose();
        SetPopup(alert, false, () => onCloseAction?.Invoke(alert), isAside);
    }

    private sealed record Entry(PopupBase Popup, Action? OnClose, bool IsAside);
}
