/*
 * Gives pieces of a playable character to the player and answers with the hero and any deck change
 * that came of it.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Admin;

internal sealed class UpsertCharacterPieceByAdminHandler(RewardGiver giver)
    : IHandler<UpsertCharacterPieceByAdmin, UpsertCharacterPieceByAdminResponse>, IForAdministrators
{
    public UpsertCharacterPieceByAdminResponse Handle(Player player, UpsertCharacterPieceByAdmin request)
    {
        if (request.Piece < 0 || !TemplateContainer<CharactersTemplate>.Find(request.TemplateId).IsPlayableCharacter)
            return new() { FailReason = FailReasons.Unknown };

        var given = new Rewards();
        // A hero the player doesn't own yet counts as zero earned.
        var earned = player.FindHero(request.TemplateId)?.EarnedExp ?? 0;
        // What is given is the capped sum less what was already earned: with 999,999,990 earned
        // and 50 asked for, 10 are given.
        giver.GivePieces(player, request.TemplateId, Amounts.Add(earned, request.Piece) - earned, given);
        return new() { Ok = true, CharacterUpgradedData = player.FindHero(request.TemplateId)!, UpdatedDeckInfo = given.UpdatedDeckInfo };
    }
}
