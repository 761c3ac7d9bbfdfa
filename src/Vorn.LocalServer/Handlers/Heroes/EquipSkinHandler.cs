/*
 * Puts one owned skin on a hero, or takes off whatever is worn when the request carries NoSkin.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Heroes;

internal sealed class EquipSkinHandler : IHandler<EquipSkin, EquipSkinResponse>
{
    private const int NoSkin = -1;

    public EquipSkinResponse Handle(Player player, EquipSkin request)
    {
        if (player.FindHero(request.CharacterTemplateId) is not { } hero)
            return new() { FailReason = FailReasons.NotOwned };
        if (request.SkinToEquip != NoSkin && !hero.Skins.Exists(skin => skin.TemplateId == request.SkinToEquip))
            return new() { FailReason = FailReasons.NotOwned };

        // One pass both sets and clears, so the skin worn before needs no step of its own. With
        // NoSkin nothing matches and all are cleared.
        foreach (var skin in hero.Skins)
            skin.Equipped = skin.TemplateId == request.SkinToEquip;
        return new() { Ok = true, CharacterUpgradedData = hero };
    }
}
