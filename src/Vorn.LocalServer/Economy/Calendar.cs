using System.Globalization;
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;

namespace Vorn.LocalServer.Economy;

/// <summary>The events of the year, one a month. Each has a mail for everybody who comes by.</summary>
internal sealed class Calendar(TimeProvider clock, Mailbox mailbox)
{
    /// <summary>By month. The titles of their mails are called Event_1 and so on.</summary>
    internal static readonly string[] Rewards =
    [
        "Gem_3", "PiecesRare20", "Gold_3", "LabyrinthCards", "PiecesNormal40", "Gem_2",
        "Gold_2", "PiecesHeroic8", "PiecesRare20", "Gem_2", "LabyrinthCards", "Gem_3",
    ];

    /// <param name="now">Local time, by which the client judges whether an event is running.</param>
    public EventData EventOf(DateTime now)
    {
        var begin = now.Date.AddDays(1 - now.Day);
        return new EventData(begin.ToString("yyyy-MM", CultureInfo.InvariantCulture), begin.Ticks, begin.AddMonths(1).Ticks);
    }

    /// <summary>Once for each player. Null when the player has had the mail.</summary>
    public EventRewardNotifier? SendMail(Player player)
    {
        var now = clock.GetLocalNow().DateTime;
        var id = EventOf(now).Id;
        if (player.PastEvents.Contains(id))
            return null;

        player.PastEvents.Add(id);
        var title = TemplateContainer<StringsTemplate>.Find("Event_" + now.Month.ToString(CultureInfo.InvariantCulture));
        var mail = mailbox.Send(player, title, TemplateContainer<RewardsTemplate>.Find(Rewards[now.Month - 1]), TemplateContainer<BoxesTemplate>.InvalidData);
        return new EventRewardNotifier { EventId = id, PostData = mailbox.Show(mail) };
    }
}
