/*
 * Founds a clan for a player who has none and can pay for it. All checks come before the first
 * write, so a refusal costs nothing and leaves no clan behind. Then the clan is saved, the player
 * joins as leader, dungeon entries are added and the price is taken.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Clans;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Clans;

internal sealed class CreateClanHandler(ClanStore clans, ClanRegister register, ClanDungeon dungeon, TimeProvider clock) : IHandler<CreateClan, CreateClanResponse>
{
    public CreateClanResponse Handle(Player player, CreateClan request)
    {
        // Max goes with the reasons that aren't about the name, and FailReason tells those apart.
        if (player.ClanName.Length > 0)
            return new() { FailReason = FailReasons.HasClan, CreateClanResult = CreateClanResult.Max };
        if (player.Resources.Cash < Consts.ClanCreateGem)
            return new() { FailReason = FailReasons.NotEnoughGems, CreateClanResult = CreateClanResult.Max };
        if (request.ClanName.Length > Consts.MaxClanNameLength || !NewPlayers.IsAllowedName(request.ClanName) || NewPlayers.IsReserved(request.ClanName))
            return new() { FailReason = FailReasons.NotAllowed, CreateClanResult = CreateClanResult.FailedToBannedName };
        if (clans.IsTaken(request.ClanName))
            return new() { FailReason = FailReasons.NameTaken, CreateClanResult = CreateClanResult.DuplicatedName };

        var clan = new Clan { Name = request.ClanName, Region = request.Region, CreatedTime = clock.GetUtcNow().UtcTicks };
        clans.Save(clan);
        register.Join(clan, player, ClanClass.Leader);
        dungeon.AddEntries(player);
        // The balance was checked above, so a player with exactly the price ends at 0.
        player.Resources.Cash -= Consts.ClanCreateGem;
        return new() { Ok = true, CreatedClanData = ClanRegister.Show(clan, [player]), CreatedClanMemberInfo = ClanRegister.Show(player) };
    }
}
