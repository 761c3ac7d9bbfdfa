/*
 * Sends what the player does in a running game over the connection in cgSession. Most actions go
 * out on every call and are dropped with a warning when there is no connection. The answers for a
 * round's start and a completed turn go out once each, until CGMessageHandler clears their flags
 * on opening a round or Reset does.
 */
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Network.Sessions;

namespace Vorn.Client.Network;

/// <summary>What the player does in a running game.</summary>
public sealed partial class NetworkClientModule
{
    private bool sentStartRoundResponse;
    private bool sentCompleteTurn;

    private CGClientSession? Game
    {
        // Warns on each call without a connection, which suits single actions; what the battle
        // asks in every frame reads cgSession directly.
        get
        {
            if (cgSession is null)
                Log.Warn("invalid session!");
            return cgSession;
        }
    }

    /// <summary>Sends only once until it is reset: the battle asks in every frame that it waits for the others.</summary>
    public void SendCompleteTurn(int turn)
    {
        if (sentCompleteTurn)
            return;
        if (cgSession is not { } game)
        {
            Log.Trace("invalid session!"); // in every frame
            return;
        }

        // Set only once a session is found, so a call without a connection does not use up the one
        // message and a later frame can still send it.
        sentCompleteTurn = true;
        game.SendCompleteTurn(turn);
    }

    public void ResetSentCompleteTurn() => sentCompleteTurn = false;

    /// <inheritdoc cref="SendCompleteTurn"/>
    public void SendStartRoundResponse()
    {
        if (sentStartRoundResponse || cgSession is not { } game)
            return;

        sentStartRoundResponse = true;
        game.SendStartRoundResponse();
    }

    public void ResetSentStartRoundResponse() => sentStartRoundResponse = false;

    public void SendItemRequest(ItemRequestType type, int itemId1, int itemId2, int turn) => Game?.SendItemRequest(type, itemId1, itemId2, turn);

    public void SendDesiredItem(int templateId) => Game?.SendDesiredItem(templateId);

    public void SendLevelUpSkill(int skillTemplateId, int turn) => Game?.SendLevelUpSkill(skillTemplateId, turn);

    public void SendChangeInitialX() => Game?.SendChangeInitialX();

    public void SendRollDice() => Game?.SendRollDice();

    public void SendSelectTombCharacter(int templateId) => Game?.SendSelectTombCharacter(templateId);

    public void SendExchangeCharacterRequest(string exchangeNickname) => Game?.SendExchangeCharacterRequest(exchangeNickname);

    public void SendExchangeCharacterResponse(bool isOk, string exchangeNickname, int exchangeTemplateId, int currentTemplateId) =>
        Game?.SendExchangeCharacterResponse(isOk, exchangeNickname, exchangeTemplateId, currentTemplateId);

    /// <summary>
    /// Goes past the Game property, so an emoticon without a connection is dropped without a
    /// warning.
    /// </summary>
    public void SendEmoticon(Consts.EmoticonIndex index) => cgSession?.SendEmoticon(index);
}
