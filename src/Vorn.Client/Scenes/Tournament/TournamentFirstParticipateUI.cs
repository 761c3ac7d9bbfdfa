/*
 * Fills the popup that invites a player to the tournament, and lists what the participation box
 * holds. Instantiate only shows the popup, so its caller has to call Setup next, which sets the
 * texts and ties the button to OnClickClose. The button and a tap on the dimmed surroundings both
 * end in that override, which points the player at the mail and then lets the base class close.
 */
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>Invites a new player to the tournament, and sends them to the mail with the gift for it.</summary>
[View("Prefabs/Main/Tournament/TournamentFirstParticipateUI")]
public sealed class TournamentFirstParticipateUI : UIItem
{
    private const string Box = "TournamentFirstBox";

    private readonly Ribbon title = new(640, 44, isGold: true);
    private readonly Label giveRewardForParticipation = new Label(Texts.Ink.Centred.Sized(26)).At(232, 222, 816, 40);
    private readonly Label mainDescription = new Label(Texts.Ink.Wrapped.Sized(24)).At(392, 118, 640, 44);
    private readonly Label subDescrption = new Label(Texts.InkHint.Wrapped.Sized(20)).At(392, 162, 640, 52);
    private readonly RewardBoxContents rewardBoxInformationUI = new RewardBoxContents().At(200, 272, 880, 268);
    private readonly Button confirm = new Button(Looks.Gold).At(504, 556, 272, 80).Named("JoinTournament");

    public TournamentFirstParticipateUI() => PopsUp();

    protected override Node Build() => new Node
    {
        Pieces.Popup(168, 80, 944, 576), Pieces.Icon("tournament", 112).At(248, 108), title, mainDescription, subDescrption, giveRewardForParticipation,
        rewardBoxInformationUI, confirm,
    }.Stretched();

    /// <summary>
    /// Returns the popup with its labels still unset; they stay so until Setup runs.
    /// </summary>
    public static TournamentFirstParticipateUI Instantiate() => JinterUIManager.ShowPopup<TournamentFirstParticipateUI>();

    public void Setup()
    {
        title.Title.Text = StringsHelper.GetMessage(Message.TournamentTitle);
        giveRewardForParticipation.Text = StringsHelper.GetMessage(Message.TournamentGiveParticipateRewardImmediately);
        mainDescription.Text = StringsHelper.GetMessage(Message.TournamentFirstDescription);
        subDescrption.Text = StringsHelper.GetMessage(Message.TournamentMainDescription);
        confirm.Text = StringsHelper.GetMessage(Message.TournamentParticipate);
        rewardBoxInformationUI.SetupRewardList(Box);
        On(confirm, OnClickClose);
    }

    /// <summary>
    /// Drops the handler that Setup put on the confirm button.
    /// </summary>
    public override void DisposeUI() => ClearListeners();

    public override void OnDimClick() => OnClickClose();

    protected override void OnClickClose()
    {
        // Stands in the override rather than in the button's handler, so that a tap outside the
        // popup brings the player to the mail as well.
        StorySceneUI.PointAtMail();
        base.OnClickClose();
    }
}
