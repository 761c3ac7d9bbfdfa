/*
 * Fetches the ranking boards from the server and hands them to the open rank window. Each board
 * method sends one request, turns the answer into rows of place, name, score and deck, and passes
 * them to the window found in the shared holder at that moment. An answer that doesn't come, or
 * comes after the window has closed, changes nothing. The clan dungeon works differently: its
 * records go to the window as they are, and the player's own two places are asked for afterwards.
 */
using System.Runtime.CompilerServices;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;

namespace Vorn.Client;

/// <summary>The names are also those of the boards' pictures.</summary>
public enum RankCategory { None, Tournament, Arena, Scarecrow, Dragon, Golem, Labyrinth, ClanDungeon }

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
        // The old window goes first. Current must be set before Setup, because Setup already loads
        // the first board, and the answer reaches the window only through Current.
        RankUI.Close();
        RankUI.Current = JinterUIManager.AddAbsoluteUI<RankUI>();
        RankUI.Current.Setup();
    }

    // The boards. The open window shows each as soon as it is there; when none comes, it keeps the one before.

    public static async Task TournamentRankAsync()
    {
        // The places of this board come with the server's records and are taken as they are;
        // Rank() isn't used here.
        if (await Ask(new LoadTournamentRankers()) is { } board)
            SetRank(RankCategory.Tournament, board.Rankers.ConvertAll(static entry => Make(entry.Player, entry.Record.Rank, entry.Record.UserData.Point)));
    }

    public static async Task ArenaRankAsync() => SetRank(RankCategory.Arena, await Ask(new LoadTrophyRankers()), static player => player.CurrentTrophyPoint);

    public static async Task ScarecrowRankAsync() =>
        SetRank(RankCategory.Scarecrow, await Ask(new LoadHighestPveScarecrowRecordRankers()), static player => player.HighestPveScarecrowRecord);

    public static async Task DragonRankAsync() =>
        SetRank(RankCategory.Dragon, await Ask(new LoadHighestPveDragonRecordRankers()), static player => player.HighestPveDragonRecord);

    public static async Task GolemRankAsync() => SetRank(RankCategory.Golem, await Ask(new LoadHighestPveGolemRecordRankers()), static player => player.HighestPveGolemRecord);

    public static async Task LabyrinthRankAsync() => SetRank(RankCategory.Labyrinth, await Ask(new LoadHighestPveRecordRankers()), static player => player.HighestPveRecord);

    public static async Task ClanDungeonRankAsync()
    {
        // The window is looked up only after the answer has come, so it is the one open then, not
        // the one open at the time of asking.
        if (await Ask(new LoadHighestClanDungeonRankers()) is not { } board || RankUI.Current is not { } window)
            return;

        var hasClan = User.ClanData is not null;
        window.SetRank(board.ClanRecords, board.ClanDungeonUserRecords);
        // With a clan, the notes about a missing record are hidden until the own places arrive.
        // Without one they are shown at once, and nothing more is asked.
        window.SetClanDungeonClanRankActive(!hasClan);
        window.SetClanDungeonPersonalRankActive(!hasClan);
        if (!hasClan)
            return;

        // Neither call is awaited, so this board counts as loaded while the own places are still
        // under way. They fill their rows in whichever order they arrive.
        ClanDungeonRankClanAsync(isReward: false);
        ClanDungeonRankPersonalAsync(isReward: false);
    }

    private static void SetRank(RankCategory category, LoadTrophyRankersResponse? board, Func<PlayerInfo, int> getScore)
    {
        // Without an answer the window isn't touched, which is what leaves the earlier board
        // standing.
        if (board is not null)
            SetRank(category, Rank(board.Players, getScore));
    }

    private static void SetRank(RankCategory category, List<RankAssetData> rankers) => RankUI.Current?.SetRank(category, rankers);

    // This week's place in the clan dungeon, which needs at least a point

    /// <param name="isReward">For the window that tells what it brings, instead of the boards.</param>
    public static async void ClanDungeonRankClanAsync(bool isReward)
    {
        if (await Ask(new LoadClanDungeonClanRank()) is not { ClanRank: var clan })
            return;

        // The reward window gets only the number of the place, the boards get the whole record.
        // Both get null at 0 points, even if the server sent a record.
        if (isReward)
            ClanControl.ClanDungeonInformationUI.Current?.SetClanReward(clan.Point > 0 ? clan.Rank : null);
        else
            RankUI.Current?.SetOwnClan(clan.Point > 0 ? clan : null);
    }

    /// <inheritdoc cref="ClanDungeonRankClanAsync"/>
    public static async void ClanDungeonRankPersonalAsync(bool isReward)
    {
        if (await Ask(new LoadClanDungeonMyRank()) is not { MyRank: var own })
            return;

        // The same split as for the clan, with the player's own record and points.
        if (isReward)
            ClanControl.ClanDungeonInformationUI.Current?.SetPersonalReward(own.Point > 0 ? own.Rank : null);
        else
            RankUI.Current?.SetOwn(own.Point > 0 ? own : null);
    }

    /// <summary>For players who are on no list.</summary>
    public static RankAssetData MakeOwn(RankCategory category) => new(
        0, User.LocalUserData.NickName, category switch
        {
            RankCategory.Tournament => User.TournamentUserRecord?.UserData.Point ?? 0,
            RankCategory.Arena => User.UserResourceData.TrophyPoint,
            RankCategory.Scarecrow => User.UserResourceData.HighestPveScarecrowRecord,
            RankCategory.Dragon => User.UserResourceData.HighestPveDragonRecord,
            RankCategory.Golem => User.UserResourceData.HighestPveGolemRecord,
            _ => User.UserResourceData.HighestPveRecord,
        },
        [.. User.Deck.Where(static hero => User.GetCharacterUpgradedData(hero) is not null)]);

    /// <summary>Equal scores share a place.</summary>
    private static List<RankAssetData> Rank(List<PlayerInfo> players, Func<PlayerInfo, int> getScore)
    {
        var rankers = new List<RankAssetData>();
        foreach (var player in players)
        {
            var score = getScore(player);
            // Only the entry just before is compared, so the list must come sorted by score.
            // Scores 50, 40, 40, 30 give places 1, 2, 2, 4, since a new score counts all the rows
            // before it.
            var place = rankers is [.., var before] && before.Score == score ? before.Rank : rankers.Count + 1;
            // A place sent by the server wins over the counted one, and an equal score in the next
            // row then takes over that place.
            rankers.Add(Make(player, player.Rank > 0 ? player.Rank : place, score));
        }

        return rankers;
    }

    /// <summary>
    /// Keeps the deck's order but drops each hero for whom the player has no upgrade data, so the
    /// list can be shorter than the deck.
    /// </summary>
    private static RankAssetData Make(PlayerInfo player, int rank, int score) =>
        new(rank, player.Nickname, score, player.UsingDeckInfo.Characters.FindAll(hero => player.CharacterUpgradedDatas.Exists(owned => owned.TemplateId == hero)));

    /// <summary>
    /// The compiler fills in the calling method's name, so a request from ArenaRankAsync is
    /// labelled "[RankControl] ArenaRankAsync() request : ". Callers pass no operation themselves
    /// and take null as no answer.
    /// </summary>
    private static Task<TResponse?> Ask<TResponse>(ICommonRequest<TResponse> request, [CallerMemberName] string operation = "") where TResponse : class, ICommonResponse =>
        Servers.Ask(request, $"[RankControl] {operation}() request : ");

    /// <param name="Rank">0 for none.</param>
    /// <param name="Characters">Of the deck in use.</param>
    public sealed record RankAssetData(int Rank, string Name, int Score, List<int> Characters)
    {
        /// <summary>
        /// Own rows are known by nickname. MakeOwn uses the same nickname, so the row it makes
        /// counts as own too.
        /// </summary>
        public bool IsOwn => Name == User.LocalUserData.NickName;
    }
}
