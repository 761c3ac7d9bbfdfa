/*
 * Turns what the player does in a game into messages: each method has CGMessageFactory build one,
 * with the Nickname of this session as the sender, and passes it to the inherited Send. The class
 * keeps no state of its own, so the turn comes from the caller wherever a method takes one.
 */
using Protocol.GameWebAndClient;

namespace Vorn.Client.Network.Sessions;

/// <summary>What the player tells the game server.</summary>
public sealed class CGClientSession(string nickname) : ClientSession(nickname)
{
    /// <summary>
    /// The factory takes the turn before the skill. Both are ints, so the compiler would not notice
    /// a swap.
    /// </summary>
    public void SendLevelUpSkill(int skillTemplateId, int turn) => Send(CGMessageFactory.CreateSkillLevelUp(Nickname, turn, skillTemplateId));

    public void SendItemRequest(ItemRequestType type, int itemId1, int itemId2, int turn) =>
        Send(CGMessageFactory.CreateItemRequest(Nickname, turn, itemId1, itemId2, type));

    public void SendDesiredItem(int templateId) => Send(CGMessageFactory.CreateDesiredItemRequest(Nickname, templateId));

    public void SendCompleteTurn(int turn) => Send(CGMessageFactory.CreateCompleteTurn(Nickname, turn));

    /// <summary>
    /// The message has a turn, but it is 0 here for every round.
    /// </summary>
    public void SendStartRoundResponse() => Send(CGMessageFactory.CreateStartRoundResponse(Nickname, 0));

    public void SendRollDice() => Send(CGMessageFactory.CreateRollDice(Nickname));

    public void SendEmoticon(Consts.EmoticonIndex index) => Send(CGMessageFactory.CreateEmoticonRequest(Nickname, index));

    public void SendSelectTombCharacter(int templateId) => Send(CGMessageFactory.CreateSelectTombCharacter(Nickname, templateId));

    public void SendExchangeCharacterRequest(string exchangeNickname) =>
        Send(CGMessageFactory.CreateExchangeCharacterRequest(Nickname, exchangeNickname));

    /// <summary>
    /// A refusal carries the same names and ids as a consent; only isOk differs.
    /// </summary>
    public void SendExchangeCharacterResponse(bool isOk, string exchangeNickname, int exchangeTemplateId, int currentTemplateId) =>
        Send(CGMessageFactory.CreateExchangeCharacterResponse(Nickname, isOk, exchangeNickname, exchangeTemplateId, currentTemplateId));

    public void SendChangeInitialX() => Send(CGMessageFactory.CreateChangeInitialX(Nickname));
}
