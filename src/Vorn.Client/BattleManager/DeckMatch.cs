using ClientDataContainer;
using GameContents.Battle.Events;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Items;
using GameContents.Battle.Party;
using GameContents.StoredDecks;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;

namespace Vorn.Client;

/// <summary>Two battles against a deck that the server keeps for another player. Made when the match begins, dropped at its end.</summary>
/// <param name="Id">By which the server knows it.</param>
/// <param name="RandomSeed">Of both battles.</param>
/// <param name="First">The teams of the first battle.</param>
/// <param name="Second">Those of the second one.</param>
public sealed record DeckMatch(long Id, int RandomSeed, (PartyMakingInfo Ally, PartyMakingInfo Enemy) First, (PartyMakingInfo Ally, PartyMakingInfo Enemy) Second)
{
    private readonly List<bool> wins = [];

    /// <summary>Where the player goes afterwards.</summary>
    public required SceneType ReturnTo { get; init; }

    /// <summary>Tells the server how it went, while the player still looks at the result.</summary>
    public required Action<DeckMatch> Report { get; init; }

    /// <summary>From 0.</summary>
    public int Round => wins.Count;

    public bool IsOver => wins.Count == 2;

    /// <summary>Once both battles are over.</summary>
    public BattleResult Result => (wins[0], wins[1]) switch
    {
        (true, true) => BattleResult.Win,
        (false, false) => BattleResult.Lose,
        _ => BattleResult.Draw,
    };

    /// <summary>Every blow of each battle, by which the server can check what it is told.</summary>
    public List<List<(string Name, int Id, int Turn, string Body)>> BattleEvents { get; } = [];

    public void StartBattle(BattleManager session)
    {
        var (ally, enemy) = Round == 0 ? First : Second;
        var itemPool = new ItemPool(new RandomGeneratorByFixedSeed(RandomSeed), []);
        session.StartOneRoundPvpBattle(ally, enemy, itemPool, TemplateContainer<MapsTemplate>.Find(StoredDeckMatch.MapId), RandomSeed);
    }

    /// <param name="events">All of the battle.</param>
    public void EndBattle(bool isWinner, IEnumerable<BattleEvent> events)
    {
        wins.Add(isWinner);
        BattleEvents.Add([.. events.OfType<DamageEvent>().Select(static hit => (hit.GetType().FullName!, hit.GetId(), hit.Turn, hit.GetSerializedString()))]);
    }
}
