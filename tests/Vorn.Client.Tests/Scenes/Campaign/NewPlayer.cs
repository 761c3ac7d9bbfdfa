using System.Numerics;
using Vorn.Client.Framework;
using Vorn.Client.Scenes.BattleScene;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Tests.Scenes.Campaign;

/// <summary>
/// Knows nothing and does as told: clicks where a finger points, else the one button that calls, else goes on reading. It
/// never looks for a button by its name.
/// </summary>
internal sealed class NewPlayer(LobbyScreen player)
{
    private const int Patience = 60 * 60 * 2;
    private const int MostClicks = 500;

    private Game Game => player.Screen.Game;

    /// <summary>How long it played, by the game's clock.</summary>
    public double Seconds => Game.Clocks.UnscaledTime;

    public List<string> Clicks { get; } = [];

    /// <param name="look">Asked before each click.</param>
    public void PlayUntil(Func<bool> isThere, Action<string>? look = null)
    {
        var idle = 0;
        while (!isThere())
        {
            player.Screen.StepUnseen(12);
            if (FindNext() is not var (what, place))
            {
                Thread.Sleep(1); // the servers need real time
                if ((idle += 12) > Patience)
                    throw new TimeoutException($"Nothing leads on after {string.Join(", ", Clicks.TakeLast(12))}; on the screen is: {string.Join(" | ", player.Screen.Texts)}");
                continue;
            }

            idle = 0;
            if (Clicks.Count > MostClicks)
                throw new TimeoutException($"It leads nowhere: {string.Join(", ", Clicks.TakeLast(12))}; on the screen is: {string.Join(" | ", player.Screen.Texts)}");
            look?.Invoke(what);
            Clicks.Add(what);
            player.Screen.Click(place);
        }
    }

    private (string What, Vector2 Place)? FindNext()
    {
        if (JinterUIManager.IsLoading())
            return null;

        var nodes = Game.Root.Descendants().Concat(Game.Overlay.Descendants()).Where(static node => node.ActiveInTree && node.Alpha > 0).ToList();
        if (nodes.OfType<PopupBattleEnd>().Any())
            return ("end", new(640, 360));
        if (nodes.OfType<SkillCandidateData>().FirstOrDefault() is { } skill)
            return ("skill", Middle(skill));
        if (nodes.OfType<FingerPoint>().FirstOrDefault() is { } inBattle)
            return ("finger", inBattle.Position);
        if (nodes.OfType<TutorialNotice>().LastOrDefault(static notice => !notice.IgnoresPointer) is not null)
            return ("board", new(640, 190));
        if (nodes.OfType<ZandorArenaFigerPoint>().FirstOrDefault() is { } finger)
            return ("finger", finger.Position);

        // The button that calls, on what lies on top.
        var calling = player.Screen.Clickables.OfType<Button>().LastOrDefault(static button => button is { Calls: true, Enabled: true })
            ?? player.Screen.Clickables.OfType<Button>().LastOrDefault(static button => button.Name is "OK" or "ConfirmButton");
        return calling is null ? null : ("gold " + calling.Name + calling.Text, Middle(calling));
    }

    private static Vector2 Middle(Node node) => node.ToWorld(node.Size / 2);
}
