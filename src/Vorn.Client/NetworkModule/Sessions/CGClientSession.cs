using Protocol.ClientAndGame;
using Protocol.GameWebAndClient;

namespace Vorn.Client.Network.Sessions;

/// <summary>What the player tells the game server.</summary>
public sealed class CGClientSession(string nickname) : ClientSession(nickname)
{
    public void SendLevelUpSkill(int skillTemplateId, int turn) => Send(new CGProtocol.SkillLevelUp(Nickname, turn, skillTemplateId));

    public void SendItemRequest(ItemRequestType type, int itemId1, int itemId2, int turn) =>
        Send(new CGProtocol.ItemRequest(Nickname, turn, itemId1, itemId2, type));

    public void SendDesiredItem(int templateId) => Send(new CGProtocol.DesiredItemRequest(Nickname, templateId));

    public void SendCompleteTurn(int turn) => Send(new CGProtocol.CompleteTurn(Nickname, turn));

    public void SendStartRoundResponse() => Send(new CGProtocol.StartRoundResponse(Nickname, 0));

    public void SendRollDice() => Send(new CGProtocol.RollDice(Nickname));

    public void SendEmoticon(Consts.EmoticonIndex index) => Send(new CGProtocol.EmoticonRequest(Nickname, index));

    public void SendSelectTombCharacter(int templateId) => Send(new CGProtocol.SelectTombCharacter(Nickname, templateId));

    public void SendExchangeCharacterRequest(string exchangeNickname) =>
        Send(new CGProtocol.ExchangeCharacterRequest(Nickname, exchangeNickname));

    public void SendExchangeCharacterResponse(bool isOk, string exchangeNickname, int exchangeTemplateId, int currentTemplateId) =>
        Send(new CGProtocol.ExchangeCharacterResponse(Nickname, isOk, exchangeNickname, exchangeTemplateId, currentTemplateId));

    public void SendChangeInitialX() => Send(new CGProtocol.ChangeInitialX(Nickname));
}
