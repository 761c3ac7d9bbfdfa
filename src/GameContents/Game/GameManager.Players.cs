/*
 * Keeps the two player lists of the game and hands their data, controllers and friend shops on
 * from round to round. CarryOverPlayers rebuilds both lists from the ended battles and refills the
 * shops in the item pool, while RenewDatas replaces them with given ones. The getters turn the
 * lists into data records, either as they stand now or as the round began. A new start offset and
 * gifts to the friend shop are also passed on to the current battles.
 */
using GameContents.Battle.Controller;
using GameContents.Data;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace GameContents.Battle;

// Both teams: who plays, who moves them, and what they own from round to round.
public sealed partial class GameManager
{
    public CharacterDataForBattle? GetPlayer(string nickname) =>
        blueTeamPlayers.Find(player => player.Nickname == nickname) ?? redTeamPlayers.Find(player => player.Nickname == nickname);

    /// <summary>
    /// Same search as GetPlayer, but a miss is logged, so it suits callers that expect the player
    /// to exist.
    /// </summary>
    public CharacterDataForBattle? GetRelatedCharacterDataForBattle(string nickname)
    {
        var player = GetPlayer(nickname);
        if (player is null)
            Log.AssertAndError($"cannot find related character data {nickname}");
        return player;
    }

    public bool IsBlueTeamPlayer(string nickname) => blueTeamPlayers.Exists(player => player.Nickname == nickname);

    public bool IsRedTeamPlayer(string nickname) => redTeamPlayers.Exists(player => player.Nickname == nickname);

    /// <summary>Takes over how the game server sees both teams.</summary>
    public void RenewDatas(
        List<CharacterDataForBattle> blueTeamPlayers,
        List<CharacterDataForBattle> redTeamPlayers,
        List<ItemData> blueTeamFriendShopItems,
        List<ItemData> redTeamFriendShopItems)
    {
        // The lists are taken over by reference, so a later change the caller makes to them shows
        // here too.
        this.blueTeamPlayers = blueTeamPlayers;
        this.redTeamPlayers = redTeamPlayers;
        itemPool.SetBlueFriendShopItems(new ItemContainer(blueTeamFriendShopItems, Consts.MaxItemInFriendShop));
        itemPool.SetRedFriendShopItems(new ItemContainer(redTeamFriendShopItems, Consts.MaxItemInFriendShop));
    }

    /// <summary>
    /// An unknown nickname is logged by FindPlayerToControl and changes nothing.
    /// </summary>
    public void RenewControllers(
        string nickname, IActionController action, ISkillLevelUpController skillLevelUp, IItemController item)
    {
        if (FindPlayerToControl(nickname) is { } player)
            RenewControllers(player, action, skillLevelUp, item);
    }

    /// <summary>
    /// Needs at least one blue player; an empty list throws.
    /// </summary>
    public void RenewControllersOfFirstCharacter(
        IActionController action, ISkillLevelUpController skillLevelUp, IItemController item) =>
        RenewControllers(blueTeamPlayers[0], action, skillLevelUp, item);

    /// <summary>
    /// Both public ways of swapping all three controllers end here, which keeps the swap and
    /// SetPlayingCharacter together.
    /// </summary>
    private static void RenewControllers(
        CharacterDataForBattle player, IActionController action, ISkillLevelUpController skillLevelUp, IItemController item)
    {
        player.RenewControllers(action, skillLevelUp, item);
        player.SetPlayingCharacter();
    }

    /// <summary>
    /// Swaps this one controller and leaves the other two, but still calls SetPlayingCharacter as
    /// the full swap does.
    /// </summary>
    public void RenewSkillLevelUpController(string nickname, ISkillLevelUpController controller)
    {
        if (FindPlayerToControl(nickname) is not { } player)
            return;

        player.RenewSkillLevelUpController(controller);
        player.SetPlayingCharacter();
    }

    private CharacterDataForBattle? FindPlayerToControl(string nickname)
    {
        var player = GetPlayer(nickname);
        if (player is null)
            Log.AssertAndError($"invalid data! {nickname}");
        return player;
    }

