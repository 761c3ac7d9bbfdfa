/*
 * Takes the gems for a revival in a story stage; the balance is all that changes, and the revival
 * itself is not recorded here.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Story;

internal sealed class ReviveStoryByGemHandler : IHandler<ReviveStoryByGem, ReviveStoryByGemResponse>
{
    public ReviveStoryByGemResponse Handle(Player player, ReviveStoryByGem request)
    {
        // The stage only has to exist: the price is the same for all stages.
        if (TemplateContainer<StagesTemplate>.Find(request.StoryId).IsInvalid())
            return new() { FailReason = FailReasons.Unknown };
        if (player.Resources.Cash < Consts.StoryReviveGem)
            return new() { FailReason = FailReasons.NotEnoughGems };

        player.Resources.Cash -= Consts.StoryReviveGem;
        return new() { Ok = true, UpdatedCash = player.Resources.Cash };
    }
}
