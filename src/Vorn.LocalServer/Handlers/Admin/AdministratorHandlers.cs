/*
 * Changes an account's cash, gold, PvE cards, trophy points or character pieces on request. Each
 * handler first turns away accounts at the normal admin level, then applies the change and answers
 * with the resulting state, so the client needs no second request to show it. The four numeric
 * handlers share Amounts.Add and write straight to the player's resources. The piece handler goes
 * through RewardGiver instead, whose Rewards object brings back any change to the deck.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Admin;

// Grants for testing, whatever the client shows: only for accounts above the normal level.

internal sealed class CreateCashByAdminHandler : IHandler<CreateCashByAdmin, CreateCashByAdminResponse>
{
    public CreateCashByAdminResponse Handle(Player player, CreateCashByAdmin request)
    {
        if (player.AdminLevel == AccountAdminLevel.Normal)
            return new() { FailReason = FailReasons.NotAllowed };

        player.Resources.Cash = Amounts.Add(player.Resources.Cash, request.Cash);
        return new() { Ok = true, Cash = player.Resources.Cash };
    }
}

internal sealed class CreateGoldByAdminHandler : IHandler<CreateGoldByAdmin, CreateGoldByAdminResponse>
{
    public CreateGoldByAdminResponse Handle(Player player, CreateGoldByAdmin request)
    {
        if (player.AdminLevel == AccountAdminLevel.Normal)
            return new() { FailReason = FailReasons.NotAllowed };

        player.Resources.Gold = Amounts.Add(player.Resources.Gold, request.Gold);
        return new() { Ok = true, Gold = player.Resources.Gold };
    }
}

internal sealed class CreatePveCardByAdminHandler : IHandler<CreatePveCardByAdmin, CreatePveCardByAdminResponse>
{
    public CreatePveCardByAdminResponse Handle(Player player, CreatePveCardByAdmin request)
    {
        if (player.AdminLevel == AccountAdminLevel.Normal)
            return new() { FailReason = FailReasons.NotAllowed };

        player.Resources.PveCards = Amounts.Add(player.Resources.PveCards, request.Diff);
        return new() { Ok = true, UpdatedPveCard = player.Resources.PveCards };
    }
}

internal sealed class ModifyTrophyPointByAdminHandler : IHandler<ModifyTrophyPointByAdmin, ModifyTrophyPointByAdminResponse>
{
    public ModifyTrophyPointByAdminResponse Handle(Player player, ModifyTrophyPointByAdmin request)
    {
        if (player.AdminLevel == AccountAdminLevel.Normal)
            return new() { FailReason = FailReasons.NotAllowed };

        // The bounds are applied in two steps: Add stops at zero and Min at MaxTrophyPoint. With
        // 50 points and a change of -80 the result is 0, not -30.
        var points = Math.Min(Amounts.Add(player.Resources.TrophyPoint, request.Inc), Consts.MaxTrophyPoint);
        player.Resources.TrophyPoint = points;
        // The record can rise but not fall, so taking points away leaves it where it was.
        player.Resources.HighestTrophyPoint = Math.Max(player.Resources.HighestTrophyPoint, points);
        return new() { Ok = true, TrophyPoint = points };
    }
}

internal sealed class UpsertCharacterPieceByAdminHandler(RewardGiver giver) : IHandler<UpsertCharacterPieceByAdmin, UpsertCharacterPieceByAdminResponse>
{
    public UpsertCharacterPieceByAdminResponse Handle(Player player, UpsertCharacterPieceByAdmin request)
    {
        if (player.AdminLevel == AccountAdminLevel.Normal)
            return new() { FailReason = FailReasons.NotAllowed };
        // A negative count is refused before the template is even looked up.
        if (request.Piece < 0 || !TemplateContainer<CharactersTemplate>.Find(request.TemplateId).IsPlayableCharacter)
            return new() { FailReason = FailReasons.Unknown };

        var given = new Rewards();
        giver.GivePieces(player, request.TemplateId, request.Piece, given);
        // The hero is looked up after the pieces are given, and the ! relies on it being there by
        // then, even for a player who had none before.
        return new() { Ok = true, CharacterUpgradedData = player.FindHero(request.TemplateId)!, UpdatedDeckInfo = given.UpdatedDeckInfo };
    }
}

file static class Amounts
{
    /// <summary>
    /// The sum is taken in long so that it can't overflow before the clamp: 2,000,000,000 plus
    /// 1,000,000,000 gives 2,147,483,647 and not a negative number, and 100 with -300 gives 0.
    /// </summary>
    public static int Add(int amount, int change) => (int)Math.Clamp((long)amount + change, 0, int.MaxValue);
}
