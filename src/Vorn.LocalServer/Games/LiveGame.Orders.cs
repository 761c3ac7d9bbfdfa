/*
 * Takes the orders of players during a round: turns seen, items, wishes, skills, start positions
 * and emoticons. An order finds its hero in the server's battle and changes it there; what
 * succeeds goes through Record, which sends it to everybody and keeps it for those who come back.
 * CompleteTurn gives GoOn the news it needs to play the next turn. LetComputerAct makes the same
 * kinds of changes for players led by the computer, through the same LearnSkill and TryCarryOut
 * that serve people.
 */
using ClientDataContainer;
using GameContents.Battle;
using GameContents.Battle.AI;
using GameContents.Battle.Items;
using GameContents.Battle.Units;
using GameContents.Live;
using Protocol.ClientAndGame;
using Protocol.GameWebAndClient;

namespace Vorn.LocalServer.Games;

// What players want. It is tried on the server's own battle first; what it refuses happens nowhere.
internal sealed partial class LiveGame
{
    /// <summary>
    /// In a round. Nobody clicks as often, and all that happened in a round has to get through to whoever comes back into it.
    /// </summary>
    private const int MostOrders = 400;

    private static readonly TimeSpan TimeToFeel = TimeSpan.FromSeconds(2);

    public void CompleteTurn(GamePlayer player, int turn)
    {
        // Accepts only a turn after SeenTurn and up to the current one. With SeenTurn 4 and
        // CurrentTurn 6, reports of 5 and 6 count; 4 again or 7 is dropped.
        if (phase != Phase.Fight || FightOf(player) is not { } fight || turn <= player.SeenTurn || turn > fight.Battle.CurrentTurn)
            return;

        player.SeenTurn = turn;
        // Only the newest turn says something about the pace, as ReleasedAt holds the time of the
        // last release alone.
        if (turn == fight.Battle.CurrentTurn)
            JudgePace(player, fight);
        GoOn(fight);
    }

    public void RequestItem(GamePlayer player, ItemRequestType type, int item1, int item2)
    {
        if (type == ItemRequestType.DesiredItem)
        {
            Wish(player, item1);
            return;
        }

        var hero = FindHero(player);
        // The order of the checks matters: MayOrder uses up one order, and TryCarryOut changes the
        // battle, so it comes last. A refusal goes to the asker only, with turn 0 if there is no
        // hero.
        if (hero is null || type is < 0 or >= ItemRequestType.SynchronizedShopItemDataByServer || hero.IsFightingPlayers()
            || !MayOrder(player) || !TryCarryOut(player, hero, type, item1, item2))
        {
            player.Connection?.Send(new GCProtocol.ItemRequestFailure(player.Nickname, hero?.GetCurrentTurn() ?? 0, item1, item2, type, Id));
        }
    }

    /// <summary>A wish may be granted at once.</summary>
    /// <param name="itemTemplateId">-1 when the player takes the wish back.</param>
    public void Wish(GamePlayer player, int itemTemplateId)
    {
        var isTakenBack = itemTemplateId == Consts.InvalidItemId;
        // Taking a wish back skips the template lookup, since -1 stands for no item.
        if (FindHero(player) is not { } hero || (!isTakenBack && TemplateContainer<ItemsTemplate>.Find(itemTemplateId).IsInvalid()) || !MayOrder(player))
            return;

        Wishes.Set(hero, itemTemplateId);
        hero.DesiredItem(itemTemplateId);
        Wishes.ForgetFulfilled(hero);
        Record(new GCProtocol.ItemRequestBroadcast(
            player.Nickname, hero.GetCurrentTurn(), itemTemplateId, Consts.InvalidItemId, ItemRequestType.DesiredItem, Id));
    }

    public void LearnSkill(GamePlayer player, int skillId)
    {
        // Not counted by MayOrder: the level-up points set the limit here.
        if (FindHero(player) is { } hero && hero.IsHaveLevelUpPoint()
            && hero.GetProperSkillSet().GetLevelUpSkillCandidates(hero.GetLevel()).Exists(skill => skill.Template.Id == skillId))
        {
            LearnSkill(player, hero, skillId);
        }
        else
        {
            player.Connection?.Send(new GCProtocol.SkillLevelUpFailure(FindHero(player)?.GetCurrentTurn() ?? 0, skillId, Id));
        }
    }

    public void ChangeStart(GamePlayer player)
    {
        // Not recorded for returning players; SendRoundSoFar compares the offsets with those of
        // the round's start instead.
        if (Mode == GameMode.PVP && FindHero(player) is not null && MayOrder(player))
            Send(TeamOf(player), new GCProtocol.BroadcastChangedInitiaiX(player.Nickname, game.ChangeAndGetXOffset(player.Nickname)));
    }