    /// <summary>
    /// Turns the ended battles into the teams of the next round. The order matters: the shops are
    /// cleared first, since Add fills only an empty one, and the team fields are replaced last,
    /// since CarryOver looks up each player's team in the old lists.
    /// </summary>
    private void CarryOverPlayers(List<EndedBattleInfos> infos)
    {
        var nextBlue = new List<CharacterDataForBattle>();
        var nextRed = new List<CharacterDataForBattle>();
        // The items to carry over are not lost here, because EndedBattleInfos copied them into
        // lists of its own when it was created.
        itemPool.BlueFriendShopItems?.Clear();
        itemPool.RedFriendShopItems?.Clear();

        foreach (var info in infos)
        {
            // Ally and enemy are the sides of one battle, not the teams: a red player who fought
            // monsters comes back among the allies. CarryOver therefore sorts by nickname.
            info.AllyCharactersInfo.ForEach(player => CarryOver(player, info.AllyFriendShopItems));
            info.EnemyCharactersInfo.ForEach(player => CarryOver(player, info.EnemyFriendShopItems));
        }

        // A player missing from the results is logged, and the shorter list still takes over.
        if (nextBlue.Count != blueTeamPlayers.Count)
            Log.AssertAndError("invalid count!");
        if (nextRed.Count != redTeamPlayers.Count)
            Log.AssertAndError("invalid count!");
        blueTeamPlayers = nextBlue;
        redTeamPlayers = nextRed;

        void CarryOver(CharacterDataForBattle player, List<ItemData> friendShopItems)
        {
            // Needed for the ally side, which can hold NPCs; the enemy list was already filtered
            // when it was made.
            if (player.IsNpc)
                return;
            if (IsBlueTeamPlayer(player.Nickname))
                Add(player, nextBlue, itemPool.BlueFriendShopItems, friendShopItems);
            else if (IsRedTeamPlayer(player.Nickname))
                Add(player, nextRed, itemPool.RedFriendShopItems, friendShopItems);
        }

        static void Add(
            CharacterDataForBattle player, List<CharacterDataForBattle> team, ItemContainer? friendShop, List<ItemData> friendShopItems)
        {
            // A second result for the same nickname is logged and dropped, so the first one
            // counts.
            if (team.Exists(other => other.Nickname == player.Nickname))
            {
                Log.AssertAndError($"invalid state! {player.Nickname}");
                return;
            }

            team.Add(player);
            // A null shop fails this test too and is skipped. If the first player brings back no
            // items, the shop is still empty and the next player's list is tried.
            if (friendShop?.Count() == 0) // all battles of a team share one shop: the first that brings it back is enough
                friendShopItems.ForEach(item => friendShop.TryAdd(item, false));
        }
    }

    public List<CharacterRelatedDatas> GetBlueTeamDatas() => blueTeamPlayers.ConvertAll(GetCurrentDatas);

    public List<CharacterRelatedDatas> GetRedTeamDatas() => redTeamPlayers.ConvertAll(GetCurrentDatas);

    /// <summary>As the round began, for a player who comes back in the middle of it.</summary>
    public List<CharacterRelatedDatas> GetBlueTeamDatasOfInitialRoundInfo() => blueTeamPlayers.ConvertAll(GetInitialDatas);

    /// <inheritdoc cref="GetBlueTeamDatasOfInitialRoundInfo"/>
    public List<CharacterRelatedDatas> GetRedTeamDatasOfInitialRoundInfo() => redTeamPlayers.ConvertAll(GetInitialDatas);

    private static CharacterRelatedDatas GetCurrentDatas(CharacterDataForBattle player) =>
        MakeDatas(player, player.BaseData, player.ItemInfo);

    private static CharacterRelatedDatas GetInitialDatas(CharacterDataForBattle player) =>
        MakeDatas(player, player.InitialBaseData, player.InitialItemInfo);

    /// <summary>
    /// Only base data and item info differ between the current and the initial view; races,
    /// materials, offset and the rest are the player's present values in both.
    /// </summary>
    private static CharacterRelatedDatas MakeDatas(CharacterDataForBattle player, CharacterData data, ItemInfo itemInfo) => new(
        player.Nickname,
        data,
        itemInfo,
        player.Races,
        player.Materials,
        player.InitialXOffset,
        player.AccountLevel,
        player.ClanName,
        player.StatEvents);

    public List<ItemData> GetBlueTeamShopItems() => CopyOf(itemPool.BlueFriendShopItems);

    public List<ItemData> GetRedTeamShopItems() => CopyOf(itemPool.RedFriendShopItems);

    public List<ItemData> GetInitialBlueFriendShopItems() => CopyOf(itemPool.InitialBlueFriendShopItems);

    public List<ItemData> GetInitialRedFriendShopItems() => CopyOf(itemPool.InitialRedFriendShopItems);

    /// <summary>
    /// Gives a new list, empty when there is no shop, so adding to it or removing from it does not
    /// touch the shop. The items are not cloned here.
    /// </summary>
    private static List<ItemData> CopyOf(ItemContainer? friendShop) => [.. friendShop?.GetValues() ?? []];

    /// <summary>Lets the player start the next round one column nearer to the enemy, or back again.</summary>
    public int ChangeAndGetXOffset(string nickname)
    {
        // A missing player, battle or unit is logged and answered with 0.
        if (GetPlayer(nickname) is not { } player)
        {
            Log.AssertAndError($"invalid player {nickname}");
            return 0;
        }

        var offset = player.ChangeAndGetInitialXOffset();
        if (GetRelatedBattle(nickname) is not { } battle)
        {
            Log.AssertAndError($"invalid battle {nickname}");
            return 0;
        }

        if (battle.GetUnit(nickname) is not { } unit)
        {
            Log.AssertAndError($"invalid unit {nickname}");
            return 0;
        }

        // The unit needs the offset as well as the player's data: EndedBattleInfos builds the next
        // round's data from the unit's GetNextRoundInitialX, so without this call the choice would
        // be lost at the carry-over.
        unit.ChangeNextRoundInitialX(offset);
        return offset;
    }

    /// <summary>Puts the item into the friend shop of the player's teammates.</summary>
    public void PushItemToFriendShop(string nickname, ItemData item)
    {
        var team = IsBlueTeamPlayer(nickname) ? blueTeamPlayers : redTeamPlayers;
        // The giver is left out, so a team of one gives an empty list.
        var teammates = team.Select(player => player.Nickname).Where(name => name != nickname).ToList();
        // Does nothing without a current round. The communicator tries its battles in order and
        // stops at the first that reports success, so one item is not pushed into several battles'
        // shops.
        currentBattleCommunicator?.PushItemToFriendShop(teammates, item);
    }
}
