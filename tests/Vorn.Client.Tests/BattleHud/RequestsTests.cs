/*
 * Plays one battle twice with the same shopping, first by racing its turns without the scene and
 * then frame by frame in the battle scene, and expects the same events from both. Prepare gives
 * both runs the same start, and Shop picks its request from the number of ended turns alone, so
 * neither run can shop differently unless the battle itself differs.
 */
using GameContents.Battle;
using GameContents.Battle.AI;
using GameContents.Battle.Events.UnitEvents;
using Vorn.Client.Framework;
using Vorn.Client.Scenes.BattleScene;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Client.Tests.Battle;

namespace Vorn.Client.Tests.BattleHud;

public sealed class RequestsTests
{
    /// <summary>
    /// Ended turns at the last request. It must be zero again before the second run, or Shop would
    /// already send a request before any turn has ended.
    /// </summary>
    private int lastTurn;

    private static BattleManager Session => BattleManager.Instance;

    [Fact]
    public void A_player_who_shops_changes_the_battle_and_the_picture_does_not()
    {
        using var screen = new BattleScreen();
        Prepare();
        var game = Session.GameManager!;
        // Only the action controller is exchanged. The item controller stays, as Shop sends its
        // requests through it.
        game.RenewControllers(Session.NicknameLocal, new AIActionController(), Session.SkillLevelUpController!, Session.ItemController!);
        game.CreateRound(itemAlreadyAttributed: false, []);
        Session.SetCurrentGameManagerBattle(Session.NicknameLocal);
        while (Session.Battle!.State != BattleState.Ended)
        {
            Shop();
            // Requests are handled before the next tick, so that they count from the same turn on.
            Session.ProcessLocalRequests();
            if (game.ExpectNextRaceTurn(Session.NicknameLocal) == ProcessActionResult.TickPassed)
                game.RaceTurn(Session.NicknameLocal);
            else
                Session.RaceTurnOfLocalBattles();
        }

        // A finished array, taken before Prepare deletes the game that the events belong to.
        var calculated = DescribeEvents();

        Prepare();
        JinterSceneManager.LoadScene(SceneType.BattleScene);
        // No battle exists at first while the scene loads. Null is not Ended either, so the loop
        // goes on stepping.
        while (Session.Battle?.State != BattleState.Ended)
        {
            if (Session.Battle is not null)
                Shop();
            screen.Screen.StepUnseen();
        }

        Assert.Equal(calculated, DescribeEvents());
        // Two runs in which nothing was ever acquired would be equal too, and prove little.
        Assert.Contains(calculated, static line => line.Contains(nameof(AcquireItemEvent), StringComparison.Ordinal));
        UIManager.CloseAllPopup();
    }

    private void Prepare()
    {
        Session.DeleteGameManager();
        Session.EndBattle();
        BattleLauncher.Parse(new Dictionary<string, string> { ["mode"] = "PVP" })!.Prepare();
        lastTurn = 0;
    }

    /// <summary>Something else after each turn.</summary>
    private void Shop()
    {
        var turn = Session.GetAllInvokedEvents().Count(static e => e is EndTurnEvent);
        if (turn == lastTurn)
            return;

        lastTurn = turn;
        var (items, requests) = (Session.Battle!.GetPlayingUnit()!.ItemInfo, Session.ItemController!);
        // Turn 1 buys, 2 stores, 3 sells, 4 refreshes, 5 buys again. If the list in question is
        // empty, its pattern does not match and the shop is refreshed instead.
        switch (turn % 4)
        {
            case 1 when items.GetItemDatasInShop() is [var offer, ..]:
                requests.RequestBuyItem(offer);
                break;
            case 2 when items.GetItemDatasInInventory() is [var item, ..]:
                requests.RequestMoveItemToWarehouse(item);
                break;
            case 3 when items.GetItemDatasInWarehouse() is [var item, ..]:
                requests.RequestSellItemInWarehouse(item);
                break;
            default:
                requests.RequestRefreshShop();
                break;
        }
    }

    /// <summary>Without what only a scene is told, and without the numbers, of which that takes some.</summary>
    private static string[] DescribeEvents() =>
        [.. Session.GetAllInvokedEvents().Where(static e => e is not AskSkillLevelUpEvent).Select(static e => $"{e.Turn} {e.GetType().Name} {e.GetSerializedString()}")];
}
