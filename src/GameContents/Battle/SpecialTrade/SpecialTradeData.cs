using ClientDataContainer;

namespace GameContents.Battle.SpecialTrade;

/// <summary>A bought special trade that stays in force for some rounds.</summary>
public sealed class SpecialTradeData(StageSpecialTradesTemplate template)
{
    private const int adjustedRoundCount = 3;

    public StageSpecialTradesTemplate Template { get; } = template;

    /// <summary>Round closings until the trade ends. The round in which it was bought is still to be closed, hence one more.</summary>
    public int LeftRound { get; private set; } = adjustedRoundCount + 1;

    public void DecreaseLeft() => LeftRound--;
}
