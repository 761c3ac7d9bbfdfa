/*
 * Shows one of four panels in a window: alone or with friends, making or joining a party, typing a
 * code, and the party itself. Setup starts the message pump, attaches the listeners and shows the
 * first panel. Clicks on the first three move between them or send a job to the match server, but
 * none opens the party's panel. That happens in UpdateBoard, when the server reports a team. The
 * mode is read from ContentsControl throughout, so it has to be chosen before Setup. DisposeUI
 * stops the pump and empties what the player left behind.
 */
using System.Globalization;
using ClientDataContainer;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Platform;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Contents = Vorn.Client.ContentsControl.Contents;
using EventType = Vorn.Client.AppsFlyerManager.EventType;
using Figure = Vorn.Client.SceneButton.Figure;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>How to play the mode that was entered: alone, or with friends, who meet around a code.</summary>
[View("Prefabs/Main/Battle/ContentsUI")]
public sealed class ContentsUI : UIItem
{
    /// <summary>
    /// A panel starts 12 to the right of its place and slides back while it fades in.
    /// </summary>
    private const float PanelSlide = 12;
    private const float PanelSeconds = 0.14f;

    /// <summary>As many digits as the largest code could have.</summary>
    private const int CodeLength = 10;

    private readonly Ribbon title = new(640, 90);

    // Alone or with friends

    private readonly Node selectGO = new Node().Stretched();
    private readonly Label selectMessage = new Label(Texts.Value.Centred).At(232, 166, 816, 44);
    private readonly Button friends = new SceneButton(
        Looks.Blue, 356, "lobby", -252, -86, 0.55f, new Figure("Merchant", 68, 238, 0.4f), new Figure("Priest", 262, 238, -0.4f), new Figure("Bard", 166, 250, 0.46f)).At(232, 220).Named("Friends");

    private readonly Button quick = new SceneButton(
        Looks.Gold, 356, "battle-arena", -252, -86, 0.55f, new Figure("Warrior", 80, 246, 0.46f), new Figure("Ninja", 288, 246, -0.46f)).With(Pieces.Icon("battle", 76).At(146, 96)).At(648, 220).Named("QuickMatch");

    private readonly Button close = new Button(Looks.Close).At(1048, 104).Named("Close");

    // A party of one's own, or that of a friend

    private readonly Node teamGO = new Node().Stretched();
    private readonly Label teamMessage = new Label(Texts.Value.Centred).At(232, 166, 816, 44);
    private readonly Button makeTeam = new SceneButton(
        Looks.Gold, 280, "clan", -226, -115, 0.5f, new Figure("Valkyrie", 88, 194, 0.36f), new Figure("Knight", 278, 194, -0.36f)).At(232, 216).Named("MakeTeam");

    private readonly Button byCode = new SceneButton(
        Looks.Blue, 280, "lobby", -231, -95, 0.5f, new Figure("Wukong", 92, 194, 0.36f), new Figure("Paladin", 204, 194, 0.36f), new Figure("Thief", 314, 194, 0.36f)).At(648, 216).Named("ByCode");

    private readonly Button backTeam = MakeBack();

    // The code of a friend

    private readonly Node codeGO = new Node().Stretched();
    private readonly Label inputCodeMessageA = new Label(Texts.Value.Centred.Sized(26)).At(232, 196, 816, 48);
    private readonly TextInput inputCode = new TextInput(
        Pieces.Ui("input"), Texts.Outlined.Centred.Sized(56).Coloured(Colours.Gold), Texts.Hint.Centred.Sized(24), 24) { FocusedBackground = Pieces.Ui("input-focus"), MaxLength = CodeLength }.At(400, 260, 480, 112).Named("Code");

    private readonly Label inputCodeMessageB = new Label(Texts.Caption.Centred.Sized(22)).At(232, 388, 816, 48);
    private readonly Button input = new Button(Looks.Gold).At(480, 500, 320, 92).Named("Join");
    private readonly Button backCode = MakeBack();

