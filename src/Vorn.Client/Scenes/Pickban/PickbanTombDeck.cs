using ClientDataContainer;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>A hero whom somebody of the team has given up.</summary>
public sealed class PickbanTombDeck : Node
{
    private readonly HeroPortrait characterPortrait = new(38, 6, 68, 68);
    private readonly Label characterName = new Label(Texts.Body.Centred).At(6, 74, 132, 32);

    public PickbanTombDeck(SkinsTemplate skin, bool canBeTaken)
    {
        this.Sized(144, 172);
        CharactersTemplate = skin.CharacterRef;
        Add([new Picture(Pieces.Ui("row")).Stretched(), characterPortrait, characterName, ExchangeButton]);
        characterPortrait.Tier = CharactersTemplate.Tier;
        characterPortrait.Sprite = AtlasControl.GetCharacterSkinFacePortrait(skin);
        characterName.Text = CharactersTemplate.NameRef.Get();
        ExchangeButton.Named("Take" + CharactersTemplate.StringId);
        ExchangeButton.Enabled = canBeTaken;
        Pivot = new(0.5f);
        Scale = new(0.5f);
        this.Play(this.ScaleTo(1, 0.3f, Ease.OutBack), unscaled: true);
    }

    public Button ExchangeButton { get; } = new Button(Looks.Green) { Icon = Pieces.Icon("back", 36) }.At(8, 106, 128, 60);

    public CharactersTemplate CharactersTemplate { get; }
}
