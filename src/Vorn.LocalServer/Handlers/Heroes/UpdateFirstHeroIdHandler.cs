/*
 * Settles the player's first hero once and for all; 0 in FirstHeroId means that none is chosen
 * yet. The hero is added if the player lacks it and then leads the first deck.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Heroes;

internal sealed class UpdateFirstHeroIdHandler : IHandler<UpdateFirstHeroId, UpdateFirstHeroIdResponse>
{
    public UpdateFirstHeroIdResponse Handle(Player player, UpdateFirstHeroId request)
    {
        if (player.FirstHeroId != 0)
            return new() { FailReason = FailReasons.AlreadyTaken };

        // The first stages are made for each of these, and for nobody else.
        if (!TemplateContainer<StagesTemplate>.Find(Consts.BaseStageId).HeroConditionalRef.Exists(hero => hero.Id == request.FirstHeroId))
            return new() { FailReason = FailReasons.Unknown };

        player.FirstHeroId = request.FirstHeroId;
        if (player.FindHero(request.FirstHeroId) is null)
            player.Heroes.Add(NewPlayers.MakeHero(request.FirstHeroId));

        var page = player.Decks[0];
        // Taken out before it is put in front, or a hero already in the deck would stand there
        // twice.
        page.Characters.Remove(request.FirstHeroId);
        page.Characters.Insert(0, request.FirstHeroId);
        // With three places, [5, 8, -1] and hero 9 give [9, 5, 8, -1], and the blank goes. In a
        // full deck the last hero goes instead.
        if (page.Characters.Count > Consts.MaxChoosableCharacter)
            page.Characters.RemoveAt(page.Characters.Count - 1);
        return new() { Ok = true, UpdatedDeckInfo = page };
    }
}