    // The party

    private readonly Node readyGO = new Node().Stretched();
    private readonly Label readyMessage = new Label(Texts.Value.Wrapped).At(232, 196, 412, 88);
    private readonly Label code = new Label(Texts.Outlined.Centred.Sized(44).Coloured(Colours.Gold)).At(656, 196, 216, 84);
    private readonly Button copyCode = new Button(Looks.Blue) { Icon = Pieces.Icon("copy", 48) }.At(880, 200, 80, 80).Named("CopyCode");
    private readonly Button quickChat = new Button(Looks.Blue) { Icon = Pieces.Icon("chat", 48) }.At(968, 200, 80, 80).Named("QuickChat");
    private readonly ContentsQuickChatUI contentsQuickChatUI = new ContentsQuickChatUI().At(680, 292);
    /// <summary>
    /// One seat for each possible member, 276 apart: x 232, 508, 784 and so on.
    /// </summary>
    private readonly PartyMember[] members = [.. Enumerable.Range(0, Consts.MaxCharacterInTeam).Select(static seat => new PartyMember(seat).At(232 + seat * 276, 316))];
    private readonly Label waitReason = new Label(Texts.Caption.Centred.Wrapped.Sized(22)).At(412, 512, 304, 84);
    /// <summary>
    /// Shares its place with play and addAI. UpdateBoard makes at most one of the three visible, so
    /// they don't cover each other.
    /// </summary>
    private readonly Button waitGO = new Button(Looks.Blue) { Enabled = false }.At(728, 512, 320, 84);
    private readonly Button play = new Button(Looks.Gold).At(728, 512, 320, 84).Named("StartMatch");
    private readonly Button addAI = new Button(Looks.Green) { Icon = Pieces.Icon("robot", 52) }.At(728, 512, 320, 84).Named("AddHelper");
    private readonly Button backReady = MakeBack();

    private readonly Node[] panels;

    public ContentsUI()
    {
        FadesOut(0.12f);
        // Show hides only what is listed here, so a further panel has to be added or it would stay
        // visible beside the others.
        panels = [selectGO, teamGO, codeGO, readyGO];
    }

    private static NetworkClientModule Network => NetworkClientModule.Instance;

    private static Contents Mode => ContentsControl.Mode;

    private static Button MakeBack() => new Button(Looks.Blue) { Icon = Pieces.Icon("back", 44) }.At(232, 516, 168, 76).Named("Back");

    protected override Node Build()
    {
        selectGO.Add([selectMessage, friends, quick, close]);
        teamGO.Add([teamMessage, makeTeam, byCode, backTeam]);
        codeGO.Add([inputCodeMessageA, inputCode, inputCodeMessageB, input, backCode]);
        readyGO.Add([readyMessage, Pieces.Well(656, 196, 216, 88), code, copyCode, quickChat]);
        readyGO.Add(members);
        // The share panel comes last because it overlaps the seats: it begins at y 292 and they at
        // 316.
        readyGO.Add([waitReason, waitGO, play, addAI, backReady, contentsQuickChatUI]);
        return new Node { Pieces.Cover(), Pieces.Window(200, 128, 880, 500), title, selectGO, teamGO, codeGO, readyGO }.Stretched();
    }

    public static ContentsUI Instantiate() => JinterUIManager.AddAbsoluteUI<ContentsUI>();

