/*
 * Builds the messages for the game server: each Create method packs its arguments into one
 * CGProtocol packet, and Make wraps that into a JsonMessage. Nothing is sent, stored or checked
 * here, so values go out as the caller gave them. CGClientSession uses the factory for the moves
 * within a game.
 */
using MorvelCore.Network;
using Protocol.ClientAndGame;
using Protocol.GameWebAndClient;

namespace Vorn.Client.Network.Sessions;

/// <summary>All that a client can say to a game server.</summary>
public static class CGMessageFactory
{
    public static JsonMessage CreateJoinGameServer(string accountName, string nickname, string oneTimeToken, long gameId, GameMode gameMode) =>
        Make(new CGProtocol.JoinGameServer(accountName, nickname, oneTimeToken, gameId, gameMode));

    /// <summary>
    /// Unlike the ordinary join, this one names neither a game id nor a mode.
    /// </summary>
    public static JsonMessage CreateJoinGameServerByTournament(string accountName, string nickname, string oneTimeToken) =>
        Make(new CGProtocol.JoinGameServerByTournament(accountName, nickname, oneTimeToken));

    public static JsonMessage CreateReadyToPickBan(string nickname) => Make(new CGProtocol.ReadyToPickBan(nickname));

    public static JsonMessage CreateLeaveGame(string nickname) => Make(new CGProtocol.LeaveGame(nickname));

    /// <summary>
    /// Takes no account name: nickname, token, game id and mode are all that goes out.
    /// </summary>
    public static JsonMessage CreateReconnectGame(string nickname, string oneTimeToken, long gameId, GameMode gameMode) =>
        Make(new CGProtocol.ReconnectGame(nickname, oneTimeToken, gameId, gameMode));

    public static JsonMessage CreateCompleteTurn(string nickname, int turn) => Make(new CGProtocol.CompleteTurn(nickname, turn));

    /// <summary>
    /// Turn and both item ids are ints in a row, so a wrong order compiles. Both ids have to be
    /// given whatever the type.
    /// </summary>
    public static JsonMessage CreateItemRequest(string nickname, int turn, int relatedItem1Id, int relatedItem2Id, ItemRequestType type) =>
        Make(new CGProtocol.ItemRequest(nickname, turn, relatedItem1Id, relatedItem2Id, type));

    public static JsonMessage CreateSkillLevelUp(string nickname, int turn, int templateId) => Make(new CGProtocol.SkillLevelUp(nickname, turn, templateId));

    public static JsonMessage CreateEndRoundResponse(string nickname, int turn) => Make(new CGProtocol.EndRoundResponse(nickname, turn));

    /// <summary>
    /// Has the same fields as EndRoundResponse, so only the packet type tells the two apart.
    /// </summary>
    public static JsonMessage CreateStartRoundResponse(string nickname, int turn) => Make(new CGProtocol.StartRoundResponse(nickname, turn));

    public static JsonMessage CreateRollDice(string nickname) => Make(new CGProtocol.RollDice(nickname));

    public static JsonMessage CreateSelectTombCharacter(string nickname, int templateId) => Make(new CGProtocol.SelectTombCharacter(nickname, templateId));

    /// <summary>
    /// The sender comes first and the other player second; both are strings, so mixing them up
    /// would go unnoticed by the compiler.
    /// </summary>
    public static JsonMessage CreateExchangeCharacterRequest(string nickname, string exchangeNickname) =>
        Make(new CGProtocol.ExchangeCharacterRequest(nickname, exchangeNickname));

    public static JsonMessage CreateEmoticonRequest(string nickname, Consts.EmoticonIndex emoticonIndex) =>
        Make(new CGProtocol.EmoticonRequest(nickname, emoticonIndex));

    public static JsonMessage CreateExchangeCharacterResponse(
        string nickname, bool isOk, string exchangeNickname, int exchangeCharacterTemplateId, int currentTemplateId) =>
        Make(new CGProtocol.ExchangeCharacterResponse(nickname, isOk, exchangeNickname, exchangeCharacterTemplateId, currentTemplateId));

    public static JsonMessage CreateDesiredItemRequest(string nickname, int templateId) => Make(new CGProtocol.DesiredItemRequest(nickname, templateId));

    public static JsonMessage CreateChangeInitialX(string nickname) => Make(new CGProtocol.ChangeInitialX(nickname));

    /// <summary>
    /// The only message here without a nickname; it carries nothing but the index.
    /// </summary>
    public static JsonMessage CreatePong(int index) => Make(new CGProtocol.Pong(index));

    /// <summary>
    /// T is inferred from the packet, so MakeJsonMessage is called with its concrete type. A packet
    /// passed in as object would lose that type at this point. New messages should go through here
    /// too, so that wrapping stays in one place.
    /// </summary>
    private static JsonMessage Make<T>(T packet) where T : class => JsonMessage.MakeJsonMessage(packet);
}
