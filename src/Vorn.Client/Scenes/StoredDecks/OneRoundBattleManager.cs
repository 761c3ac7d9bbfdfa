using ClientDataContainer;
using GameContents.Battle.Party;
using GameContents.StoredDecks;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>The player's two prepared decks, as the server keeps them, and the way into battles against those of others.</summary>
public sealed class OneRoundBattleManager : PlayerSingleton<OneRoundBattleManager>
{
    private LeftBattleData? leftBattle;

    /// <summary>The player's standing in the solo arena.</summary>
    public SoloArenaUserData MyData { get; private set; } = new();

    public List<AutoSettingCharacterData> OffenseDeck { get; private set; } = [];

    public List<AutoSettingCharacterData> DefenseDeck { get; private set; } = [];

    public static string Nickname => UserInfo.Instance.LocalUserData.NickName;

    public static int AccountLevel => AccountLevelHelper.Instance.GetAccountLevel(UserInfo.Instance.CharacterUpgradedDatas);

    /// <summary>Before every screen that shows them: decks and items are changed elsewhere.</summary>
    /// <returns>False when the player has none yet, or no answer came. The player knows.</returns>
    public async Task<bool> LoadDeckAsync()
    {
        if (await Servers.Ask(new RequestCurrentSoloArenaStatus(), Message.StoryCharacterSettingNotCompleted) is not { } status)
            return false;

        MyData = status.MyData;
        leftBattle = status.LeftBattle ?? leftBattle;
        if (!IsComplete(status.OffenceDatas))
        {
            Prompts.Tell(Message.StoryCharacterSettingNotCompleted);
            return false;
        }

        OffenseDeck = status.OffenceDatas;
        if (IsComplete(status.DefenceDatas))
            DefenseDeck = status.DefenceDatas;
        return true;
    }

    /// <summary>One that the player hasn't heard of, for the screen that has loaded the decks to tell.</summary>
    public LeftBattleData? TakeLeftBattle()
    {
        var left = leftBattle;
        leftBattle = null;
        return left;
    }

    private static bool IsComplete(List<AutoSettingCharacterData>? deck)
    {
        if (deck?.Count == StoredDeck.Heroes)
            return true;

        Log.Error($"invalid count.. {deck?.Count ?? 0}");
        return false;
    }

    public List<AutoSettingCharacterData> GetDeck(bool isOffense) => isOffense ? OffenseDeck : DefenseDeck;

    /// <summary>The server has agreed to the match. The player's attack deck meets whatever deck the opponent has prepared.</summary>
    /// <param name="report">See <see cref="DeckMatch.Report"/>.</param>
    public void StartBattle(ClanWarUserData opponent, long matchId, int randomSeed, SceneType returnTo, Action<DeckMatch> report)
    {
        var session = BattleManager.Instance;
        var ours = StoredDeck.MakeTeamsFromDeck(Nickname, AccountLevel, OffenseDeck, isOwn: true, session.CreateUnitEventHandler);
        var theirs = StoredDeck.MakeTeamsFromDeck(opponent.Nickname, opponent.AccountLevel, opponent.Deck, isOwn: false, session.CreateUnitEventHandler);
        session.LeaveJoinedGame(); // of a battle that was watched or left before
        session.DeckMatch = new DeckMatch(matchId, randomSeed, MakePair(0), MakePair(1)) { ReturnTo = returnTo, Report = report };
        JinterSceneManager.LoadScene(SceneType.BattleScene);

        (PartyMakingInfo, PartyMakingInfo) MakePair(int team) =>
            (new PartyMakingInfo(Consts.TeamType.Blue, ours[team]), new PartyMakingInfo(Consts.TeamType.Red, theirs[team]));
    }
}