    public void Setup()
    {
        // Comes first, since the answers to what the buttons below send arrive only through the
        // pump.
        ContentsControl.StartPump();
        SetTranslation();
        SetSelect();
        // Put off to the end of the frame, so that loading doesn't hold up the first panel.
        Game.AtEndOfFrame(LoadOtherPanels);
        On(friends, OnClickFriends);
        On(quick, OnClickQuickPlay);
        On(close, OnClickClose);
        On(makeTeam, OnClickMakeTeam);
        On(byCode, OnClickByCode);
        On(backTeam, OnClickBackTeam);
        On(copyCode, OnClickCopy);
        On(quickChat, SoundManager.WithClickLevel2(contentsQuickChatUI.OnClickQuickShareCode));
        On(play, OnClickPlay);
        On(addAI, OnClickAddAI);
        // Shares its handler with backCode: both end the session and lead to the panel for making
        // or joining a party.
        On(backReady, OnClickBackCode);
        On(input, OnClickInput);
        On(backCode, OnClickBackCode);
        // Attached by hand, so the removal is registered as well; a second Setup would otherwise
        // submit each code twice.
        inputCode.Submitted += OnSubmitted;
        Undo(() => inputCode.Submitted -= OnSubmitted);
        // The network module is shared and outlives this screen. Without the removal it would go
        // on calling a screen that is closed.
        Network.OnUpdateMatchServerTeam += UpdateBoard;
        Undo(() => Network.OnUpdateMatchServerTeam -= UpdateBoard);
        Network.OnStartMatch += UpdateState;
        Undo(() => Network.OnStartMatch -= UpdateState);
    }

    public override void DisposeUI()
    {
        // Also hides a loading screen, if the pump was still running.
        ContentsControl.StopPump();
        ClearListeners();
        // Empties the seats, so that the next party doesn't begin with the names of this one.
        foreach (var member in members)
            member.Nickname = null;
        inputCode.SetSilently("");
    }

    private void SetTranslation()
    {
        title.Title.Text = ContentsControl.GetTitle();
        selectMessage.Text = ContentsControl.GetSelectMessage();
        friends.Text = StringsHelper.GetMessage(Message.PlayWithFriends);
        quick.Text = StringsHelper.GetMessage(Message.QuickMatch);
        teamMessage.Text = StringsHelper.GetMessage(Message.FriendTeamMatchPlay);
        makeTeam.Text = StringsHelper.GetMessage(Message.Make);
        byCode.Text = input.Text = StringsHelper.GetMessage(Message.Join);
        waitReason.Text = StringsHelper.GetMessage(Message.WaitingForLeader);
        waitGO.Text = play.Text = StringsHelper.GetMessage(Message.Start);
        addAI.Text = StringsHelper.GetMessage(Message.ClanDungeonAddAI);
        inputCodeMessageA.Text = StringsHelper.GetMessage(Message.InputCode);
        inputCodeMessageB.Text = StringsHelper.GetMessage(Message.PlayTogether);
    }

    // The four panels

    /// <summary>While the player looks at the first one.</summary>
    private void LoadOtherPanels()
    {
        foreach (var panel in panels)
            panel.LoadPictures();
    }

    private void SetSelect()
    {
        // The clan dungeon can't be played through the quick match.
        quick.Active = Mode != Contents.ClanDungeon;
        // When it is alone, the button stands at 440, midway between the two places at 232 and
        // 648.
        friends.X = quick.Active ? 232 : 440;
        Show(selectGO);
    }

    private void SetTeam() => Show(teamGO);

    private void SetCode()
    {
        // A code from an earlier visit is removed without raising the input's events.
        inputCode.SetSilently("");
        Show(codeGO);
        // Only after Show, because the field's panel has to be active by then.
        inputCode.Focus();
    }

    private void SetReady()
    {
        // UpdateBoard comes through here on each change of the team, so an open share panel closes
        // when somebody joins or leaves.
        contentsQuickChatUI.Close();
        Show(readyGO);
        SetClanDungeon();
    }

    private void Show(Node shown)
    {
        // A panel that is already the only one visible isn't animated again, so updates of the
        // party don't make it flicker. The count matters while several are active at once: then
        // the others still have to be hidden.
        if (shown.Active && panels.Count(static panel => panel.Active) == 1)
            return;

        foreach (var panel in panels)
            panel.Active = panel == shown;
        // Tells the pointer that these buttons are new, so that the second half of a double click
        // doesn't press what has just appeared under it.
        Game.Pointer.Introduce(shown, isUnasked: false);
        shown.Alpha = 0;
        shown.X = PanelSlide;
        shown.Play(Clip.Together(shown.FadeTo(1, PanelSeconds), shown.MoveTo(0, 0, PanelSeconds)), unscaled: true);
    }

