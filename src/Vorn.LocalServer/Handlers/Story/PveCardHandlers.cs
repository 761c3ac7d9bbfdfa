/*
 * Spends cards on a box and gems on further card chances, with one handler for each request. Each
 * checks the balance first, then takes the price and answers with the new values, so a refusal
 * changes nothing. Lack of gems is told through ShownText in the player's language, lack of cards
 * by a fixed reason.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Story;

internal sealed class OpenPveCardBoxHandler(RewardGiver giver) : IHandler<OpenPveCardBox, OpenPveCardBoxResponse>
{
    private const string Box = "PveBox";

    public OpenPveCardBoxResponse Handle(Player player, OpenPveCardBox request)
    {
        if (player.Resources.PveCards < Consts.PveCardOpenCost)
            return new() { FailReason = FailReasons.NotEnoughCards };

        player.Resources.PveCards -= Consts.PveCardOpenCost;
        var answer = new OpenPveCardBoxResponse { Ok = true };
        // Fills the rewards of the answer, and must come before the balances are copied, or the
        // client would miss gems, gold or cards from the box.
        giver.GiveBox(player, TemplateContainer<BoxesTemplate>.Find(Box), answer.Rewards);
        (answer.UpdatedCash, answer.UpdatedGold, answer.UpdatedPveCard) = (player.Resources.Cash, player.Resources.Gold, player.Resources.PveCards);
        return answer;
    }
}

internal sealed class RefillPveCardChanceHandler : IHandler<RefillPveCardChance, RefillPveCardChanceResponse>
{
    public RefillPveCardChanceResponse Handle(Player player, RefillPveCardChance request)
    {
        // The reason is a text to be read by the player, not one of the fixed FailReasons.
        if (player.Resources.Cash < Consts.PveCardRefillCost)
            return new() { FailReason = ShownText.NotEnoughGems(player) };

        player.Resources.Cash -= Consts.PveCardRefillCost;
        // One request buys one chance, and no upper limit is checked here.
        player.Resources.PveCardChance++;
        return new() { Ok = true, PveCardChance = player.Resources.PveCardChance, CurrentCash = player.Resources.Cash };
    }
}

/// <summary>
/// Works like the refill above, but with a price and a counter of its own: buying here leaves
/// PveCardChance as it is.
/// </summary>
internal sealed class RefillPveDungeonCardChanceHandler : IHandler<RefillPveDungeonCardChance, RefillPveDungeonCardChanceResponse>
{
    public RefillPveDungeonCardChanceResponse Handle(Player player, RefillPveDungeonCardChance request)
    {
        if (player.Resources.Cash < Consts.PveDungeonCardRefillCost)
            return new() { FailReason = ShownText.NotEnoughGems(player) };

        player.Resources.Cash -= Consts.PveDungeonCardRefillCost;
        player.Resources.PveDungeonCardChance++;
        return new() { Ok = true, PveDungeonCardChance = player.Resources.PveDungeonCardChance, CurrentCash = player.Resources.Cash };
    }
}

/// <summary>The client presents these refusals as a notice of the game, not as an error: they speak the player's language.</summary>
file static class ShownText
{
    /// <summary>
    /// The text is looked up at each refusal, so a changed player language shows from the next one
    /// on.
    /// </summary>
    public static string NotEnoughGems(Player player) => TemplateContainer<StringsTemplate>.Find("NotEnoughCash").Get(player.Language);
}
