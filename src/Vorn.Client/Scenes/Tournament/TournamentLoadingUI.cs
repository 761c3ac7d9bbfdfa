/*
 * Counts down on the loading screen to the day's match, from a time that is read once and then
 * reduced by the seconds waited.
 */
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>The last minute before the day's match.</summary>
[View("Prefabs/Common/TournamentLoadingUI")]
public sealed class TournamentLoadingUI : GameLoadingUI
{
    private int leftSeconds;

    protected override Node[] Emblem => [Pieces.Icon("tournament", 176).At(552, 182)];

    protected override void ShowSecond(int waited)
    {
        // With 60 read at second 0, second 15 shows 45; from second 60 on the ready text stands
        // without a number.
        if (waited == 0)
            leftSeconds = TournamentControl.GetTournamentLeftSeconds();
        if (leftSeconds > waited)
            Show(Message.TournamentPreparingMessage, Message.TournamentWaitingMessage, leftSeconds - waited);
        else
            Show(Message.TournamentReadyMessage, Message.TournamentWaitingOthersMessage, null);
    }
}
