/*
 * Turns the standings of a war into mail: a fighter's rank within the side picks a row from that
 * side's reward table, and each person is sent the best row earned.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Players;

namespace Vorn.LocalServer.Wars;

internal sealed class WarRewards(PlayerStore players, Mailbox mailbox)
{
    /// <summary>To everybody who has fought, by mail. Whoever has changed the clan and fought for both gets the better reward only.</summary>
    /// <returns>Whether any person got something.</returns>
    public bool Send(IEnumerable<(War.Side Side, IReadOnlyList<ClanWarRewards.Row> Rows)> sides, string title)
    {
        // Sorted by falling points, so the first fighter without any ends the side. Ranks count
        // from 0.
        var earned = sides
            .SelectMany(static entry => entry.Side.ByContribution
                .TakeWhile(static fighter => fighter.Point > 0)
                .Select((fighter, rank) => (fighter.AccountName, Row: ClanWarRewards.Of(entry.Rows, rank))))
            .GroupBy(static entry => entry.AccountName, static entry => entry.Row);
        var hasGiven = false;
        foreach (var rows in earned)
        {
            // Residents get nothing but keep their rank: a person behind two of them still gets
            // the row for rank 2.
            if (players.Find(rows.Key) is not { IsComputer: false } player)
                continue;

            // Clan points alone decide, and the chest comes from that same row.
            var (points, chest) = rows.MaxBy(static row => row.ClanPoints);
            var text = TemplateContainer<StringsTemplate>.Find(title);
            mailbox.Send(player, text, SystemEnums.ItemType.ClanPoint, points);
            mailbox.Send(player, text, TemplateContainer<RewardsTemplate>.InvalidData, TemplateContainer<BoxesTemplate>.Find(chest));
            players.Save(player);
            hasGiven = true;
        }

        return hasGiven;
    }
}
