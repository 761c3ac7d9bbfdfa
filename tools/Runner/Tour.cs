using Vorn.Client;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Engine;
using Vorn.Engine.Testing;
using Vorn.Engine.Widgets;

namespace Runner;

/// <summary>Leads through everything that can be reached by clicks, from screen to screen, and through none of it twice.</summary>
internal sealed class Tour
{
    private const int MostInSmallWindow = 6;

    private readonly HashSet<string> clicked = [];

    /// <summary>First what a screen holds, then the ways out of it. Null when nothing on it is new.</summary>
    public Node? FindNext(ScreenReader screen) => screen.Clickables.Where(static node => !BreaksOff(node)).Reverse().OrderBy(static node => node.Name is "Back" or "Close")
        .FirstOrDefault(node => clicked.Add(KeyOf(node)));

    public void BeginAgain() => clicked.Clear();

    /// <summary>The way back has led out of the lobby.</summary>
    public static bool IsOver(ScreenReader screen) => screen.Texts.Contains(StringsHelper.GetMessage(StringsHelper.Message.QuitGame));

    /// <summary>Another language or account would end this tour and begin a new one. Live games and battles last for minutes.</summary>
    public static bool BreaksOff(Node node) =>
        node is Dim || node.Name is "QuickMatch" or "StartMatch" or "StartGame" or "Challenge" or "ChallengeNext" or "Participate" || node.Name.StartsWith("Logout", StringComparison.Ordinal)
        || node.Parent is ChoicePopup { Parent.Parent: SelectLanguageUI };

    /// <summary>Rows of a list do the same. What a small window asks or explains is new with each text.</summary>
    private static string KeyOf(Node clickable)
    {
        Node? owner = clickable;
        while (owner is not null && owner.GetType().Assembly != typeof(UIItem).Assembly)
            owner = owner.Parent;
        if (owner is null)
            return "";

        var place = owner.Descendants().TakeWhile(node => node != clickable).Count(static node => node is Button or Toggle);
        var texts = TextsOf(owner);
        if (owner is not UIItem || texts.Count > MostInSmallWindow)
            texts = TextsOf(clickable);
        return $"{owner.GetType().FullName} {place} {string.Concat(texts.SelectMany(static text => text.Where(char.IsLetter)).Take(60))}";
    }

    private static List<string> TextsOf(Node node) => [.. node.Descendants().OfType<Label>().Where(static label => label.ActiveInTree).Select(static label => label.Text)];
}
