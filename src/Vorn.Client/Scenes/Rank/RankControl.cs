using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;

namespace Vorn.Client;

/// <summary>The names are also those of the boards' pictures.</summary>
public enum RankCategory { None, Tournament, Arena, Labyrinth, ClanDungeon }

/// <summary>Who stands where. The servers count.</summary>
public static class RankControl
{
    public static OpenScreen<RankUI> RankUI { get; } = new();

    private static UserInfo User => UserInfo.Instance;

    public static void Init()
    {
    }

    public static void Open()
    {
        RankUI.Close();
        RankUI.Current = JinterUIManager.AddAbsoluteUI<RankUI>();
        RankUI.Current.Setup();
    }

    /// <summary>The best first. Null when the player has been told why there are none.</summary>
    public static async Task<List<RankAssetData>?> LoadAsync(RankCategory category) => category switch
    {
        RankCategory.Tournament => (await Ask(new LoadTournamentRankers(), "TournamentRankAsync"))?.Rankers
            .ConvertAll(static entry => Make(entry.Player, entry.Record.Rank, entry.Record.UserData.Point)),
        RankCategory.Arena => Rank((await Ask(new LoadTrophyRankers(), "ArenaRankAsync"))?.Players, static player => player.CurrentTrophyPoint),
        RankCategory.Labyrinth => Rank((await Ask(new LoadHighestPveRecordRankers(), "LabyrinthRankAsync"))?.Players, static player => player.HighestPveRecord),
        _ => [],
    };

    public static Task<LoadHighestClanDungeonRankersResponse?> LoadClanDungeonAsync() => Ask(new LoadHighestClanDungeonRankers(), "ClanDungeonRankAsync");

    /// <summary>Of this week. Null when the player has been told why there are none.</summary>
    public static async Task<(ClanDungeonClanRecord Clan, ClanDungeonUserRecord Own)?> LoadClanDungeonRanksAsync()
    {
        if (await Ask(new LoadClanDungeonClanRank(), "ClanDungeonRankClanAsync") is not { } clan || await Ask(new LoadClanDungeonMyRank(), "ClanDungeonRankPersonalAsync") is not { } own)
            return null;

        return (clan.ClanRank, own.MyRank);
    }

    /// <summary>For players who are on no list.</summary>
    public static RankAssetData MakeOwn(RankCategory category) => new(
        0, User.LocalUserData.NickName, category switch
        {
            RankCategory.Tournament => User.TournamentUserRecord.UserData.Point,
            RankCategory.Arena => User.UserResourceData.TrophyPoint,
            _ => User.UserResourceData.HighestPveRecord,
        },
        [.. User.Deck.Where(static hero => User.GetCharacterUpgradedData(hero) is not null)]);

    /// <summary>Equal scores share a place.</summary>
    private static List<RankAssetData>? Rank(List<PlayerInfo>? players, Func<PlayerInfo, int> getScore)
    {
        if (players is null)
            return null;

        var rankers = new List<RankAssetData>();
        foreach (var player in players)
        {
            var score = getScore(player);
            var place = rankers is [.., var before] && before.Score == score ? before.Rank : rankers.Count + 1;
            rankers.Add(Make(player, player.Rank > 0 ? player.Rank : place, score));
        }

        return rankers;
    }

    private static RankAssetData Make(PlayerInfo player, int rank, int score) =>
        new(rank, player.Nickname, score, player.UsingDeckInfo.Characters.FindAll(hero => player.CharacterUpgradedDatas.Exists(owned => owned.TemplateId == hero)));

    private static Task<TResponse?> Ask<TResponse>(ICommonRequest<TResponse> request, string operation) where TResponse : class, ICommonResponse =>
        Servers.Ask(request, $"[RankControl] {operation}() request : ");

    /// <param name="Rank">0 for none.</param>
    /// <param name="Characters">Of the deck in use.</param>
    public sealed record RankAssetData(int Rank, string Name, int Score, List<int> Characters)
    {
        public bool IsOwn => Name == User.LocalUserData.NickName;
    }
}
