/*
 * Fetches the four best clans of the last season, keeps them by rank and opens the result scene if
 * at least one place is taken. The scene's screen reads them through GetClanRankWarResult, and
 * leaving the scene clears them, so they must be loaded before the scene is entered.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>How the last season of the ranking war has ended.</summary>
public static class ClanRankWarResultControl
{
    public const int Places = 4;

    /// <summary>
    /// Keyed by rank, counted from 1. A null value is a place that no clan has taken.
    /// </summary>
    private static readonly Dictionary<int, ClanRankingWarResultRankingData?> ClanRankWarResults = [];

    public static OpenScreen ClanRankWarResultUI { get; } = new();

    public static void Reset() => ClanRankWarResults.Clear();

    public static async void LoadClanRankingWarResultRankingAsync()
    {
        if (await Servers.Ask(new LoadClanRankingWarResultRanking(), "[ClanWarControl] MatchMemberDataAsync() response : ") is not { } season)
            return;

        ClanRankingWarResultRankingData?[] places = [season.Rank1, season.Rank2, season.Rank3, season.Rank4];
        if (places.All(static place => place is null))
        {
            Prompts.Tell(Message.ClanRankWarNoRecordSeason);
            return;
        }

        ClanRankWarResults.Clear();
        // A clan is filed under its own rank, an empty place under its position: if the third is
        // null, key 3 holds null.
        foreach (var (i, place) in places.Index())
            ClanRankWarResults[place?.Rank ?? i + 1] = place;
        JinterSceneManager.LoadSceneAsync(SceneType.ClanRankWarResultScene);
    }

    /// <summary>
    /// An empty place and a rank that isn't stored both give null, so callers have one case to
    /// handle.
    /// </summary>
    public static ClanRankingWarResultRankingData? GetClanRankWarResult(int rank) => ClanRankWarResults.GetValueOrDefault(rank);
}

[Scene(SceneType.ClanRankWarResultScene)]
public sealed class ClanRankWarResultScene : BaseScene
{
    protected override void AwakeScene() => JinterSceneManager.SetCurrentScene(SceneType.ClanRankWarResultScene);

    protected override void ShowScene()
    {
        var screen = JinterUIManager.AddUI<ClanRankWarResultUI>();
        ClanRankWarResultControl.ClanRankWarResultUI.Current = screen;
        screen.Setup();
    }

    protected override void DestroyScene()
    {
        ClanRankWarResultControl.ClanRankWarResultUI.Close();
        ClanRankWarResultControl.Reset();
    }
}
