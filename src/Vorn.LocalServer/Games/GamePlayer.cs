using GameContents.Live;
using Protocol.GameWebAndClient;

namespace Vorn.LocalServer.Games;

/// <summary>Somebody who plays in a live game: a person, there or not, or a computer player.</summary>
internal sealed class GamePlayer(UserGameData data, bool isBlue)
{
    /// <summary>No turn of the round has been seen yet, not even its start.</summary>
    public const int NothingSeen = -1;

    public UserGameData Data { get; } = data;

    public string Nickname => Data.Nickname;

    public bool IsBlue { get; } = isBlue;

    public bool IsPerson => !Data.IsAIPlayer;

    /// <summary>None while the person is away.</summary>
    public GameHandler? Connection { get; set; }

    /// <summary>Perhaps only for a moment.</summary>
    public bool HasCome { get; set; }

    /// <summary>While nobody sits in front of the hero, the computer chooses skills and items.</summary>
    public bool IsLedByComputer => Connection is null;

    public ReceivedActionController Orders { get; } = new();

    /// <summary>The hero that fights: one of the deck.</summary>
    public CharacterUpgradedData Hero { get; set; } = data.Deck[0];

    /// <summary>Heroes that the player has had before the fight. Dice bring no hero twice.</summary>
    public HashSet<int> HeldHeroes { get; } = [];

    public int DiceLeft { get; set; } = data.DiceCount;

    /// <summary>The last turn that the player's machine has shown.</summary>
    public int SeenTurn { get; set; } = NothingSeen;

    /// <summary>Catches up with the others, who don't wait.</summary>
    public bool IsBehind { get; set; }

    public int TimesLate { get; set; }

    /// <summary>By which the others would be further without this player. Quick turns make up for slow ones.</summary>
    public TimeSpan Delay { get; set; }

    /// <summary>Whether the player won, for each round that is over.</summary>
    public List<bool> Verdicts { get; } = [];

    /// <summary>The rounds that ended before the person's eyes.</summary>
    public HashSet<int> SeenRounds { get; } = [];

    /// <summary>What the computer wins for somebody who was away for most of the game belongs to nobody. A line that breaks at the end costs nothing.</summary>
    public bool HasEarned => 2 * SeenRounds.Count >= Verdicts.Count;

    /// <summary>In this round, by the person and not by the computer.</summary>
    public int OrdersGiven { get; set; }

    /// <summary>The others wait for this player's machine to show the turn.</summary>
    public bool IsAwaited => Connection is not null && !IsBehind;

    public CharacterUpgradedData? FindInDeck(int heroId) => Data.Deck.Find(hero => hero.TemplateId == heroId);
}
