/*
 * Checks that an ordinary player gets no administrator gifts, whether through the lobby, through
 * AdminControl or by sending the requests directly. The local function Refuses sends a request and
 * steps the screen until the answer is there.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network;
using Vorn.Client.Network.Player;

namespace Vorn.Client.Tests.Scenes.Admin;

public class AdminRightsTests
{
    [Fact]
    public void Players_find_no_way_to_gifts()
    {
        using var player = new LobbyScreen();
        player.EnterLobby();
        Assert.Null(player.Screen.Find("AdminPage"));
        // A missing button is not enough: opening the page from code must show nothing either.
        AdminControl.Open();
        player.Screen.Step();
        Assert.Null(player.Find<AdminPage>());

        Refuses(new CreateGoldByAdmin(10000));
        Refuses(new CreateCashByAdmin(10000));
        Refuses(new CreatePveCardByAdmin(1000));
        Refuses(new ModifyTrophyPointByAdmin(100));
        Refuses(new UpsertCharacterPieceByAdmin(1000, 10));

        var before = UserInfo.Instance.UserResourceData;
        // The expected error is announced before the call that causes it.
        player.ExpectError("cannot create gold.. 127.0.0.1:");
        AdminControl.AddGold();
        player.Screen.WaitUntil(static () => JinterUIManager.PopupCount == 1); // a refusal is told
        player.Start();
        player.WaitFor<MainSceneUI>();
        var now = UserInfo.Instance.UserResourceData;
        // After a new start the figures equal those from before, so the refused gift left nothing
        // behind.
        Assert.Equal((before.Gold, before.Cash, before.PveCards, before.TrophyPoint), (now.Gold, now.Cash, now.PveCards, now.TrophyPoint));

        void Refuses<TResponse>(ICommonRequest<TResponse> request) where TResponse : class, ICommonResponse
        {
            var answer = WebServerClientModule.Instance.CommonRequest(request, reportError: false);
            player.Screen.WaitUntil(() => answer.IsCompleted);
            Assert.False(answer.Result.Ok);
            // A response that is present but not Ok means that the request was answered and
            // refused, not that the answer was lost. Errors are not reported here, so these
            // refusals add no popup to the count above.
            Assert.NotNull(answer.Result.Response);
        }
    }
}
