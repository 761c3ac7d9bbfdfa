/*
 * Lets residents chat, apply to clans, accept applicants and greet newcomers. GoOn drives it: each
 * call fills a nearly empty public room, does what IsDue finds to be due, and gives the answers
 * that Hear has queued. All that is said goes through Say into the chat store. Waits and queued
 * answers are kept in memory only, in plain collections without a lock, so calls must not overlap.
 * GoOn may change the player it is given and leaves saving that player to its caller.
 */
using ClientDataContainer;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Chats;
using Vorn.LocalServer.Clans;
using Vorn.LocalServer.Players;

namespace Vorn.LocalServer.Residents;

/// <summary>
/// The residents' part in talk and clan life. Nothing of it runs by itself: whenever a player looks, what is due by then
/// happens, so an empty house costs nothing.
/// </summary>
internal sealed class Talk(
    Population population, ChatStore chats, ChatRooms rooms, ClanStore clans, ClanRegister register, PlayerStore players, Invitations invitations,
    IRandomGenerator random, TimeProvider clock, LocalServerSettings settings)
{
    private const int LinesAtFirst = 6; // nobody is the first in the room
    private const int ChanceOfAnswer = 75;
    private const int ChanceOfPromotion = 15;
    private const int ChanceOfInvitation = 12;
    /// <summary>
    /// Residents stop applying to a player's clan at this size. Applications still open are not
    /// counted.
    /// </summary>
    private const int MostMembersByThemselves = 10;

    /// <summary>
    /// The next time for each thing, under keys such as "clan/" and the clan's name, so all members
    /// of a clan share one wait.
    /// </summary>
    private readonly Dictionary<string, DateTimeOffset> due = [];
    private readonly List<(DateTimeOffset Time, string Room, string Speaker)> answers = [];

    /// <summary>Somebody is there to see it.</summary>
    public void GoOn(Player player)
    {
        if (!settings.HasResidents)
            return;

        // Counting the tries as well ends the loop even if Newest does not reach six.
        for (var i = 0; i < LinesAtFirst && chats.Newest(ChatRooms.Everybody) < LinesAtFirst && PickResident() is { } early; i++)
            SpeakToEverybody(early);
        if (IsDue(ChatRooms.Everybody, 15, 60) && PickResident() is { } speaker)
            SpeakToEverybody(speaker);
        GiveAnswers();
        if (register.Of(player) is { } clan)
            LiveInClan(player, clan);
        else
            DecideAbout(player);
        // IsDue is asked last, so the wait starts only when the player has a first hero and no
        // conversation yet. That first call returns false; the greeting comes with a GoOn 60 to 90
        // seconds later or after that.
        if (player.FirstHeroId != 0 && player.Conversations.Count == 0 && IsDue("welcome/" + player.AccountName, 60, 90) && PickResident() is { } neighbour)
            Whisper(neighbour, player);
    }

    /// <summary>Somebody has said something, and a resident who hears it may have an answer.</summary>
    public void Hear(string room, ChatLine line, Player? listener)
    {
        // Only queued here, for 3 to 11 seconds ahead; it is said at the first GoOn after that.
        // Say does not call Hear, so an answer brings no further answer.
        if (listener is { IsComputer: true } && line.Type == ChatType.Normal && random.GetRandom(100) < ChanceOfAnswer)
            answers.Add((clock.GetUtcNow().AddSeconds(random.GetRandom(3, 12)), room, listener.Nickname));
    }

    /// <summary>Null where there are none.</summary>
    public Player? PickResident() => population.Find(random.GetRandom(population.Count));

    /// <inheritdoc cref="PickResident()"/>
    public Player? PickResident(string clanName) =>
        players.FindByClan(clanName).FindAll(member => member.IsComputer) is { Count: > 0 } members ? members[random.GetRandom(members.Count)] : null;

    private void SpeakToEverybody(Player speaker)
    {
        // The second roll is made only for elders and leaders who did not invite: 12% of their
        // lines are invitations, 88% * 15% = 13.2% promotions, the rest phrases.
        if (random.GetRandom(100) < ChanceOfInvitation)
            Say(ChatRooms.Everybody, speaker.Nickname, ChatType.PvpCode, "", isPhrase: false, invitations.Add(GameMode.PVP, speaker.Nickname));
        else if (speaker.ClanClass is ClanClass.Elder or ClanClass.Leader && random.GetRandom(100) < ChanceOfPromotion)
            Say(ChatRooms.Everybody, speaker.Nickname, ChatType.ClanPromotion, speaker.ClanName, isPhrase: false);
        else
            Say(ChatRooms.Everybody, speaker.Nickname, "Talk_World_");
    }

    private void GiveAnswers()
    {
        // FindAll returns a new list, so removing from answers inside the loop is allowed.
        foreach (var answer in answers.FindAll(answer => answer.Time <= clock.GetUtcNow()))
        {
            answers.Remove(answer);
            Say(answer.Room, answer.Speaker, "Talk_Answer_");
        }
    }

    private void LiveInClan(Player player, Clan clan)
    {
        if (IsDue("clan/" + clan.Name, 60, 180) && PickResident(clan.Name) is { } member)
            Say(ChatRooms.OfClan(clan.Name), member.Nickname, "Talk_Clan_");

        // IsDue starts a new wait even if the checks after it fail. A resident who already has a
        // clan is no applicant, so many turns pass without one.
        if (player.ClanClass == ClanClass.Leader && IsDue("applicants/" + clan.Name, 30, 240)
            && players.CountByClan(clan.Name) < MostMembersByThemselves && PickResident() is { ClanName: "" } applicant)
        {
            Apply(clan, applicant);
        }
    }

    private void Apply(Clan clan, Player applicant)
    {
        if (clan.Applications.Exists(known => known.AccountName == applicant.AccountName))
            return;

        clan.Applications.Add(new Clan.Application(applicant.AccountName, clock.GetUtcNow().UtcTicks));
        clans.Save(clan);
    }

    /// <summary>Where a resident leads, an application waits a little, as it would with people.</summary>
    private void DecideAbout(Player applicant)
    {
        foreach (var clan in register.ApplicationsOf(applicant))
        {
            var application = clan.Applications.Find(known => known.AccountName == applicant.AccountName)!;
            // Abs keeps a clock that was turned back from holding up an application: an hour in
            // the future counts as waited. The members are read last, only when time and room
            // allow it.
            if (Math.Abs(clock.GetUtcNow().UtcTicks - application.Time) < TimeSpan.FromSeconds(20).Ticks || !register.HasRoom(clan)
                || !players.FindByClan(clan.Name).Exists(member => member is { IsComputer: true, ClanClass: ClanClass.Leader }))
            {
                continue;
            }

            register.Join(clan, applicant, ClanClass.Member);
            // Set on the object only; this method does not save the applicant. Returning here
            // makes sure that just one clan is joined.
            applicant.NeedsLogin = true;
            return;
        }
    }

    private void Whisper(Player neighbour, Player player)
    {
        var conversation = rooms.Open(player, neighbour);
        // The neighbour was read here, so nobody else would store what Open changed in it. The
        // player belongs to the caller.
        players.Save(neighbour);
        Say(conversation.Room, neighbour.Nickname, "Talk_Whisper_");
    }

    /// <summary>Nobody repeats what can still be read above.</summary>
    /// <param name="phrases">They are numbered. A name behind it belongs to something else, such as a clan's introduction.</param>
    private void Say(string room, string speaker, string phrases)
    {
        var texts = TemplateContainer<StringsTemplate>.Find(text => text.StringId.StartsWith(phrases, StringComparison.Ordinal) && char.IsAsciiDigit(text.StringId[phrases.Length]));
        // Asks for half as many lines as there are phrases, so of ten at most five are ruled out
        // and fresh is not empty. Content can be compared with StringId because phrases are stored
        // by their id.
        var recent = chats.Newer(room, -1, texts.Length / 2).ConvertAll(static entry => entry.Line.Content);
        var fresh = Array.FindAll(texts, text => !recent.Contains(text.StringId));
        Say(room, speaker, ChatType.Normal, fresh[random.GetRandom(fresh.Length)].StringId, isPhrase: true);
    }

    private void Say(string room, string speaker, ChatType type, string content, bool isPhrase, int code = 0) =>
        chats.Add(room, new ChatLine(speaker, Regions.Korea, type, content, code, 0, clock.GetUtcNow().UtcTicks, isPhrase));

    /// <summary>The first time after a random wait, then again and again.</summary>
    private bool IsDue(string what, int leastSeconds, int mostSeconds)
    {
        var now = clock.GetUtcNow();
        var isKnown = due.TryGetValue(what, out var time);
        // With a longest wait of 60 seconds, 30 seconds left means not yet. An hour left can only
        // come from a changed clock, so it counts as due.
        if (isKnown && now < time && time - now <= TimeSpan.FromSeconds(mostSeconds)) // a clock that was turned back stops nobody
            return false;

        due[what] = now.AddSeconds(random.GetRandom(leastSeconds, mostSeconds + 1));
        // An unknown key only starts its wait, except for the public room, where somebody speaks
        // at once.
        return isKnown || what == ChatRooms.Everybody;
    }
}
