/*
 * Looks up clans and members for display: a random selection, a search, one clan, its members or a
 * single member. None of the handlers saves anything. Clans come from ClanStore and their members
 * from ClanRegister, and both go to Show together, so one member list per clan serves for the
 * count, the names and the clan data alike.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Clans;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Clans;

/// <summary>Clans and their members are open for everybody to see.</summary>
internal sealed class ClanInfoHandler(ClanStore clans, ClanRegister register, PlayerStore players) :
    IHandler<GetRandomClanInfos, GetRandomClanInfosResponse>,
    IHandler<LoadClanInfosOfSpecificName, LoadClanInfosOfSpecificNameResponse>,
    IHandler<LoadClanInfo, LoadClanInfoResponse>,
    IHandler<LoadClanMembers, LoadClanMembersResponse>,
    IHandler<LoadClanMemberInfo, LoadClanMemberInfoResponse>,
    IHandler<GetMyClanMemberInfo, GetMyClanMemberInfoResponse>
{
    /// <summary>
    /// Bounds the random selection and the search alike, so an answer stays small however many
    /// clans there are.
    /// </summary>
    private const int MostClans = 20;

    public GetRandomClanInfosResponse Handle(Player player, GetRandomClanInfos request) => new()
    {
        Ok = true,
        RandomClanDatas = clans.Pick(MostClans).ConvertAll(clan =>
        {
            // The first member's nickname goes out with the clan. A clan without members gives an
            // empty name and a count of 0, not an error.
            var members = register.MembersOf(clan);
            return (members.FirstOrDefault()?.Nickname ?? "", members.Count, Show(clan, members, player));
        }),
    };

    /// <summary>
    /// Spaces around the typed name are cut off first. The answer is Ok whatever the search
    /// returns, so no match is not a failure.
    /// </summary>
    public LoadClanInfosOfSpecificNameResponse Handle(Player player, LoadClanInfosOfSpecificName request) =>
        new() { Ok = true, ClanDatas = clans.Search(request.SpecificClanName.Trim(), MostClans).ConvertAll(clan => ShowWithMembers(clan, player)) };

    /// <summary>
    /// Unlike the search, this fails with Unknown when the name isn't found.
    /// </summary>
    public LoadClanInfoResponse Handle(Player player, LoadClanInfo request) =>
        clans.Find(request.ClanName) is { } clan ? new() { Ok = true, ClanData = ShowWithMembers(clan, player) } : new() { FailReason = FailReasons.Unknown };

    public LoadClanMembersResponse Handle(Player player, LoadClanMembers request) =>
        clans.Find(request.ClanName) is { } clan
            ? new() { Ok = true, ClanMembers = register.MembersOf(clan).ConvertAll(ClanRegister.Show) }
            : new() { FailReason = FailReasons.Unknown };

    /// <summary>Of the player's own clan, which somebody may have left since the list was made.</summary>
    public LoadClanMemberInfoResponse Handle(Player player, LoadClanMemberInfo request) =>
        players.FindByNickname(request.Nickname) is { } member && member.ClanName == player.ClanName
            ? new() { Ok = true, ClanMemberUserData = ClanRegister.Show(member) }
            : new() { FailReason = FailReasons.NoMember };

    /// <summary>
    /// Answered from the player in hand, without a lookup or a check that there is a clan.
    /// </summary>
    public GetMyClanMemberInfoResponse Handle(Player player, GetMyClanMemberInfo request) => new() { Ok = true, MyClanMemberInfo = ClanRegister.Show(player) };

    /// <summary>
    /// Both halves of the answer come from one list, so they can't disagree about who belongs.
    /// </summary>
    private (List<ClanMemberInfo> Members, ClanData Clan) ShowWithMembers(Clan clan, Player reader)
    {
        var members = register.MembersOf(clan);
        return (members.ConvertAll(ClanRegister.Show), Show(clan, members, reader));
    }

    /// <summary>The residents' clans introduce themselves in the reader's language, until a player who leads one finds other words.</summary>
    private static ClanData Show(Clan clan, List<Player> members, Player reader)
    {
        // The clan's own introduction wins. Only when it is empty is a text looked up by name: a
        // clan called Foxes would use Talk_Clan_Foxes, and without such a text it stays empty. The
        // words are set on the ClanData to be sent and not on the Clan, so each reader gets their
        // own language.
        var shown = ClanRegister.Show(clan, members);
        var phrase = "Talk_Clan_" + clan.Name;
        if (shown.Introduction.Length == 0 && TemplateContainer<StringsTemplate>.Find(text => text.StringId == phrase) is [var introduction, ..])
            shown.Introduction = introduction.Get(reader.Language);
        return shown;
    }
}
