/*
 * Checks the countdown to a tournament match against a clock that the test moves by hand. The
 * constructor hands the clock to the client once the screen exists. Each case then puts a match
 * into the shared UserInfo, moves the clock and compares both the seconds left and the text of a
 * freshly refreshed label.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client.Tests.Scenes.Tournament;

public sealed class CountdownTests : IDisposable
{
    private readonly ClientScreen client = new();
    private readonly MovedClock clock = new();

    public CountdownTests() => ClientScreen.SetClock(clock);

    public void Dispose() => client.Dispose();

    /// <param name="left">The door opens at 59.</param>
    [Theory]
    [InlineData(450_187, 0.0, TournamentStateType.Ready, 450_187, "125:03:06")]
    [InlineData(100, 40.9, TournamentStateType.Ready, 60, "00:00:59")]
    [InlineData(100, 41.0, TournamentStateType.Ready, 59, "00:00:58")]
    [InlineData(100, 99.6, TournamentStateType.Ready, 1, "00:00:00")]
    [InlineData(100, 100.0, TournamentStateType.Ready, 0, Message.TournamentProcessing)]
    [InlineData(100, 160.0, TournamentStateType.BlueWin, -60, Message.TournamentEnded)]
    public void The_lobby_counts_down_to_the_match(int seconds, double elapsed, TournamentStateType state, int left, object text)
    {
        UserInfo.Instance.TournamentMatch = new TournamentMatch { LeftSeconds = seconds, State = state };
        Assert.Equal(seconds, TournamentControl.GetTournamentLeftSeconds());

        clock.Move(TimeSpan.FromSeconds(elapsed));

        var shown = new Label();
        TournamentControl.RefreshTournamentText(shown);
        // Part seconds are rounded up, and the text runs one second behind the number: 100 - 40.9
        // = 59.1 gives 60 and "00:00:59".
        Assert.Equal(left, TournamentControl.GetTournamentLeftSeconds());
        Assert.Contains(text is Message message ? StringsHelper.GetMessage(message) : (string)text, shown.Text);
    }
}
