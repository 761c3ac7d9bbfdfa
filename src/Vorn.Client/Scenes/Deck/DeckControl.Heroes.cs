using System.Numerics;
using ClientDataContainer;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;

namespace Vorn.Client;

public enum CharacterOrderType { None, LevelDescending, LevelAscending, Tier, Max }

/// <summary>Which heroes there are, and how they rise.</summary>
public static partial class DeckControl
{
    private const int FirstHeroId = 1000;

    /// <summary>A finger waits for the heroes to be there.</summary>
    private static bool reservedHeroIndication;

    /// <summary>The hero that has to rise before a stage opens. The finger that comes from there points at it.</summary>
    public static int ReservedIndicatingHeroId { get; set; } = FirstHeroId;

    public static CharacterOrderType CurrentOrderType { get; set; }

    /// <summary>Those on the open page first, then the best by the chosen order; equals stay as the player won them.</summary>
    public static IEnumerable<CharacterUpgradedData> GetOrderCharacterData() =>
        User.CharacterUpgradedDatas.OrderByDescending(static hero => IsValidateCharacter(hero.TemplateId)).ThenByDescending(GetOrderKey);

    private static int GetOrderKey(CharacterUpgradedData hero) => CurrentOrderType == CharacterOrderType.Tier
        ? TemplateContainer<CharactersTemplate>.Find(hero.TemplateId).Tier
        : CharacterStatHelper.Instance.GetExternalLevel(hero);

    /// <summary>Those that the player has still to meet.</summary>
    public static IEnumerable<CharactersTemplate> GetUnownedCharacters() => TemplateContainer<CharactersTemplate>.Values
        .Where(static hero => hero.IsPlayableCharacter && User.GetCharacterUpgradedData(hero.Id) is null);

    /// <summary>Pieces and gold become the next grade.</summary>
    /// <param name="onComplete">Told the hero as it is now.</param>
    public static async void OnClickUpgradeCharacter(CharacterUpgradedData characterData, Action<CharacterUpgradedData> onComplete)
    {
        var request = new IncreaseCharacterExp(characterData.TemplateId, CharacterStatHelper.Instance.GetNeedExpToLevelUp(characterData));
        if (await Servers.Ask(request, "[DeckControl] UpgradeCharacter() response : ") is not { } answer)
            return;

        SoundManager.Instance.SoundPlayer.HeroUpgrade.Play();
        User.UserResourceData.Gold += answer.DecreasedGold;
        MainControl.RefreshProperty();
        Replace(answer.CharacterUpgradedData);
        onComplete(answer.CharacterUpgradedData);
    }

    /// <summary>A hero has changed, and with it every screen that shows it.</summary>
    public static void Replace(CharacterUpgradedData hero)
    {
        var index = User.CharacterUpgradedDatas.FindIndex(known => known.TemplateId == hero.TemplateId);
        if (index < 0)
        {
            Log.Error($"The servers have changed hero {hero.TemplateId}, which the player doesn't have");
            return;
        }

        User.CharacterUpgradedDatas[index] = hero;
        MainControl.RefreshUserInformation();
    }

    /// <summary>The player's heroes may have changed, here or in the shop that lies over the screen.</summary>
    public static void RefreshHeroes()
    {
        DeckSettingUI.Current?.Refresh();
        CharacterDetailDataUI.Current?.Refresh();
        CharacterUpgradePopup.Current?.Refresh();
        SkinControl.SkinUI.Current?.Refresh();
    }

    public static void OpenHero(CharacterUpgradedData hero)
    {
        PointIndicator.SetReservedHeroId(hero.TemplateId);
        CharacterDetailDataUI.Current = Vorn.Client.CharacterDetailDataUI.Instantiate();
        CharacterDetailDataUI.Current!.Setup(hero);
    }

    // The finger that sends players here from a stage that is still closed

    public static void ReserveHeroIndication(PointIndicationDynamicType type) => reservedHeroIndication = type == PointIndicationDynamicType.DeckSettingReservedHero;

    /// <param name="cards">In the order in which they are shown. Only the first seven are sure to be seen.</param>
    public static void ShowReservedHeroIndication(List<DeckUIItem> cards)
    {
        if (!reservedHeroIndication)
            return;

        reservedHeroIndication = false;
        var place = cards.FindIndex(static card => card.CharactersTemplate.Id == ReservedIndicatingHeroId);
        if (place is < 0 or > 6 || !HeroPieces.CanLevelUp(cards[place].CharacterData!))
            return;

        var first = ZandorArenaFigerPoint.Positions[(int)PointIndicationStaticTransform.FirstDeckOwnHeroPosition];
        JinterUIManager.CurrentFingerPoint.Setup(first + new Vector2(place * ZandorArenaFigerPoint.DeckUiItemOffset, 0));
    }
}
