/*
 * Runs a real battle on a headless screen so that tests can work its panels as a player would. The
 * constructor resets the popups, prepares the battle for a mode, loads the scene and adds gold.
 * Later lookups search the live scene tree at each call, so they follow what the panels currently
 * show. Session and popup state are static, so each game has to be disposed before the next one
 * starts.
 */
using ClientDataContainer;
using GameContents.Battle.Units;
using Vorn.Client.Framework;
using Vorn.Client.Scenes.BattleScene;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Client.Tests.Battle;
using Vorn.Engine.Pictures;
using Vorn.Engine.Testing;

namespace Vorn.Client.Tests.BattleHud;

/// <summary>The player's own screen in the first round of a game, with gold to spend.</summary>
internal sealed class ArenaGame : IDisposable
{
    private readonly BattleScreen battle = new();

    public ArenaGame(string mode = "PVP", int gold = 2000)
    {
        UIManager.Initialize();
        BattleLauncher.Parse(new Dictionary<string, string> { ["mode"] = mode })!.Prepare();
        JinterSceneManager.LoadScene(SceneType.BattleScene);
        Screen.Step(2);
        LoadQueue.Shared.WaitForAll(); // a battle begins when there is something to see
        Hero.ItemInfo.IncreaseGold(gold, false);
        Hud.RefreshAllItems();
        Hud.RefreshGold();
        Screen.Step(2);
    }

    public Headless Screen => battle.Screen;

    public static BattleManager Session => BattleManager.Instance;

    public static Unit Hero => Session.Battle!.GetPlayingUnit()!;

    public UIManager Hud => Screen.Game.Root.Descendants().OfType<UIManager>().Single();

    /// <summary>
    /// Evaluated anew at each enumeration; hidden icons and icons without an item are left out.
    /// </summary>
    public IEnumerable<ItemIcon> Icons => Screen.Game.Root.Descendants().OfType<ItemIcon>().Where(static icon => icon.ActiveInTree && icon.GetItemData() is not null);

    /// <summary>
    /// A snapshot in tree order. Empty slots are included, so an index is a place in the panel and
    /// not the number of an item.
    /// </summary>
    public List<InventorySlot> SlotsOf(Constants.ItemContainerType type) =>
        [.. Screen.Game.Root.Descendants().OfType<InventorySlot>().Where(slot => slot.ActiveInTree && slot.GetInventorySlotPopupType() == type)];

    /// <summary>Into the hero's hands, past every shop.</summary>
    public void Give(params int[] templates)
    {
        foreach (var template in templates)
            Hero.ItemInfo.AddItem(Session.Battle!.ItemPool.CreateNewItem(Hero.Nickname, template), forPrecalculation: false);
        Hud.RefreshMyContainer();
        Hud.RefreshAllItems();
        Screen.Step();
    }

    /// <summary>Different kinds, the cheapest first.</summary>
    public static int[] Kinds(int count) => [.. TemplateContainer<ItemsTemplate>.Values.Take(count).Select(static item => item.Id)];

    public void SavePng(string name) => battle.SavePng("../hud/" + name);

    public void Dispose()
    {
        // Popups go while their screen still exists; the session outlives the screen and is ended
        // last.
        UIManager.CloseAllPopup();
        UIManager.Initialize();
        battle.Dispose();
        Session.DeleteGameManager();
        Session.EndBattle();
    }
}
