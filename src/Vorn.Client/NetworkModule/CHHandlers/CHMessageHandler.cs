using MorvelCore.Network;
using MorvelUtils.Log;
using Protocol.ChatAndClient;

namespace Vorn.Client.Network.CHHandlers;

/// <summary>What the chat server tells. The lobby's chat runs over the web server, so this only goes into the log.</summary>
public sealed class CHMessageHandler : HandlerBinder<CHMessageHandler>
{
    public void Process(HCProtocol.LoginResponse message)
    {
        // The first line to arrive says as much.
    }

    public void Process(HCProtocol.BroadcastChatNormal message) => Log.Info($"{message.SenderNickname} : {message.Message}");

    public void Process(HCProtocol.ChatPrivate message) => Log.Info($"{message.SenderNickname} : {message.Message}");

    public void Process(HCProtocol.YouAreExiled message) => Log.Info($"I'm exiled T_T {message.Reason}");

    public void Process(HCProtocol.ChangeChannelResponse message) => Log.Info($"Change Channel T_T {message.Result}");
}
