using System.Numerics;
using Vorn.Engine;
using Vorn.Engine.Input;
using Vorn.Engine.Views;

namespace Vorn.Client.Framework;

/// <summary>What every feature tells and asks the player, and how it lets them wait.</summary>
public sealed partial class JinterUIManager
{
    private const string AlertPath = "Prefabs/Popup/Alert";
    private const string ConfirmPath = "Prefabs/Popup/Confirm";

    private Loading? loading;
    private TutorialNotice? tutorialNotice;

    /// <summary>Nothing is announced while it is set; questions still are.</summary>
    [ProgramWide]
    public static bool IgnoreAlert { get; set; }

    /// <summary>What the player has not put away yet is not said again.</summary>
    public static void ShowAlert(string title, string description, Action? callback = null)
    {
        if (!IgnoreAlert && !Instance.popups.OfType<Alert>().Any(open => open.SaysAlso(description, callback)))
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

    /// <param name="description">Stands over what was won and lost. Nothing when that says it all.</param>
    public static void ShowAlert(string title, int gold, int trophyPoint, int reward, Action? callback, string description = "")
    {
        if (!IgnoreAlert)
            ((Alert)ShowPopup(AlertPath)!).Setup(title, gold, trophyPoint, reward, callback, description);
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

    /// <param name="place">Of the board, where the screen is to stay in sight. Else it lies in the dark.</param>
    public static void ShowTutorial(string text, Action? clicker, Vector2? place = null)
    {
        var manager = Instance;
        if (manager.tutorialNotice is not { IsAlive: true } notice)
        {
            notice = (TutorialNotice)ViewTemplate.Of(typeof(TutorialNotice)).Make();
            manager.popupCanvas.Add(manager.tutorialNotice = notice.Hidden());
        }

        notice.SetText(text);
        notice.Active = true;
        notice.SiblingIndex = manager.popupCanvas.Children.Count;
        notice.IsVeiled = place is null;
        if (place is { } middle)
            notice.MoveNoticeBoardToPosition(middle);
        else
            notice.MoveNoticeBoardToDefault();
        notice.OnPointerClickDelegate = clicker;
    }

    public static bool IsExplaining => Instance.tutorialNotice is { ActiveInTree: true };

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

    /// <summary>A message is answered by key as by its buttons, once it is there to be read.</summary>
    public static bool AnswerKey(Key key) =>
        CurrentPopup is { UIState.Current: UIItem.State.Show } popup && (popup is Confirm || !IsLoading()) && popup.OnKey(key);
}