    /// <summary>
    /// Despite its name it writes the message for each mode: outside the clan dungeon the request
    /// to share the code, within it the stage's name and its time to clear.
    /// </summary>
    private void SetClanDungeon()
    {
        if (Mode != Contents.ClanDungeon)
        {
            readyMessage.Text = StringsHelper.GetMessage(Message.ShareCode);
            return;
        }

        // The stage comes from the network module, so it has to be known there before the party is
        // shown.
        var stage = TemplateContainer<ClanDungeonStageTemplate>.Find(Network.ClanDungeonStage);
        readyMessage.Text =
            $"{StringsHelper.GetMessage(Message.ClanDungeonLevelChallenge, stage.Name)}\n{StringsHelper.GetMessage(Message.ClanDungeonGoals, stage.StageClearTime)}";
    }

    // The match server tells

    private void UpdateBoard(List<string> nicknames)
    {
        // Takes away the loading screen that was put up when the team was asked for.
        JinterUIManager.HideLoading();
        SetReady();
        // Kept in ContentsControl as well, because the share panel reads it from there.
        ContentsControl.Code = Network.MatchServerTeamCode;
        // Written without regard to the device's language, just as OnClickInput reads it, so a
        // copied code can be typed in elsewhere.
        code.Text = ContentsControl.Code.ToString(CultureInfo.InvariantCulture);
        // Seats beyond the end of the list get null: with two names and three seats, the third is
        // emptied.
        for (var i = 0; i < members.Length; i++)
            members[i].Nickname = nicknames.ElementAtOrDefault(i);
        // Repeated here because Show returns early when the party is already visible, while the
        // lines below may still swap the button under the pointer.
        Game.Pointer.Introduce(readyGO, isUnasked: false);

        var isLeader = IsLeader(nicknames);
        var isClanDungeon = Mode == Contents.ClanDungeon;
        // The leader gets the start button, or in the clan dungeon the one that adds a helper.
        // Others see the reason for waiting, with the disabled start button beside it, though in
        // the clan dungeon only the reason.
        waitReason.Active = !isLeader;
        waitGO.Active = !isClanDungeon && !isLeader;
        play.Active = !isClanDungeon && isLeader;
        addAI.Active = isClanDungeon && isLeader;
    }

    /// <summary>
    /// The server's list begins with the leader, who is recognised by nickname. An empty list gives
    /// null, so nobody with a name counts as leader.
    /// </summary>
    private static bool IsLeader(List<string> nicknames) => nicknames.FirstOrDefault() == UserInfo.Instance.LocalUserData.NickName;

    private static void UpdateState() => JinterUIManager.ShowLoading(Loading.LoadingType.Match);

    // Buttons

    private void OnClickFriends()
    {
        Begin("OnClickFriends", EventType.Main_Arena_Friend, EventType.Main_Labyrinth_Friend, EventType.Main_Dungeon_Friend);
        SetTeam();
    }

    private static void OnClickQuickPlay()
    {
        Begin("OnClickQuickPlay", EventType.Main_Arena_Solo, EventType.Main_Labyrinth_Solo, EventType.Main_Dungeon_Solo);
        ContentsControl.QuickPlay();
    }

    private static void OnClickMakeTeam()
    {
        Begin("OnClickMakeTeam", EventType.Main_Arena_Friend_Create, EventType.Main_Labyrinth_Friend_Create, EventType.Main_Dungeon_Friend_Create);
        // Not awaited: when the team exists, UpdateBoard shows it and removes the loading screen.
        _ = Network.ConnectMatchServerAndDoJob(MatchServerJobType.MakeNewTeam, UserInfo.Instance.MatchServerAddress, ContentsControl.GameMode);
        JinterUIManager.ShowLoading(Loading.LoadingType.Network);
    }

