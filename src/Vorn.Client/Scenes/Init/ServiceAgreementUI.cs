/*
 * Asks a player to agree to the terms of service before an account is made or play goes on.
 * Instantiate builds the view; Setup must follow, since it stores the continuation, fills the
 * texts, resets the tick and binds the handlers. The tick decides which of two start buttons lying
 * on the same spot is shown: the usable one closes the view and goes on, the other shakes the tick
 * row and shows a notice. Without a continuation the player gets a guest account, or may choose
 * another login, which needs the tick as well.
 */
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Platform;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>Read, tick, start: without it nobody gets an account.</summary>
[View("Prefabs/Init/ServiceAgreementUI")]
public sealed class ServiceAgreementUI : UIItem
{
    /// <summary>
    /// Resting place of the tick row. The shake in OnClickStartGameDisable counts its offset from
    /// here and not from the current X, so repeated presses can't make the row drift.
    /// </summary>
    private const float AgreeX = 288;

    private readonly Ribbon titleText = new(640, 54);
    private readonly Label subTitleText = new Label(Texts.Ink.Centred.Sized(22)).At(288, 142, 704, 36);
    private readonly Label descriptionText = new Label(Texts.Ink.Wrapped with { VerticalAlign = Engine.Text.VerticalAlign.Top, LineHeight = 1.5f }).At(316, 206, 648, 124);
    private readonly Button fullView = new Button(Looks.Blue) { Icon = Pieces.Icon("out", 28) }.At(700, 332, 276, 60);
    private readonly Toggle agree = new Toggle().At(AgreeX, 424, 704, 80).Named("agree");
    private readonly Label agreeText = new Label(Texts.Ink.Sized(22));
    private readonly Button startGame = new Button(Looks.Gold).Named("start");
    /// <summary>
    /// Stands in for startGame while the tick is missing. Setup gives it a handler too, so that a
    /// press is answered with the reason.
    /// </summary>
    private readonly Button startGameDisable = new Button(Looks.Gold) { Enabled = false };
    private readonly Button otherLogins = new Button(Looks.Blue) { Icon = Pieces.Icon("person", 36) }.At(288, 536, 216, 88);
    private readonly Node cover = Pieces.Cover();
    private readonly Node panel = new Node().Stretched();
    /// <summary>
    /// Null means that the player has no account yet; OnClickStartGame then makes a guest one.
    /// </summary>
    private Action? action;

    public ServiceAgreementUI() => FadesOut();

    protected override Node Build()
    {
        // The label is not in the list below: it reaches the view through the toggle's row.
        Pieces.MakeCheckRow(agree, agreeText);
        panel.Add([
            Pieces.Popup(240, 88, 800, 584), titleText, subTitleText, Pieces.LightWell(288, 192, 704, 212), descriptionText, fullView,
            agree, otherLogins, startGame, startGameDisable,
        ]);
        // Cover and panel are siblings, so the scaling of the panel in Setup leaves the cover at
        // full size.
        return new Node { cover, panel }.Stretched();
    }

    public static ServiceAgreementUI Instantiate() => JinterUIManager.AddAbsoluteUI<ServiceAgreementUI>();

    /// <param name="completion">What follows for a player who has an account already.</param>
    public void Setup(Action? completion)
    {
        action = completion;
        SetTranslation();
        // Set without telling OnClickAgree, which would click and overwrite the stored preference.
        // That is why ShowStart has to be called by hand next.
        agree.SetSilently(false);
        ShowStart(false);
        otherLogins.Active = completion is null;
        foreach (var start in new[] { startGame, startGameDisable })
            _ = otherLogins.Active ? start.At(520, 536, 472, 88) : start.At(480, 536, 320, 88);
        On(fullView, OnClickFullTextView);
        On(agree, OnClickAgree);
        On(startGame, OnClickStartGame);
        On(startGameDisable, OnClickStartGameDisable);
        On(otherLogins, OnClickOtherLogins);
        // The opening starts from these values, so they are set before it plays.
        cover.Alpha = panel.Alpha = 0;
        panel.Scale = new(0.88f);
        this.Play(Clip.Together(cover.FadeTo(1, 0.16f), panel.FadeTo(1, 0.12f), panel.ScaleTo(1, 0.22f, Ease.OutBack)), unscaled: true);
    }

    public void SetTranslation()
    {
        titleText.Title.Text = StringsHelper.GetMessage(Message.ServiceTitle);
        subTitleText.Text = StringsHelper.GetMessage(Message.ServiceSubTitle);
        fullView.Text = StringsHelper.GetMessage(Message.ServicefullText);
        descriptionText.Text = StringsHelper.GetMessage(Message.ServiceDescription);
        agreeText.Text = StringsHelper.GetMessage(Message.ServiceAgree);
        startGame.Text = startGameDisable.Text = StringsHelper.GetMessage(Message.ServiceStartGame);
        otherLogins.Text = StringsHelper.GetMessage(Message.SetupAccount);
    }

    public void OnClickFullTextView()
    {
        SoundManager.PlayClickLevel1();
        _ = InitControl.OpenPageAsync("tos");
    }

    public void OnClickAgree(bool isOn)
    {
        SoundManager.PlayClickLevel1();
        ShowStart(isOn);
        // Written at each change of the tick, not at the start button, so unticking stores 0
        // again.
        Device.Current.Preferences.SetInt(InitControl.SERVICE_AGREEMENT, isOn ? 1 : 0);
    }

    private void ShowStart(bool isUsable)
    {
        // Exactly one of the two is active, as they share one place.
        startGame.Active = isUsable;
        startGameDisable.Active = !isUsable;
    }

    public void OnClickStartGame()
    {
        SoundManager.PlayClickLevel1();
        // Needs an open init scene. The view closes before the next step begins, so it doesn't lie
        // over what follows.
        InitControl.InitScene!.ServiceAgreementUI.Close();
        if (action is { } next)
            next();
        else
            _ = InitControl.CreateAccountGuestRandomNickname();
    }

    public void OnClickStartGameDisable()
    {
        SoundManager.PlayClickLevel1();
        // Three full swings of at most 10 units that die away: at a share of 1/12 the offset is 10
        // * 11/12, about 9.2, and at 1 it is 0, so the row ends at AgreeX.
        agree.Play(Clip.Value(0, 1, 0.36f, share => agree.X = AgreeX + MathF.Sin(share * 6 * MathF.PI) * 10 * (1 - share)), unscaled: true);
        Prompts.Tell(Message.ServiceAgreeNotice);
    }

    /// <summary>For players who want a name of their own, or have an account behind another service. They agree first, too.</summary>
    private void OnClickOtherLogins()
    {
        if (!agree.IsOn)
        {
            // Brings its own click sound, hence the return before the one below.
            OnClickStartGameDisable();
            return;
        }

        SoundManager.PlayClickLevel1();
        InitControl.InitScene!.ServiceAgreementUI.Close();
        InitControl.InitScene.InitSceneUI.Current?.ShowLogin();
    }
}
