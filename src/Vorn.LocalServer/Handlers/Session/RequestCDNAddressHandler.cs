/*
 * Answers with a list of one content address, taken from the server's own addresses, without
 * asking for a player.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Session;

internal sealed class RequestCDNAddressHandler(ServerAddresses addresses) : IOpenHandler<RequestCDNAddress, ResponseCDNAddress>
{
    public ResponseCDNAddress Handle(RequestCDNAddress request) => new() { CDNAddress = [addresses.Content] };
}
