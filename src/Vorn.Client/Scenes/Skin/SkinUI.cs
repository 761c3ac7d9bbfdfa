/*
 * Lets the player try on the looks of one hero and wear one that is owned. Setup takes the hero
 * and ends in Refresh, which rereads the hero, settles which look is chosen and fills the list of
 * cards. A tap on a card comes back through Choose, which moves the marks and turns the preview
 * without filling the list again. The preview, the change button and the marks on the cards all
 * follow from the field chosen.
 */
using System.Numerics;
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>All looks of a hero to choose from. It tries the chosen one on at once, whether the player has it or not.</summary>
[View("Prefabs/Deck/Skin/SkinUI")]
public sealed class SkinUI : UIItem
{
    private readonly MenuFrame frame = new();
    private readonly PropertyUI property = new PropertyUI(hasClanPoint: false, hasTrophy: false).At(608, 10);
    private readonly Picture light = new Picture("ui", "rays").At(40, 112, 352, 420);
    private readonly LobbyHero preview = new("Fighter", 216, 502, 0.8f);
    private readonly Tag previewText = new("violet", 42, 122);
    private readonly Label previewName = new Label(Texts.Outlined.Centred.Sized(26)).At(40, 540, 352, 48);
    private readonly Button change = new Button(Looks.Gold).At(40, 596, 352, 84).Named("Change");
    private readonly ScrollList<SkinUIItem> skins = new ScrollList<SkinUIItem> { Columns = 2, Gap = 24, FadesInto = Colours.Plum }.At(464, 164, 768, 516);
    private CharacterUpgradedData hero = new();
    private CharactersTemplate template = TemplateContainer<CharactersTemplate>.InvalidData;
    /// <summary>
    /// Null until Refresh picks a look, and still null afterwards if the hero has none.
    /// </summary>
    private SkinsTemplate? chosen;

    public SkinUI() => FadesOut();

    protected override Node Build() => new Node
    {
        frame, property, Pieces.Window(16, 96, 400, 608), light, new Picture("ui", "pedestal").At(48, 458, 336, 93), preview, previewText, previewName, change,
        Pieces.Window(432, 96, 832, 608), skins, Pieces.ScrollBar(skins, 1238, 168, 508),
    }.Stretched();

    public static SkinUI Instantiate() => JinterUIManager.AddAbsoluteUI<SkinUI>();

    public void Setup(CharacterUpgradedData characterData)
    {
        hero = characterData;
        template = TemplateContainer<CharactersTemplate>.Find(hero.TemplateId);
        frame.Title = StringsHelper.GetMessage(Message.Skin);
        previewText.Text = StringsHelper.GetMessage(Message.SkinPreview);
        change.Text = StringsHelper.GetMessage(Message.SkinChange);
        // The clamp keeps a tier outside the table on its nearest end: with five colours, tier 7
        // takes index 4 and tier -1 takes index 0.
        light.Tint = Colours.Rarity[Math.Clamp(template.Tier, 0, Colours.Rarity.Length - 1)].WithAlpha(0x90);
        property.Setup();
        skins.NormalizedOffset = 0;
        // Refresh only fills an empty choice, so without this the look tried on for the previous
        // hero would stay.
        chosen = null;
        Refresh();
        On(frame.Back, OnClickClose);
        On(change, OnClickSkinChange);
    }

    /// <summary>After everything that can change the hero's skins. What was tried on before it was bought stays on.</summary>
    public void Refresh()
    {
        // Read before the next line replaces the hero, or there would be no old look to compare
        // with and the preview would not cheer.
        var before = SkinControl.GetEquippedSkin(hero);
        hero = UserInfo.Instance.GetCharacterUpgradedData(hero.TemplateId) ?? hero;
        if (SkinControl.GetEquippedSkin(hero) != before)
            preview.Cheer();

        var all = SkinControl.GetSkins(template).ToList();
        // The worn look comes first, then the first of the list, then null. An earlier choice is
        // kept.
        chosen ??= all.Find(skin => SkinControl.GetSkinTemplateID(skin) == SkinControl.GetEquippedSkin(hero)) ?? all.FirstOrDefault();
        SetSkinPreview();
        EnableChange();
        // The lambda reads chosen when it runs, so a card set up after a later tap is marked by
        // the choice of that moment.
        skins.Fill(all, (card, skin) => card.Setup(template, hero, skin, skin.Id == chosen?.Id, Choose));
    }

    public override void DisposeUI()
    {
        ClearListeners();
        property.ClearListeners();
    }

    private void SetSkinPreview()
    {
        preview.Show(template.Id, chosen?.Id ?? SkinControl.NoSkin);
        // A look of tier 0 goes by the hero's own name, and so does a missing one.
        previewName.Text = chosen is null or { Tier: 0 } ? template.NameRef.Get() : chosen.NameRef.Get();
    }

    /// <summary>
    /// Owned but already worn leaves the button off, as does a look that is only being tried on.
    /// </summary>
    private void EnableChange() =>
        change.Enabled = chosen is not null && SkinControl.IsOwned(hero, chosen) && SkinControl.GetSkinTemplateID(chosen) != SkinControl.GetEquippedSkin(hero);

    private void Choose(SkinsTemplate skin)
    {
        SoundManager.PlayClickLevel1();
        // A second tap on the same card ends here, so the preview does not turn again.
        if (skin.Id == chosen?.Id)
            return;

        chosen = skin;
        EnableChange(); // at once: the picture follows only when it has turned
        foreach (var card in skins.VisibleRows)
            card.IsChosen = card.Skin?.Id == skin.Id;
        // The preview narrows to 4 percent of its width, and picture and name change at that
        // point, where the swap hardly shows. SetSkinPreview reads chosen only then, so after two
        // quick taps it shows the later one.
        this.Play(
            Clip.Sequence(
                preview.ScaleTo(new Vector2(0.04f, 1), 0.12f, Ease.InQuad), Clip.Call(SetSkinPreview), preview.ScaleTo(1, 0.16f, Ease.OutBack), Clip.Call(preview.Cheer)),
            unscaled: true);
    }

    private void OnClickSkinChange()
    {
        SoundManager.PlayClickLevel1();
        if (chosen is not null)
            SkinControl.ChangeEquipSkinAsync(hero, SkinControl.GetSkinTemplateID(chosen));
    }
}
