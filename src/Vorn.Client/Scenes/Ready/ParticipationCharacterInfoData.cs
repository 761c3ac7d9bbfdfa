/*
 * Shows one of the three places of the party, with a face, a name and a button whose text, icon
 * and action the screen sets. Show either hides the face, reveals a hero at once, or lets the
 * picture turn first and reveals the hero during the last turn.
 */
using ClientDataContainer;
using Vorn.Client.Network.Player;
using Vorn.Client.UI.Style;
using Vorn.Client.Utils;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>One of the three who set out.</summary>
public sealed class ParticipationCharacterInfoData : Node
{
    private const string HideHeroImagePath = "Icon_HeroHide";
    private const float FlipSeconds = 0.06f;

    private readonly HeroPortrait characterPortrait = new(30, 10, 116, 116) { Colour = Colours.Plum };
    private readonly Label nickname = new Label(Texts.Value.Centred).At(8, 124, 160, 34);
    /// <summary>
    /// Null until the first roll. The screen asks IsTurning before it rolls again for this place.
    /// </summary>
    private Tween? turning;

    public ParticipationCharacterInfoData()
    {
        this.Sized(176, 228);
        Add([new Picture(Pieces.Ui("row")).Stretched(), characterPortrait, nickname, Button]);
    }

    public Button Button { get; } = new Button(Looks.Blue).At(12, 160, 152, 58);

    /// <summary>Nobody knows yet who comes, and throws the dice again for that.</summary>
    public bool IsTurning => turning is { IsPlaying: true };

    /// <param name="isNew">The dice have just chosen: the faces turn before it is clear who comes.</param>
    public void Show(int characterTemplateId, bool isNew = false)
    {
        // -1 is how ReadyControl marks an empty place.
        if (characterTemplateId == -1)
        {
            characterPortrait.Sprite = AtlasControl.GetCommonIcon(HideHeroImagePath);
            nickname.Text = "";
            return;
        }

        if (!isNew)
        {
            Reveal(characterTemplateId);
            return;
        }

        // The picture narrows to a twentieth of its width and widens again, as a turning card
        // would. After five steps of 0.06 seconds, at 0.3, it is at its narrowest and the new face
        // is put in, so the change itself is hardly seen. The last widening takes it to 0.5
        // seconds, and IsTurning holds until then.
        var flip = Clip.Sequence(
            characterPortrait.ScaleTo(new System.Numerics.Vector2(0.05f, 1), FlipSeconds), characterPortrait.ScaleTo(1, FlipSeconds),
            characterPortrait.ScaleTo(new System.Numerics.Vector2(0.05f, 1), FlipSeconds), characterPortrait.ScaleTo(1, FlipSeconds),
            characterPortrait.ScaleTo(new System.Numerics.Vector2(0.05f, 1), FlipSeconds), Clip.Call(() => Reveal(characterTemplateId)),
            characterPortrait.ScaleTo(1, 0.2f, Ease.OutBack));
        turning = characterPortrait.Play(flip, unscaled: true);
    }

    private void Reveal(int heroId)
    {
        // The face is that of the skin the player has put on this hero, while the name comes from
        // the hero's own template.
        if (SkinsManager.Instance.GetSkinsTemplate(heroId, UserInfo.Instance.GetCharacterEquipSkinId(heroId)) is { } skin)
            characterPortrait.Sprite = AtlasControl.GetCharacterSkinFacePortrait(skin);
        nickname.Text = TemplateContainer<CharactersTemplate>.Find(heroId).NameRef.Get();
    }
}
