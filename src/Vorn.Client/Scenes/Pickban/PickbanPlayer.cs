/*
 * Lays out one row for a player: portrait, nickname, trophies, and a swap button or an arrow.
 * PickbanScene fills it when it makes the rows and calls SetSkinCharacter again when the hero
 * changes. It finds rows by Nickname and reads CharactersTemplate to see whether a swap is
 * possible.
 */
using ClientDataContainer;
using GameContents.Battle.Units;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>A player of the own team, with the hero that they would fight with now.</summary>
public sealed class PickbanPlayer : Node
{
    private readonly Picture ground = new Picture(Pieces.Ui("panel-strip")).Stretched();
    private readonly HeroPortrait portrait = new(12, 12, 80, 80);
    private readonly Label nicknameText = new Label(Texts.Outlined.Plain.Sized(22)).At(104, 14, 128, 36);
    private readonly Label playerTrophyText = new Label(Texts.Value.Coloured(Colours.Lilac)).At(138, 52, 94, 36);
    private readonly Picture playerMark = Pieces.Icon("arrow-left", 40).At(280, 32);

    public PickbanPlayer()
    {
        this.Sized(336, 104);
        Add([ground, portrait, nicknameText, Pieces.Icon("trophy", 32).At(100, 54), playerTrophyText, ExchangeButton, playerMark]);
    }

    public Button ExchangeButton { get; } = new Button(Looks.Blue).At(234, 20, 92, 64);

    public string Nickname { get; private set; } = "";

    /// <summary>
    /// Null until SetSkinCharacter is called; the scene keeps the swap button disabled for such a
    /// row.
    /// </summary>
    public CharactersTemplate? CharactersTemplate { get; private set; }

    public void SetSkinCharacter(SkinsTemplate skin)
    {
        CharactersTemplate = skin.CharacterRef;
        portrait.Tier = skin.CharacterRef.Tier;
        portrait.Sprite = AtlasControl.GetCharacterSkinFacePortrait(skin);
        // The portrait grows from its centre, from 0.7 to full size, and overshoots a little on
        // the way.
        portrait.Pivot = new(0.5f);
        portrait.Scale = new(0.7f);
        portrait.Play(portrait.ScaleTo(1, 0.25f, Ease.OutBack), unscaled: true);
    }

    public void SetNickname(string nickname, bool isPlayer)
    {
        // The name is kept unchanged for comparisons; only the label gets the form made for
        // display.
        Nickname = nickname;
        nicknameText.Text = Unit.GetNicknameForUI(nickname);
        nicknameText.Style = nicknameText.Style.Coloured(isPlayer ? Colours.Gold : Colours.Cream);
        ground.Sprite = Pieces.Ui(isPlayer ? "strip-own" : "panel-strip");
        // Either the arrow or the swap button is active, so players can't ask themselves for a
        // swap.
        playerMark.Active = isPlayer;
        ExchangeButton.Active = !isPlayer;
    }

    public void SetTrophyText(int trophyPoint) => playerTrophyText.Text = MainControl.ParseProperty(trophyPoint);
}
