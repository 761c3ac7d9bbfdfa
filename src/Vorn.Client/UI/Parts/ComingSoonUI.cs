/*
 * A popup with a feature's name, its icon, a fixed notice and a cheering hero. Both Open methods
 * end in Setup, which fills the nodes that the fields create and Build arranges. The OK button
 * closes it.
 */
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Pictures;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>Says that a part of the game is still being built, and which one. The player's hero keeps them company meanwhile.</summary>
[View("Prefabs/Popup/ComingSoonUI")]
public sealed class ComingSoonUI : UIItem
{
    private const float PanelWidth = 536;

    private readonly Ribbon title = new(PanelWidth / 2, -34);
    private readonly Picture picture = new Picture().At(50, 62, 88, 88);
    private readonly Label description = new Label(Texts.Ink.Wrapped.Sized(22)).At(168, 50, 332, 112);
    /// <summary>
    /// The feet are at 12, just below the panel's top edge, and the body rises about 181 above them
    /// (430 × 0.42). The negative scale turns the hero towards the text.
    /// </summary>
    private readonly LobbyHero hero = new("Fighter", 468, 12, -0.42f);
    private readonly Button ok = new Button(Looks.Green).At((PanelWidth - 208) / 2, 180, 208, 64).Named("OK");

    public ComingSoonUI() => PopsUp();

    /// <summary>
    /// The order matters: the panel comes after the hero and so covers the feet, and the picture
    /// comes after its well, centred with 12 free on each side.
    /// </summary>
    protected override Node Build() => new Node
    {
        hero, Pieces.Popup(0, 0, PanelWidth, 274), title, Pieces.LightWell(38, 50, 112, 112), picture, description, ok,
    }.At((Game.SurfaceWidth - PanelWidth) / 2, 248, PanelWidth, 274);

    /// <param name="icon">The one that stands on the button that leads there.</param>
    public static void Open(Message feature, string icon) => Open(StringsHelper.GetMessage(feature), Pieces.Ui("icon-" + icon));

    public static void Open(string feature, Sprite? sign) => JinterUIManager.ShowPopup<ComingSoonUI>().Setup(feature, sign);

    private void Setup(string feature, Sprite? sign)
    {
        title.Title.Text = feature;
        picture.Sprite = sign;
        description.Text = StringsHelper.GetMessage(Message.WillBeUpdated);
        ok.Text = StringsHelper.GetMessage(Message.Confirm);
        // An index outside the decks gives null and an empty deck fails the pattern; in both cases
        // the hero stays as it was, at first the Fighter.
        if (UserInfo.Instance.DeckInfos.ElementAtOrDefault(UserInfo.Instance.DeckIndex) is { Characters: [var leader, ..] })
            hero.Show(leader);
        // Has to follow Show, which may put in a new puppet that merely stands.
        hero.Cheer();
        On(ok, OnClickOk);
    }

    private void OnClickOk()
    {
        SoundManager.PlayClickLevel2();
        Close();
    }
}
