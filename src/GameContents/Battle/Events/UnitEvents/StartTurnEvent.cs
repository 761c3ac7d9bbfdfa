using Protocol.GameWebAndClient;

namespace GameContents.Battle.Events.UnitEvents;

/// <summary>A turn begins. It carries enough of the battle's state to find the turn in which two clients part.</summary>
public sealed class StartTurnEvent(
    int id, int turn, List<(string Nickname, int Speed, double ActionGauge)> speedAndActionGauges, int randomGeneratorIndex, int raceCalledCount,
    bool isAdditionalTurn, List<ItemData>? itemDatas, List<ItemData>? itemDatasInWarehouse, double actionGauge)
    : BattleEvent(id, turn)
{
    public bool IsAdditionalTurn { get; } = isAdditionalTurn;
    public List<(string Nickname, int Speed, double ActionGauge)> SpeedAndActionGauges { get; } = speedAndActionGauges;
    public int RandomGeneratorIndex { get; } = randomGeneratorIndex;
    public int RaceCalledCount { get; } = raceCalledCount;
    public List<(int Id, int Tid, int Tid2, int Tid3, int Tid32)> ItemDatas { get; } = Numbers(itemDatas);
    public List<(int Id, int Tid, int Tid2, int Tid3, int Tid32)> ItemDatasInWarehouse { get; } = Numbers(itemDatasInWarehouse);

    /// <summary>Of the acting unit.</summary>
    public double ActionGauge { get; } = actionGauge;

    private static List<(int Id, int Tid, int Tid2, int Tid3, int Tid32)> Numbers(List<ItemData>? items)
    {
        if (items is null or [])
            return [];

        var numbers = new List<(int, int, int, int, int)>(items.Count);
        foreach (var item in items)
        {
            if (item is not null) // a list from a file can have gaps
                numbers.Add((item.Id, item.TID, item.TID2, item.TID3, item.TID32));
        }

        return numbers;
    }
}
