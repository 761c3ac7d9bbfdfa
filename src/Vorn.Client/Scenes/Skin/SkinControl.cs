using ClientDataContainer;
using ClientDataContainer.Interfaces;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>The skins that the player's heroes have, wear and can get.</summary>
public static class SkinControl
{
    /// <summary>No skin: the hero as it was born.</summary>
    public const int NoSkin = -1;

    public static OpenScreen<SkinUI> SkinUI { get; } = new();

    /// <summary>One of the player's heroes has it.</summary>
    public static bool IsOwn(int templateID) => UserInfo.Instance.CharacterUpgradedDatas.Exists(hero => HasSkin(hero, templateID));

    public static bool IsOwned(CharacterUpgradedData hero, SkinsTemplate skin) => skin.Tier == 0 || HasSkin(hero, skin.Id);

    private static bool HasSkin(CharacterUpgradedData hero, int templateID) => hero.Skins.Exists(skin => skin.TemplateId == templateID);

    /// <summary>All looks of a hero, its own first.</summary>
    public static IEnumerable<SkinsTemplate> GetSkins(CharactersTemplate hero) =>
        TemplateContainer<SkinsTemplate>.Values.Where(skin => skin.CharacterRef.Id == hero.Id).OrderBy(static skin => skin.Tier);

    /// <summary>As the servers and the hero's record name it: the hero's own look is no skin.</summary>
    public static int GetSkinTemplateID(SkinsTemplate skin) => skin.Tier == 0 ? NoSkin : skin.Id;

    /// <summary>What the hero wears now.</summary>
    public static int GetEquippedSkin(CharacterUpgradedData? hero) => GetEquippedSkin(hero?.Skins ?? []);

    public static int GetEquippedSkin(List<Skin> skins) => skins.Find(static skin => skin.Equipped)?.TemplateId ?? NoSkin;

    public static bool IsEquipSkin(CharacterUpgradedData hero) => GetEquippedSkin(hero) != NoSkin;

    /// <summary>The skin that the hero wears; its own id when it wears none.</summary>
    public static int CheckEquipSkin(CharactersTemplate template, CharacterUpgradedData hero) => IsEquipSkin(hero) ? GetEquippedSkin(hero) : template.Id;

    /// <summary>What a skin gives to its hero, line by line.</summary>
    public static string AddStat(IUnitBaseStats skin) => string.Join('\n', HeroStats.All
        .Where(stat => stat.Read(skin) != 0).Select(stat => $"{StringsHelper.GetStatLabel(stat.Label)} +{MainControl.ParseProperty(stat.Read(skin))}"));

    /// <summary>What a skin costs; null when it can't be bought.</summary>
    public static GoodsTemplate? GetGoods(SkinsTemplate skin) => TemplateContainer<GoodsTemplate>.Find(skin.StringId) is { } goods && !goods.IsInvalid() ? goods : null;

    /// <summary>Here, or where the shop offers it.</summary>
    public static void Buy(GoodsTemplate goods)
    {
        if (goods.AlwaysSale)
            new SkinGood(goods).Purchase(static () => { });
        else
            ShopControl.Open(ShopPage.Daily);
    }

    /// <param name="skin">Or <see cref="NoSkin"/>.</param>
    public static async void ChangeEquipSkinAsync(CharacterUpgradedData hero, int skin)
    {
        if (GetEquippedSkin(hero) == skin)
        {
            Prompts.Tell(Message.AlreadyUsingSkin);
            return;
        }

        if (await Servers.Ask(new EquipSkin(hero.TemplateId, skin), "[SkinControl] ChangeEquipSkinAsync() request : ") is not { } answer)
            return;

        SoundManager.Instance.SoundPlayer.EquipSkill.Play();
        DeckControl.Replace(answer.CharacterUpgradedData);
    }
}
