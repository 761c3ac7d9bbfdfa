using GameContents.Battle;
using GameContents.Battle.Party;
using GameContents.StoredDecks;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;

namespace Vorn.Client;

/// <summary>
/// The items of a stored deck are chosen for one team after the other, each in a battle that never begins. Only when both are
/// ready does the server hear of it.
/// </summary>
public sealed class AutoSettingArenaProcessor
{
    private const int Seeds = 10000;
    private const int Teams = 2;

    // A team that is saved once more replaces what was saved before.
    private readonly List<AutoSettingCharacterData>[] heroes = new List<AutoSettingCharacterData>[Teams];
    private readonly List<AutoSettingItemEvent>[] itemEvents = new List<AutoSettingItemEvent>[Teams];
    private readonly int randomSeed = new RandomGenerator().GetRandom(Seeds);
    private readonly bool isOffense;
    private readonly Action leave;

    private AutoSettingArenaProcessor(bool isOffense, Action leave) => (this.isOffense, this.leave) = (isOffense, leave);

    /// <summary>The set-up that the player is in, or was in last.</summary>
    public static AutoSettingArenaProcessor? Current { get; private set; }

    /// <summary>Which team is set up, from 0.</summary>
    public int CurrentRound { get; private set; }

    public static void Reset() => Current = null;

    /// <param name="isOffense">The deck that attacks, or the one that is attacked.</param>
    /// <param name="leave">Back to where the player came from.</param>
    public static void Start(bool isOffense, Action leave)
    {
        Current = new AutoSettingArenaProcessor(isOffense, leave);
        Current.StartBattle();
    }

    private void StartBattle()
    {
        var session = BattleManager.Instance;
        var team = StoredDeck.MakeTeamsFromDeck(
            OneRoundBattleManager.Nickname, OneRoundBattleManager.AccountLevel, OneRoundBattleManager.Instance.GetDeck(isOffense), isOwn: true,
            session.CreateUnitEventHandler)[CurrentRound];
        session.LeaveJoinedGame();
        session.SetGameManager(new GameManager(
            GameMode.PVPAutoSetting, randomSeed, new PartyMakingInfo(Consts.TeamType.Blue, team), new PartyMakingInfo(Consts.TeamType.Red, []),
            session.CreateUnitEventHandler, isClientBattle: true, NetworkType.Local, stageNo: -1, TimeControl.Stopwatch));
        JinterSceneManager.LoadScene(SceneType.BattleScene);
    }

    /// <returns>True when the whole deck is ready and the server has it. After the first team the second one follows by itself.</returns>
    public async Task<bool> SaveAsync(List<AutoSettingCharacterData> team, List<AutoSettingItemEvent> events)
    {
        (heroes[CurrentRound], itemEvents[CurrentRound]) = (team, events);
        if (CurrentRound < Teams - 1)
        {
            CurrentRound++;
            StartBattle();
            return false;
        }

        var request = new RequestSetUpAutoSettingItems(randomSeed, [.. heroes.SelectMany(static saved => saved)], [.. itemEvents]) { IsOffense = isOffense };
        return await Servers.Ask(request, "[AutoSettingArenaProcessor] SaveAsync() response : ") is not null;
    }

    public void Leave()
    {
        BattleManager.Instance.LeaveJoinedGame();
        leave();
    }
}
