using ClientDataContainer;
using Vorn.LocalServer.Players;

namespace Vorn.LocalServer.Handlers.Story;

/// <summary>The client presents these refusals as a notice of the game, not as an error: they speak the player's language.</summary>
internal static class ShownText
{
    public static string NotEnoughGems(Player player) => TemplateContainer<StringsTemplate>.Find("NotEnoughCash").Get(player.Language);
}
