/*
 * Lets a new player choose one of three heroes. Open puts up the panel and Setup fills it; a click
 * goes through Choose, which stores the id, sends it to the server without waiting, closes the
 * panel and starts the tutorial pointer in the lobby. The server's answer is handled apart from
 * that, in RequestUpdateFirstHeroIdAsync, which stores the deck and refreshes the lobby. The
 * static UI is shared by these steps: its IsOpen stops both a second panel and a second choice.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Platform;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>The first thing a new player decides. It has no way out but a choice.</summary>
[View("Prefabs/Main/Tutorial/NewFirstHeroSelector")]
public sealed class NewFirstHeroSelector : UIItem
{
    /// <summary>
    /// The ids of the three have a gap after 1001, so they can't be counted up from the first.
    /// </summary>
    private const int FighterTemplateId = 1000;
    private const int MagicianTemplateId = 1001;
    private const int ArcherTemplateId = 1003;
    private const float CheerSeconds = 0.45f;

    private readonly HeroIcon fighter = new HeroIcon("Fighter").At(160, 148);
    private readonly HeroIcon magician = new HeroIcon("Magician").At(488, 148);
    private readonly HeroIcon archer = new HeroIcon("Archer").At(816, 148);
    private readonly Ribbon title = new(640, 36);
    private readonly Label notice = new Label(Texts.Outlined.Centred.Sized(22)).At(240, 652, 800, 40);

    /// <summary>The open panel.</summary>
    public static OpenScreen<NewFirstHeroSelector> UI { get; } = new();

    /// <summary>
    /// The fade lasts as long as CheerSeconds, so the Victory animation that Choose starts just
    /// before closing can still be seen.
    /// </summary>
    public NewFirstHeroSelector() => FadesOut(CheerSeconds);

    protected override Node Build() => new Node { Pieces.Cover(0xd8), fighter, magician, archer, title, notice }.Stretched();

    /// <summary>A slow server may lead here twice.</summary>
    public static void Open()
    {
        if (UI.IsOpen)
            return;

        UI.Current = JinterUIManager.AddAbsoluteUI<NewFirstHeroSelector>();
        // Build only lays out the nodes. The hero ids, the texts and the click handlers come from
        // Setup; without it no hero could be chosen.
        UI.Current!.Setup();
    }

    public void Setup()
    {
        fighter.Set(FighterTemplateId);
        magician.Set(MagicianTemplateId);
        archer.Set(ArcherTemplateId);
        title.Title.Text = StringsHelper.GetMessage(Message.SelectHero);
        notice.Text = StringsHelper.GetMessage(200010);
        On(fighter, OnFighterClick);
        On(magician, OnMagicianClick);
        On(archer, OnArcherClick);
    }

    public void OnFighterClick() => Choose(FighterTemplateId, fighter);

    public void OnMagicianClick() => Choose(MagicianTemplateId, magician);

    public void OnArcherClick() => Choose(ArcherTemplateId, archer);

    /// <summary>There is nothing to go back to.</summary>
    public override void GoBack() => MainControl.AskToQuit();

    private static void Choose(int templateId, HeroIcon icon)
    {
        if (!UI.IsOpen)
            return; // the choice is made, and the panel on its way out

        SoundManager.PlayClickLevel1();
        icon.Cheer();
        // Stored before the server has answered, so the choice can be read at once. An answer
        // without a deck doesn't take it back.
        UserInfo.Instance.SetFirstHeroId(templateId);
        Device.Current.Preferences.SetInt(ApplicationManager.INIT_SET, 1); // the next start keeps the volumes
        // Not awaited, so that the panel can close and the lobby go on while the answer is under
        // way.
        _ = RequestUpdateFirstHeroIdAsync(templateId);
        UI.Close();
        // Without a lobby the choice still stands; only the tutorial steps are left out.
        if (MainControl.MainScene?.MainSceneUI.Current is not { } lobby)
            return;

        lobby.Game.Pointer.Introduce(lobby, isUnasked: true);
        lobby.SetTutorialText(templateId);
        JinterUIManager.CurrentFingerPoint.Setup(PointIndicationStaticTransform.MainCampaign);
    }

    private static async Task RequestUpdateFirstHeroIdAsync(int templateId)
    {
        var answer = await Servers.AskBeside(new UpdateFirstHeroId(templateId), static _ => { });
        // With no answer, or one without a deck, the deck and the lobby stay as they are.
        if (answer?.UpdatedDeckInfo is not { } deck)
            return;

        UserInfo.Instance.SetFirstDeckPage(deck);
        // The lobby is looked up again because it may have gone or been replaced during the wait.
        // The deck is stored before this, so it is kept even when there is no lobby to refresh.
        if (MainControl.MainScene?.MainSceneUI.Current is not { } lobby)
            return;

        lobby.UserInformationUI.Refresh();
        lobby.ShowHeroes();
    }

    /// <summary>A hero to choose. Under the pointer it comes nearer.</summary>
    private sealed class HeroIcon : Button
    {
        private readonly PuppetNode portrait;
        private readonly Label heroName = new Label(Texts.Outlined.Centred.Sized(28)).At(12, 372, 280, 40);
        /// <summary>
        /// It ignores the pointer, so that the whole card takes the hover and the click and not
        /// just this part of it.
        /// </summary>
        private readonly Button buttonScript = new Button(Looks.Blue) { IgnoresPointer = true }.At(56, 416, 192, 64);

        /// <param name="hero">Until another one is set.</param>
        public HeroIcon(string hero)
        {
            Size = new(304, 492);
            portrait = new PuppetNode(hero) { Scale = new(0.72f) }.At(152, 352);
            Add(Pieces.Window(0, 0, 304, 492));
            Add(new Picture("ui", "pedestal").At(32, 312, 240, 72));
            Add(portrait);
            Add(heroName);
            Add(buttonScript);
            Pointer.Entered += _ => this.Play(this.ScaleTo(1.04f, 0.12f));
            Pointer.Left += _ => this.Play(this.ScaleTo(1, 0.12f));
        }

        public void Cheer() => portrait.Puppet.Play("Victory");

        public void Set(int templateId)
        {
            Name = TemplateContainer<CharactersTemplate>.Find(templateId).SkeletonName;
            Scale = new(1);
            // The puppet made in the constructor is replaced here, so Stand has to be started on
            // the new one.
            portrait.Puppet = new Engine.Puppets.Puppet(Name);
            portrait.Puppet.Play("Stand", loops: true);
            heroName.Text = StringsHelper.GetHeroString(templateId);
            buttonScript.Text = StringsHelper.GetMessage(Message.Select);
        }
    }
}
