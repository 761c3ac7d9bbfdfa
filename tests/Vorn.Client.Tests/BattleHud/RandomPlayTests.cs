/*
 * Plays seeded random games and checks after each stepped frame that no items or gold vanish and
 * that the slots show what the battle holds. Act does one drag or click, then Check compares the
 * hero with the last known wealth and the slots with the item lists. Check also collects the slots
 * that Act drops on, so it has to run once before the first action.
 */
using System.Numerics;
using GameContents.Battle.Units;
using Protocol.GameWebAndClient;
using Vorn.Client.Scenes.BattleScene.Hud;
using static Vorn.Client.Constants.ItemContainerType;
using ItemContainerType = Vorn.Client.Constants.ItemContainerType;

namespace Vorn.Client.Tests.BattleHud;

/// <summary>Somebody who drags and clicks whatever there is, through whole games.</summary>
public sealed class RandomPlayTests
{
    private const int Actions = 1000;

    /// <summary>The result of a drop is on the screen within a tenth of a second.</summary>
    private const int MostFramesBehind = 6;

    private static readonly Vector2 BesidePopups = new(2, 400);

    /// <summary>
    /// The active slots as they were when the current battle was first seen. Check replaces them
    /// with each new battle.
    /// </summary>
    private InventorySlot[] slots = [];
    private GameContents.Battle.Battle? lastBattle;
    private Wealth wealth;
    /// <summary>
    /// Frames in a row with a difference. Six are allowed, the seventh fails.
    /// </summary>
    private int framesBehind;
    private int drags;
    private int rounds;

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Nothing_is_lost_and_the_screen_shows_what_the_battle_holds(int seed)
    {
        using var game = new ArenaGame();
        var random = new Random(seed);
        Check(game);
        for (var action = 0; action < Actions; action++)
        {
            Act(game, random);
            // Between 3 and 11 frames, so the next action may come while the screen is still
            // catching up with the last one.
            for (var frame = random.Next(3, 12); frame > 0; frame--)
            {
                game.Screen.StepUnseen();
                Check(game);
            }
        }

        for (var second = 0; second < 60 && UIManager.HasAnyPopup(); second++)
        {
            game.Screen.ClickUnseen(BesidePopups); // while a skill is to be chosen, it covers them; but not for ever
            game.Screen.StepUnseen(60);
        }

        Assert.False(UIManager.HasAnyPopup());
        // Guards against a run that proves nothing: at least 251 drags and 4 rounds must have
        // happened.
        Assert.True(drags > Actions / 4, $"only {drags} drags");
        Assert.True(rounds > 3, $"only {rounds} rounds");
    }

    private void Act(ArenaGame game, Random random)
    {
        var icons = game.Icons.ToArray();
        // Four times in five a drag, if there are icons and no popup is open. With a popup open,
        // one action in three goes beside it; otherwise anything clickable is hit.
        if (icons.Length > 0 && random.Next(5) > 0 && !UIManager.HasAnyPopup())
        {
            game.Screen.DragUnseen(icons[random.Next(icons.Length)], slots[random.Next(slots.Length)]);
            drags++;
        }
        else if (UIManager.HasAnyPopup() && random.Next(3) == 0)
        {
            game.Screen.ClickUnseen(BesidePopups);
        }
        else if (game.Screen.Clickables.ToArray() is { Length: > 0 } clickables)
        {
            game.Screen.ClickUnseen(clickables[random.Next(clickables.Length)]);
        }
    }

    private void Check(ArenaGame game)
    {
        if (ArenaGame.Session.Battle is not { } battle || battle.GetPlayingUnit() is not { } hero)
            return;

        // Wealth of one battle says nothing about the next, so a new one only sets the starting
        // values and compares nothing yet.
        if (battle != lastBattle)
        {
            (lastBattle, wealth, framesBehind) = (battle, Wealth.Of(hero), 0);
            slots = [.. game.Screen.Game.Root.Descendants().OfType<InventorySlot>().Where(static slot => slot.ActiveInTree)];
            rounds++;
            Assert.False(UIManager.HasAnyPopup());
            return;
        }

        var now = Wealth.Of(hero);
        // Items may become fewer only if gold rises, as in a sale. Gold may fall only if items
        // rise or the offers change, as in a purchase or a refresh.
        Assert.False(now.Items < wealth.Items && now.Gold <= wealth.Gold, $"Items vanished: {wealth} became {now}");
        Assert.False(now.Gold < wealth.Gold && now.Items <= wealth.Items && now.Offers == wealth.Offers, $"Gold vanished: {wealth} became {now}");
        wealth = now;

        var differences = Differences(hero).ToArray();
        // While a dropped item is about, the slots may differ, so the count starts again from
        // zero.
        framesBehind = differences.Length == 0 || game.Hud.IsAnyDroppedItem() ? 0 : framesBehind + 1;
        Assert.True(framesBehind <= MostFramesBehind, $"Round {rounds}, turn {battle.CurrentTurn}, {(game.Hud.IsAnyDroppedItem() ? "drops" : "no drops")}: {string.Join("; ", differences)}");
    }

    private IEnumerable<string> Differences(Unit hero)
    {
        var items = hero.ItemInfo;
        foreach (var (type, held) in new (ItemContainerType, List<ItemData>)[]
        {
            (Inventory, items.GetItemDatasInInventory()), (Warehouse, items.GetItemDatasInWarehouse()), (Shop, items.GetItemDatasInShop()),
            (FriendShop, hero.Battle.GetParty(hero.IsAlly).ItemDatasInFriendShop?.GetValues() ?? []),
        })
        {
            // Empty slots give null, which OfType leaves out. So gaps do not matter but order
            // does: slots with 5, nothing and 7 show "5 7", and "7 5" would be a difference.
            var shown = string.Join(' ', slots.Where(slot => slot.GetInventorySlotPopupType() == type).Select(static slot => slot.GetItemIcon()?.GetItemData()?.Id).OfType<int>());
            var expected = string.Join(' ', held.Where(static item => item.TID != -1).Select(static item => item.Id));
            if (shown != expected)
                yield return $"{type} shows {shown} but holds {expected}";
        }
    }

    /// <param name="Items">In items of the first level.</param>
    private readonly record struct Wealth(int Gold, int Items, string Offers)
    {
        /// <summary>
        /// Each level weighs twice the one before: 1, 2, 4. Two items of level 2 count 2 + 2 = 4,
        /// the same as one of level 3, so merging them loses nothing.
        /// </summary>
        public static Wealth Of(Unit hero) => new(
            hero.ItemInfo.GetGold(),
            hero.ItemInfo.GetItemDatasInInventory().Concat(hero.ItemInfo.GetItemDatasInWarehouse()).Sum(static item => 1 << (item.GetLevel() - 1)),
            string.Join(' ', hero.ItemInfo.GetItemDatasInShop().Select(static item => item.Id)));
    }
}
