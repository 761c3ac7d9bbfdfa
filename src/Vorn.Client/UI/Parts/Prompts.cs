using System.Numerics;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Engine.Platform;
using Message = Vorn.Client.UI.StringsHelper.Message;
using TutorialMessage = Vorn.Client.UI.StringsHelper.TutorialMessage;

namespace Vorn.Client;

/// <summary>Questions and news that several features tell in the same words.</summary>
public static class Prompts
{
    private static Action? retries;

    public static void Reset() => retries = null;

    /// <summary>No answer came: once more, or leave the game. Several who got none are told of by one question.</summary>
    public static void AskRetry(Action retry)
    {
        retries += retry;
        JinterUIManager.ShowConfirm(
            StringsHelper.GetMessage(Message.Notice), StringsHelper.GetMessage(Message.ServerRequestErrorCheckNetworkAskRetry),
            StringsHelper.GetMessage(Message.Confirm), StringsHelper.GetMessage(Message.Cancel), RetryAll, ApplicationManager.Instance.Quit);
    }

    private static void RetryAll()
    {
        var all = retries;
        retries = null;
        all?.Invoke();
    }

    public static void Tell(Message message, Action? onClosed = null) => Tell(StringsHelper.GetMessage(message), onClosed);

    public static void Tell(string text, Action? onClosed = null) =>
        JinterUIManager.ShowAlert(StringsHelper.GetMessage(Message.Notice), text, onClosed);

    /// <summary>On a computer without a browser the player is told the address, to read it elsewhere.</summary>
    /// <param name="next">After the player has got the one or the other.</param>
    public static void OpenPage(string address, Action? next = null)
    {
        if (Device.Current.OpenUrl(address))
            next?.Invoke();
        else
            TellPage(address, next);
    }

    public static void TellPage(string address, Action? next) => Tell(StringsHelper.GetMessage(Message.PageToOpen, address), next);

    /// <summary>The guide explains something in several steps; every click goes on to the next that has a text.</summary>
    /// <inheritdoc cref="JinterUIManager.ShowTutorial"/>
    public static void Explain(TutorialMessage first, TutorialMessage last, Vector2? place = null, Action? onClosed = null)
    {
        const int Step = 10;
        Say(first);

        void Say(TutorialMessage message)
        {
            if (message > last)
            {
                JinterUIManager.RemoveTutorial();
                onClosed?.Invoke();
            }
            else if (StringsHelper.GetTutorialMessage(message) is { Length: > 0 } text)
            {
                JinterUIManager.ShowTutorial(text, SoundManager.WithClickLevel2(() => Say(message + Step)), place);
            }
            else
            {
                Say(message + Step);
            }
        }
    }

    /// <summary>What happened, and below it the system's own words, for whoever helps the player.</summary>
    public static string Explain(Message message, string details) => $"{StringsHelper.GetMessage(message)}\n{ForHelpers(details)}";

    private static string ForHelpers(string details) => $"<size=18><color=#a5714f>{details}</color></size>";

    /// <summary>The server says why in the player's language. What was refused stands small above, for whoever helps the player.</summary>
    /// <param name="operation">The place in the client.</param>
    public static void TellRefusal(string operation, ICommonResponse refused, Action? onClosed = null)
    {
        var asked = $"{operation}{refused.Ok} reason : ";
        Log.Info(asked + refused.FailReason);
        var reason = string.IsNullOrEmpty(refused.FailReason) ? StringsHelper.GetMessage(Message.ServerRequestErrorEtc) : refused.FailReason;
        JinterUIManager.ShowAlert("Error", $"{ForHelpers(asked)}\n{reason}", onClosed);
    }
}
