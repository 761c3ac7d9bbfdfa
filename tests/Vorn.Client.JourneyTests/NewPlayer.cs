using Runner;
using Vorn.Client.Tests.Scenes;
using Vorn.Engine;

namespace Vorn.Client.JourneyTests;

/// <summary>Plays like a <see cref="Novice"/>, and notices when nothing leads on.</summary>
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
            if (Novice.FindNext(player.Screen.Reader) is not var (what, place))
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
}
