using MorvelUtils.Math;
using Protocol.ClientAndGame;
using Protocol.ClientAndGame.SharedDataModels;
using Protocol.GameWebAndClient;

namespace Vorn.LocalServer.Games;

/// <summary>
/// Before the fight the players of one team settle who plays what: dice bring another hero of the own deck, what is given up lies
/// in the tomb for whoever has it in the deck, too, and two players can exchange their heroes.
/// </summary>
internal sealed class HeroDraft
{
    private readonly List<GamePlayer> team;
    private readonly IRandomGenerator random;
    private readonly List<int> tomb = [];
    private readonly List<(GamePlayer Asking, GamePlayer Asked)> openRequests = [];

    public HeroDraft(List<GamePlayer> team, IRandomGenerator random)
    {
        this.team = team;
        this.random = random;
        foreach (var player in team)
            Take(player, player.Data.Deck[random.GetRandom(player.Data.Deck.Count)]);
    }

    public List<PlayerGameData> Describe() =>
        team.ConvertAll(static player => new PlayerGameData(player.Nickname, player.Hero, player.Data.Deck, true, player.DiceLeft, player.Data.Point));

    /// <summary>As if each of them had just been given up for the hero that the player has.</summary>
    public List<GCProtocol.RollDiceResponse> DescribeTomb(GamePlayer player) =>
        tomb.ConvertAll(buried => new GCProtocol.RollDiceResponse(true, player.Nickname, player.Hero.TemplateId, buried, player.DiceLeft));

    public GCProtocol.RollDiceResponse RollDice(GamePlayer player)
    {
        var left = player.Data.Deck.FindAll(hero => !player.HeldHeroes.Contains(hero.TemplateId));
        var previous = player.Hero.TemplateId;
        if (player.DiceLeft == 0 || left.Count == 0)
            return new GCProtocol.RollDiceResponse(false, player.Nickname, previous, previous, player.DiceLeft);

        player.DiceLeft--;
        Take(player, left[random.GetRandom(left.Count)]);
        Bury(previous);
        return new GCProtocol.RollDiceResponse(true, player.Nickname, player.Hero.TemplateId, previous, player.DiceLeft);
    }

    public GCProtocol.SelectAbandonCharacterResponse TakeFromTomb(GamePlayer player, int heroId)
    {
        var previous = player.Hero.TemplateId;
        if (player.FindInDeck(heroId) is not { } hero || !tomb.Remove(heroId))
            return new GCProtocol.SelectAbandonCharacterResponse(false, player.Nickname, heroId, previous);

        Take(player, hero);
        Bury(previous);
        return new GCProtocol.SelectAbandonCharacterResponse(true, player.Nickname, heroId, previous);
    }

    /// <summary>None when there is nothing to ask: each of the two must have the other's hero in the deck.</summary>
    public GCProtocol.ExchangeCharacterRequest? AskToExchange(GamePlayer asking, string nickname)
    {
        if (team.Find(player => player.Nickname == nickname) is not { } asked || asked == asking || !CanExchange(asking, asked))
            return null;

        openRequests.RemoveAll(request => request.Asking == asking);
        openRequests.Add((asking, asked));
        return new GCProtocol.ExchangeCharacterRequest(asking.Nickname, asked.Nickname, asking.Hero.TemplateId, asked.Hero.TemplateId);
    }

    /// <summary>None when nobody had asked, or a hero has changed since.</summary>
    public GCProtocol.ExchangeCharacterBroadcast? AnswerExchange(GamePlayer asked, string nickname, bool isAgreed)
    {
        var index = openRequests.FindIndex(request => request.Asked == asked && request.Asking.Nickname == nickname);
        if (index < 0)
            return null;

        var asking = openRequests[index].Asking;
        openRequests.RemoveAt(index);
        if (isAgreed)
        {
            var (first, second) = (asking.FindInDeck(asked.Hero.TemplateId)!, asked.FindInDeck(asking.Hero.TemplateId)!);
            Take(asking, first);
            Take(asked, second);
        }

        return new GCProtocol.ExchangeCharacterBroadcast(isAgreed, asking.Nickname, asking.Hero, asked.Nickname, asked.Hero);
    }

    /// <summary>For somebody who has left: whoever has asked can ask others.</summary>
    public List<GCProtocol.ExchangeCharacterBroadcast> DeclineAll(GamePlayer asked) =>
        openRequests.FindAll(request => request.Asked == asked).ConvertAll(request => AnswerExchange(asked, request.Asking.Nickname, isAgreed: false)!);

    private static bool CanExchange(GamePlayer one, GamePlayer other) =>
        one.FindInDeck(other.Hero.TemplateId) is not null && other.FindInDeck(one.Hero.TemplateId) is not null;

    private void Take(GamePlayer player, CharacterUpgradedData hero)
    {
        player.Hero = hero;
        player.HeldHeroes.Add(hero.TemplateId);
        openRequests.RemoveAll(request => request.Asking == player || request.Asked == player); // they were about another hero
    }

    private void Bury(int heroId)
    {
        if (!tomb.Contains(heroId))
            tomb.Add(heroId);
    }
}
