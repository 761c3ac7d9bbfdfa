using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Players;

namespace Vorn.LocalServer.Wars;

internal sealed class WarRewards(PlayerStore players, Mailbox mailbox)
{
    /// <summary>To everybody on the side who has fought, by mail.</summary>
    /// <param name="current">The player whose request this is: their record is saved later.</param>
    public void Send(Player current, War.Side side, IReadOnlyList<ClanWarRewards.Row> rows, string title)
    {
        foreach (var (rank, fighter) in side.ByContribution.Index())
        {
            if (fighter.Point == 0)
                return;

            var player = fighter.AccountName == current.AccountName ? current : players.Find(fighter.AccountName);
            if (player is null or { IsComputer: true })
                continue;

            var row = ClanWarRewards.Of(rows, rank);
            var text = TemplateContainer<StringsTemplate>.Find(title);
            mailbox.Send(player, text, SystemEnums.ItemType.ClanPoint, row.ClanPoints);
            mailbox.Send(player, text, TemplateContainer<RewardsTemplate>.InvalidData, TemplateContainer<BoxesTemplate>.Find(row.Chest));
            if (player != current)
                players.Save(player);
        }
    }
}
