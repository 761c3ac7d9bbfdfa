using Protocol.ClientAndGame;
using Protocol.ClientAndGame.SharedDataModels;

namespace GameContents.Live;

/// <summary>
/// What has happened in the running round, as the game server tells it in one piece to a player who comes back. Filed by the turns of the
/// player's own battle.
/// </summary>
public sealed class RoundHistory
{
    private readonly Dictionary<int, List<SkillHistoryData>> skillLevelUpHistories = [];
    private readonly Dictionary<int, List<CGProtocol.ItemRequest>> itemRequestHistories = [];
    private readonly Dictionary<int, List<DropGoldHistoryData>> dropGoldEventHistories = [];
    private readonly Dictionary<int, List<DropItemHistoryData>> dropItemEventHistories = [];
    private readonly Dictionary<int, List<GCProtocol.SynchronizeShopItemDatas>> synchronizeShopItemEventHistories = [];

    /// <summary>In which something happened, in order.</summary>
    public SortedSet<int> Turns { get; } = [];

    /// <param name="isInOwnBattle">Other battles of the round count their own turns. What happened there keeps its place between what happened here.</param>
    public void SetRoundHistoryData(RoundHistoryData data, Predicate<string> isInOwnBattle)
    {
        File(itemRequestHistories, data.ItemRequestHistoryDatas, static entry => (entry.Nickname, entry.Turn), isInOwnBattle);
        File(dropItemEventHistories, data.DropItemHistoryDatas, static entry => (entry.Nickname, entry.Turn), isInOwnBattle);
        File(dropGoldEventHistories, data.DropGoldHistoryDatas, static entry => (entry.Nickname, entry.Turn), isInOwnBattle);
        File(skillLevelUpHistories, data.SkillHistoryDatas, static entry => (entry.Nickname, entry.Turn), isInOwnBattle);

        // Offers are found by the turn of their request.
        File(synchronizeShopItemEventHistories, data.SynchronizeShopItemHistoryDatas, static entry => (entry.Nickname, entry.Turn), static _ => true);
    }

    public void ClearHistorys()
    {
        skillLevelUpHistories.Clear();
        itemRequestHistories.Clear();
        dropGoldEventHistories.Clear();
        dropItemEventHistories.Clear();
        synchronizeShopItemEventHistories.Clear();
        Turns.Clear();
    }

    public List<SkillHistoryData> GetSkillHistoryDatas(int turn) => Get(skillLevelUpHistories, turn);

    public List<CGProtocol.ItemRequest> GetItemRequestHistoryData(int turn) => Get(itemRequestHistories, turn);

    public List<DropGoldHistoryData> GetDropGoldEventHistoryDatas(int turn) => Get(dropGoldEventHistories, turn);

    public List<DropItemHistoryData> GetDropItemHistoryDatas(int turn) => Get(dropItemEventHistories, turn);

    public List<GCProtocol.SynchronizeShopItemDatas> GetSynchronizeShopItemHistoryDatas(int turn) => Get(synchronizeShopItemEventHistories, turn);

    private static List<T> Get<T>(Dictionary<int, List<T>> histories, int turn)
    {
        if (!histories.TryGetValue(turn, out var entries))
            histories[turn] = entries = [];
        return entries;
    }

    private void File<T>(Dictionary<int, List<T>> histories, List<T> entries, Func<T, (string Nickname, int Turn)> read, Predicate<string> isInOwnBattle)
    {
        var turn = 0;
        foreach (var entry in entries)
        {
            var (nickname, ownTurn) = read(entry);
            if (isInOwnBattle(nickname))
                turn = ownTurn;
            Get(histories, turn).Add(entry);
            Turns.Add(turn);
        }
    }
}
