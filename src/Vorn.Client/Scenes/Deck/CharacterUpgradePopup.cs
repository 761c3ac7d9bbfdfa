/*
 * Fills one view with a hero's grades, stats and price, and sends the upgrade request when the
 * player pays. Instantiate comes first, then Setup, which sets what depends on the hero's template
 * and leaves the changing numbers to Refresh. A click on upgrade goes through DeckControl, whose
 * callback opens the CharacterUpgrade overlay with the stats kept from before the request. The
 * fields hero and shown carry the state between these steps.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using EventType = Vorn.Client.AppsFlyerManager.EventType;
using Message = Vorn.Client.UI.StringsHelper.Message;
using TutorialMessage = Vorn.Client.UI.StringsHelper.TutorialMessage;

namespace Vorn.Client;

/// <summary>What the next grade makes of a hero, and what it costs.</summary>
[View("Prefabs/Deck/CharacterUpgradePopup")]
public sealed class CharacterUpgradePopup : UIItem
{
    private readonly Ribbon title = new(640, 32);
    private readonly Button close = new Button(Looks.Close).At(1136, 50).Named("Close");
    private readonly HeroPortrait portrait = new(144, 128, 288, 296);
    private readonly Label characterName = new Label(Texts.Ink.Centred.Sized(28)).At(144, 430, 288, 40);
    private readonly GradeMark currentGrade = new(Texts.Ink.Sized(32), 44);
    private readonly GradeMark nextGrade = new(Texts.Ink.Sized(32).Coloured(Colours.InkGood), 44);
    private readonly Picture experienceIcon = new Picture().At(140, 560, 72, 72);
    private readonly HeroPieces experience = new(204, 578, 228, 38);
    private readonly StatChange[] stats;
    private readonly Button addGold = new Button(new ButtonLook("ui", "pill", "pill", "pill", Texts.Body, 0, 2)).At(464, 558, 256, 60).Named("AddGold");
    private readonly NumberLabel gold = new NumberLabel(Texts.CardTitle.Right).At(60, 0, 138, 56);
    private readonly Button upgrade = new Button(Looks.Gold).At(736, 524, 416, 132).Named("GradeUp");
    private readonly Label upgradeText = new Label(Texts.MainButton.Sized(34)).At(16, 12, 384, 48);
    private readonly Label upgradeGold = new(Texts.Outlined.Sized(26));
    private readonly Picture upgradePieceIcon = new Picture().Sized(40, 40);
    private readonly Label upgradePiece = new(Texts.Outlined.Sized(26));
    private CharacterUpgradedData? hero;
    /// <summary>
    /// The stats as Refresh last showed them. An upgrade hands them to the overlay, which counts up
    /// from them.
    /// </summary>
    private HeroStat[] shown = [];

    public CharacterUpgradePopup()
    {
        PopsUp();
        // Six lines to a column, 62 apart, with the next column 336 to the right: i = 7 gives x =
        // 476 + 336 = 812 and y = 124 + 62 = 186.
        stats = [.. HeroStats.All.Select(static (kind, i) => new StatChange(kind, i % 2 == 0, 476 + i / 6 * 336, 124 + i % 6 * 62, 328, 62, 24))];
    }

    private static UserInfo User => UserInfo.Instance;

    /// <summary>Lies over the popup when a grade has been reached.</summary>
    public CharacterUpgrade CharacterUpgrade { get; } = new CharacterUpgrade().Hidden();

    protected override Node Build()
    {
        addGold.Add([
            Pieces.Icon("coin", 52).At(6, 2), gold, new Picture("ui", "button-round-green").At(204, 6, 46, 46), new Picture("ui", "icon-plus").At(215, 15, 24, 24),
        ]);
        upgrade.Add([
            upgradeText, new Row(10, 0.5f) { new Picture("ui", "icon-coin").Sized(40, 40), upgradeGold, new Node().Sized(14, 1), upgradePieceIcon, upgradePiece }.At(0, 64, 416, 46),
        ]);
        // CharacterUpgrade stays last among the children so that it is drawn over the rest.
        return new Node
        {
            Pieces.Popup(104, 72, 1072, 608), title, close,
            Pieces.LightWell(128, 112, 320, 544), portrait, characterName,
            new Row(14, 0.5f) { currentGrade, new Picture("ui", "icon-arrow-right") { Tint = Colours.InkHint }.Sized(28, 28), nextGrade }.At(128, 474, 320, 52),
            experienceIcon, experience, Pieces.LightWell(464, 112, 688, 396), stats, addGold, upgrade, CharacterUpgrade,
        }.Stretched();
    }

    public static CharacterUpgradePopup Instantiate() => JinterUIManager.ShowPopup<CharacterUpgradePopup>();

    /// <summary>
    /// Name, portrait and piece icon are set only here, so switching to another hero takes a new
    /// Setup; Refresh alone would leave the old ones standing.
    /// </summary>
    public void Setup(CharacterUpgradedData characterData)
    {
        var template = TemplateContainer<CharactersTemplate>.Find(characterData.TemplateId);
        title.Title.Text = StringsHelper.GetMessage(Message.CharacterUpgrade);
        upgradeText.Text = StringsHelper.GetMessage(Message.Upgrade);
        characterName.Text = template.NameRef.Get();
        portrait.Tier = template.Tier;
        portrait.Sprite = AtlasControl.GetCharacterPortrait(template, SkinControl.GetEquippedSkin(characterData));
        experienceIcon.Sprite = upgradePieceIcon.Sprite = AtlasControl.GetCommonIcon(AtlasControl.ACQUIRE_ICON_PIECE + template.Tier);
        gold.Show(User.UserResourceData.Gold);
        hero = characterData;
        Refresh();
        CharacterUpgrade.Active = false;
        On(upgrade, OnClickUpgrade);
        On(addGold, OnClickAddGold);
        On(close, OnClickClose);
        if (!User.LocalUserData.FirstUpgradeExplanation)
            AppsFlyerManager.SendEvent(EventType.Campaign_Tuto_Touch_StarUp);
    }

    /// <summary>Whenever the popup is on top again, and after everything that can change the hero or the player's gold.</summary>
    public void Refresh()
    {
        // Show also calls Refresh, and it can run before Setup has named a hero.
        if (hero is null)
            return;

        // DeckControl.Replace puts a new object into the player's list after an upgrade, so the
        // one held here goes stale. It is looked up again by template id before any number is
        // worked out, and kept if the list has no such hero.
        hero = User.GetCharacterUpgradedData(hero.TemplateId) ?? hero;
        var (pieces, price) = (CharacterStatHelper.Instance.GetNeedExpToLevelUp(hero), CharacterStatHelper.Instance.GetNeedGoldToLevelUp(hero));
        gold.RunTo(User.UserResourceData.Gold);
        experience.Show(hero);
        currentGrade.Grade = CharacterStatHelper.Instance.GetExternalLevel(hero);
        nextGrade.Grade = CharacterStatHelper.Instance.GetNextExternalLevel(hero);
        shown = HeroStats.Of(hero);
        foreach (var (line, stat) in stats.Zip(shown))
            line.Show(stat);

        var (hasPieces, hasGold) = (HeroPieces.CanLevelUp(hero), User.UserResourceData.Gold >= price);
        // Both costs must be covered, while each price is coloured by its own: with 300 gold
        // against a price of 500 and enough pieces, only the gold turns Bad and the button is
        // disabled.
        upgrade.Enabled = hasPieces && hasGold;
        ShowPrice(upgradeGold, price, hasGold);
        ShowPrice(upgradePiece, pieces, hasPieces);
    }

    private static void ShowPrice(Label label, int price, bool isCovered)
    {
        label.Text = MainControl.ParseProperty(price);
        // The new style is made from the label's own, so its size and outline survive repeated
        // calls and only the colour changes.
        label.Style = label.Style.Coloured(isCovered ? Colours.Cream : Colours.Bad);
    }

    public override void Show(Action? complete = null)
    {
        base.Show(complete);
        Refresh();
    }

    public override void DisposeUI() => ClearListeners();

    /// <summary>
    /// DeckControl.OpenHero passes the opened hero's id to PointIndicator, so the finger belongs
    /// here only when that is the hero it was reserved for.
    /// </summary>
    public override bool IsFingerPointShowConditionSatisfied() => PointIndicator.ReservedHeroId == DeckControl.ReservedIndicatingHeroId;

    private void OnClickUpgrade()
    {
        SoundManager.PlayClickLevel2();
        // Pieces are checked before gold, so a player short of both hears only about the pieces
        // and isn't offered the shop.
        if (!HeroPieces.CanLevelUp(hero!))
        {
            Prompts.Tell(Message.NotEnoughPiece);
            return;
        }

        if (User.UserResourceData.Gold < CharacterStatHelper.Instance.GetNeedGoldToLevelUp(hero))
        {
            JinterUIManager.ShowConfirm(
                StringsHelper.GetMessage(Message.Notice), StringsHelper.GetMessage(Message.NotEnoughMoneyMoveShop),
                StringsHelper.GetMessage(Message.Confirm), StringsHelper.GetMessage(Message.Cancel), OpenShop);
            return;
        }

        // Taken before the request, because a Refresh that runs before the callback replaces shown
        // and hero with the risen values. The overlay and the event both need the old ones.
        var before = shown;
        var (name, owned, needed) = (characterName.Text, hero!.UnincreasedEarnedExp(), CharacterStatHelper.Instance.GetNeedExpToLevelUp(hero));
        // The callback runs only when the servers have answered, after gold and hero are updated;
        // without an answer the popup stays as it is.
        DeckControl.OnClickUpgradeCharacter(hero, risen =>
        {
            AppsFlyerManager.SendEvent(EventType.DeckEditing_HeroInfo_GradeUp_done, name, owned.ToString(), needed.ToString());
            JinterUIManager.RemoveCurrentFingerPoint();
            CharacterUpgrade.Setup(risen, before);
            ShowFirstUpgradeTutorial();
        });
    }

    private static void ShowFirstUpgradeTutorial()
    {
        if (User.LocalUserData.FirstUpgradeExplanation)
            return;

        // Set before the explanation starts, so later upgrades return early. The same flag stops
        // Setup from sending its tutorial event.
        User.SetFirstUpgradeExplanation(true);
        AppsFlyerManager.SendEvent(EventType.Campaign_Tuto_Done_StarUp);
        Prompts.Explain(TutorialMessage.FirstUpgradeExplanation1, TutorialMessage.FirstUpgradeExplanation8, new(920, 656));
    }

    public override void GoBack()
    {
        // Going back from the overlay uses its own Close, which also checks whether the account
        // has risen, and leaves the popup open beneath. Only the next step back reaches the base.
        if (CharacterUpgrade.Active)
            CharacterUpgrade.Close();
        else
            base.GoBack();
    }

    private void OnClickAddGold()
    {
        SoundManager.PlayClickLevel1();
        OpenShop();
    }

    /// <summary>
    /// Reached from the plus button and from the confirmation for missing gold; the popup closes
    /// before the shop opens on its gold page.
    /// </summary>
    private static void OpenShop()
    {
        DeckControl.CharacterUpgradePopup.Close();
        ShopControl.Open(ShopPage.Gold);
    }
}
