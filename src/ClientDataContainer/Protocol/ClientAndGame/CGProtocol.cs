using Protocol.GameWebAndClient;

namespace Protocol.ClientAndGame;

/// <summary>
/// Client to game server. The place of a message in this list is its number on the wire, which
/// <see cref="CGProtocolId"/> spells out: new ones go to the end.
/// </summary>
public static class CGProtocol
{
    public sealed record JoinGameServer(string AccountName, string Nickname, string OneTimeToken, long GameId, GameMode GameMode);

    public sealed record JoinGameServerByTournament(string AccountName, string Nickname, string OneTimeToken);

    public sealed record ReadyToPickBan(string Nickname);

    public sealed record LeaveGame(string Nickname);

    public sealed record ReconnectGame(string Nickname, string OneTimeToken, long GameId, GameMode GameMode) : ICommonRequest;

    /// <summary>The client's simulation has finished this turn.</summary>
    public sealed record CompleteTurn(string Nickname, int Turn) : ICommonRequest;

    public sealed record ItemRequest(string Nickname, int Turn, int RelatedItem1Id, int RelatedItem2Id, ItemRequestType Type) : ICommonRequest;

    public sealed record SkillLevelUp(string Nickname, int Turn, int TemplateId) : ICommonRequest;

    public sealed record EndRoundResponse(string Nickname, int Turn) : ICommonRequest;

    /// <summary>The client has built the round.</summary>
    public sealed record StartRoundResponse(string Nickname, int Turn) : ICommonRequest;

    public sealed record RollDice(string Nickname) : ICommonRequest;

    /// <summary>Takes one of the heroes that others have given up.</summary>
    public sealed record SelectTombCharacter(string Nickname, int TemplateId) : ICommonRequest;

    public sealed record ExchangeCharacterRequest(string Nickname, string ExchangeNickname) : ICommonRequest;

    public sealed record EmoticonRequest(string Nickname, Consts.EmoticonIndex EmoticonIndex) : ICommonRequest;

    public sealed record ExchangeCharacterResponse(
        string Nickname, bool IsOk, string ExchangeNickname, int ExchangeCharacterTemplateId, int CurrentTemplateId) : ICommonRequest;

    public sealed record DesiredItemRequest(string Nickname, int TemplateId) : ICommonRequest;

    public sealed record ChangeInitialX(string Nickname) : ICommonRequest;

    public sealed record Pong(int Index);
}

public enum CGProtocolId : ushort
{
    JoinGameServer, JoinGameServerByTournament, ReadyToPickBan, LeaveGame, ReconnectGame, CompleteTurn, ItemRequest, SkillLevelUp,
    EndRoundResponse, StartRoundResponse, RollDice, SelectTombCharacter, ExchangeCharacterRequest, EmoticonRequest,
    ExchangeCharacterResponse, DesiredItemRequest, ChangeInitialX, Pong, Max,
}

/// <summary>Marks what only a player of the game may send.</summary>
public interface ICommonRequest;