    private void OnClickByCode()
    {
        Begin("OnClickByCode", EventType.Main_Arena_Friend_Join, EventType.Main_Labyrinth_Friend_Join, EventType.Main_Dungeon_Friend_Join);
        SetCode();
    }

    private void OnClickBackTeam()
    {
        SoundManager.PlayClickLevel2();
        // The session is ended even though no party is visible yet, since one may have been begun
        // from this panel.
        Network.DisposeCMSession();
        SetSelect();
    }

    private void OnClickBackCode()
    {
        // Leaving the party's own panel is reported with this same event, as both back buttons
        // come here.
        Begin("OnClickBackCode", EventType.Main_Arena_Friend_Join_Cancel, EventType.Main_Labyrinth_Friend_Join_Cancel, EventType.Main_Dungeon_Friend_Join_Cancel);
        Network.DisposeCMSession();
        SetTeam();
    }

    private void OnClickCopy()
    {
        SoundManager.PlayClickLevel2();
        Device.Current.Clipboard = code.Text;
        Prompts.Tell(Message.CodeCopy);
    }

    private static void OnClickPlay()
    {
        SoundManager.PlayClickLevel2();
        Network.SendStartNow();
    }

    /// <summary>The last helper starts the game, so the second half of a slow double click must not ask for one.</summary>
    private void OnClickAddAI()
    {
        Game.Pointer.Introduce(addAI, isUnasked: false);
        Network.SendMakeAIPlayerClanDungeon();
    }

    private void OnSubmitted(string typed)
    {
        // Pressing enter is ignored under a popup or while something loads, so a code can't be
        // sent a second time while the first is still being answered.
        if (JinterUIManager.PopupCount == 0 && !JinterUIManager.IsLoading())
            OnClickInput();
    }

    /// <summary>What is no code at all stays, to be changed.</summary>
    private void OnClickInput()
    {
        Begin(
            "OnClickInput", EventType.Main_Arena_Friend_Join_JoinRoom, EventType.Main_Labyrinth_Friend_Join_JoinRoom, EventType.Main_Dungeon_Friend_Join_JoinRoom);
        // Spaces around the code are dropped and a leading sign is allowed, so " -5 " is read as
        // -5. An empty text, "12a" or 9999999999, which is larger than an int, fails and puts the
        // cursor back into the field. On success the panel stays until the server reports the
        // team.
        if (int.TryParse(inputCode.Text.Trim(), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var typed))
            ContentsControl.SetJoinTheGame(typed);
        else
            inputCode.Focus();
    }

    /// <summary>
    /// What the handlers have in common: the click sound, a line in the log and the event for the
    /// current mode. The clan dungeon has no such event and sends none.
    /// </summary>
    private static void Begin(string handler, EventType arena, EventType labyrinth, EventType dungeon)
    {
        SoundManager.PlayClickLevel2();
        Log.Trace($"[BattleModeUI] {handler}()");
        switch (Mode)
        {
            case Contents.Arena:
                AppsFlyerManager.SendEvent(arena);
                break;
            case Contents.Labyrinth:
                AppsFlyerManager.SendEvent(labyrinth);
                break;
            // The three bosses share one event and are told apart by the name sent with it.
            case Contents.Golem or Contents.Scarecrow or Contents.Dragon:
                AppsFlyerManager.SendEvent(dungeon, Mode.ToString());
                break;
        }
    }

    /// <summary>One panel back.</summary>
    public override void GoBack()
    {
        // Uses the same handlers as the buttons on the screen, so going back ends the session as
        // well. Only from the first panel does it leave the screen itself.
        if (teamGO.Active)
            OnClickBackTeam();
        else if (codeGO.Active || readyGO.Active)
            OnClickBackCode(); // who leaves the table leaves the party
        else
            base.GoBack();
    }
}