    public void ShowEmoticon(GamePlayer player, Consts.EmoticonIndex emoticon)
    {
        if (emoticon is >= 0 and < Consts.EmoticonIndex.Max && MayOrder(player))
            Send(People, new GCProtocol.BroadcastEmoticonResponse(player.Nickname, (int)emoticon));
    }

    /// <summary>By the time they come, the clients have shown what caused them.</summary>
    private void ShowFeelings()
    {
        foreach (var (nickname, emoticon) in feelings.Take())
        {
            if (players.Find(player => player.Nickname == nickname) is { IsPerson: false } player)
                loop.Reserve(TimeToFeel, () => ShowEmoticon(player, emoticon));
        }
    }

    /// <summary>
    /// Counts refused orders, too. The counter is compared before it grows, so 0 to 399 pass and
    /// the 401st order fails, until StartRound sets it back to 0.
    /// </summary>
    private static bool MayOrder(GamePlayer player) => player.OrdersGiven++ < MostOrders;

    private Unit? FindHero(GamePlayer player) => phase == Phase.Fight ? FightOf(player)?.Battle.GetUnit(player.Nickname) : null;

    /// <summary>
    /// Checks nothing itself: callers make sure that there is a point and that the skill is on
    /// offer. The choice has to be in player.Orders, which the hero was built with, before the
    /// level-up is processed.
    /// </summary>
    private void LearnSkill(GamePlayer player, Unit hero, int skillId)
    {
        var turn = hero.GetCurrentTurn();
        player.Orders.SetLevelUpSkill(skillId, turn);
        hero.ProcessSkillLevelUp();
        Record(new GCProtocol.SkillLevelUpBroadcast(player.Nickname, turn, skillId, Id));
    }

    private bool TryCarryOut(GamePlayer player, Unit hero, ItemRequestType type, int item1, int item2)
    {
        var turn = hero.GetCurrentTurn();
        var before = Belongings.Of(hero);
        hero.ProcessItemRequest(new ItemRequest(turn, type, item1, item2));
        // Unchanged belongings mean that the battle refused the request; then nothing is recorded.
        if (Belongings.Of(hero) == before)
            return false;

        Wishes.ForgetFulfilled(hero);
        // After a refresh the clients lack the new shop until the second message, so only that one
        // is reported as whole.
        var isRefresh = type == ItemRequestType.RefreshItemShop;
        Record(new GCProtocol.ItemRequestBroadcast(player.Nickname, turn, item1, item2, type, Id), isWhole: !isRefresh);
        if (isRefresh)
            Record(new GCProtocol.SynchronizeShopItemDatas(player.Nickname, turn, hero.ItemInfo.GetItemDatasInShop()));
        return true;
    }

    private void LetComputerAct(GamePlayer player, Battle battle)
    {
        if (!player.IsLedByComputer || battle.GetUnit(player.Nickname) is not { } hero)
            return;

        while (hero.IsHaveLevelUpPoint())
        {
            // Asks only if no offer is open. If there is still none afterwards, the loop has to
            // end, although points are left.
            if (player.Orders.Offered.Count == 0)
                hero.AskSkillLevelUp();
            if (player.Orders.Offered.Count == 0)
                break; // it knows everything

            LearnSkill(player, hero, player.Orders.Offered[random.GetRandom(player.Orders.Offered.Count)].Template.Id);
        }

        // Whoever fights elsewhere in this round buys in the same friend shop.
        var shopper = (AIItemController)hero.ItemController;
        shopper.SetPlayerDesiredItemTemplateId([.. People.Where(other => other != player && other.IsBlue == player.IsBlue).Select(FindHero).OfType<Unit>().Select(Wishes.Of)]);
        shopper.DecideAIItemRequests();
        // Copied before the controller is cleared, so that the requests can be carried out now and
        // don't come again next time.
        List<ItemRequest> requests = [.. shopper.GetItemRequests()];
        shopper.ClearItemRequests();
        foreach (var request in requests)
            TryCarryOut(player, hero, request.Type, request.RelatedItem1, request.RelatedItem2);
    }

    /// <summary>What a hero has, to see whether a request changed anything.</summary>
    private readonly record struct Belongings(int Gold, long Worn, long Stored, long Offered)
    {
        public static Belongings Of(Unit hero) => new(
            hero.ItemInfo.GetGold(), Sum(hero.ItemInfo.GetItemDatasInInventory()), Sum(hero.ItemInfo.GetItemDatasInWarehouse()),
            Sum(hero.ItemInfo.GetItemDatasInShop()));

        private static long Sum(List<ItemData> items)
        {
            // Ids 1 and 2 give 1,000,005, but 2 and 1 give 2,000,007, so a mere swap of two items
            // is noticed as well. An empty list gives 0.
            var sum = 0L;
            foreach (var item in items)
                sum = (sum * 1_000_003) + item.Id; // the order counts
            return sum;
        }
    }
}
