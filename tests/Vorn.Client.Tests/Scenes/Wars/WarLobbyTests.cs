/*
 * Leads the player into the clan war lobby and out of a battle again, with a fake web server that
 * gives the answers each test puts in. The constructor points the web module at that server and
 * stores answers under which entering succeeds but for the player's own decks, which each test
 * adds through AnswerDecks. Enter then asks the server, and the tests wait for what appears on the
 * screen. Answers are looked up by request name and can be replaced between two entries, which is
 * how a refusal is followed by a success.
 */
using ClientDataContainer;
using GameContents.StoredDecks;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network;
using Vorn.Client.Network.Player;
using Vorn.Client.Tests.NetworkModule;
using Vorn.Client.UI;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client.Tests.Scenes.Wars;

/// <summary>The way into a war and back into its lobby, with servers that say what ours never do.</summary>
public sealed class WarLobbyTests : IDisposable
{
    private readonly ClientScreen client = new();
    private readonly FakeWebServer server = new();

    public WarLobbyTests()
    {
        WebServerClientModule.Instance.Initialize(new WebServerClientConfig(server.Address));
        UserInfo.Instance.LocalUserData = new ClientUserData { NickName = "Ann" };
        UserInfo.Instance.ClanData = new ClanData { Name = "Foxes" };
        // Two hours keep the daily reset away, since its notice would be one more popup.
        TimeControl.SetContentsResetSeconds(2 * TimeControl.HOUR);
        JinterSceneManager.SetCurrentScene(SceneType.MainScene);
        server.Answers["LoadClanInfo"] = new LoadClanInfoResponse { Ok = true, ClanData = ([.. Enumerable.Range(0, 5).Select(static _ => new ClanMemberInfo())], new ClanData()) };
        server.Answers["LoadClanWarMatchClan"] = new LoadClanWarMatchClanResponse { Ok = true, OpponentClanInfoData = new ClanMatchInfoData { ClanName = "Anchors" } };
        // Bob is the one opponent. The tests take his name on the screen as the sign that the war
        // lobby has loaded.
        server.Answers["LoadClanWarMatchMember"] = new LoadClanWarMatchMemberResponse { Ok = true, OpponentDeckData = [new ClanWarUserData { Nickname = "Bob", Deck = MakeDeck() }] };
        server.Answers["ChallengeClanWar"] = new ChallengeClanWarResponse { Ok = true };
    }

    public void Dispose()
    {
        server.Dispose();
        client.Dispose();
    }

    /// <summary>Six heroes for the attack are enough.</summary>
    [Theory]
    [InlineData(6, 6)]
    [InlineData(6, 5)]
    [InlineData(5, 6)]
    [InlineData(0, 0)]
    public void Only_who_can_attack_leaves_for_the_war(int attackers, int defenders)
    {
        // A short defence is logged as well, although it does not keep the player out: 6 and 5
        // enters the war with this error expected, 5 and 6 is refused with it.
        if (attackers < StoredDeck.Heroes || defenders < StoredDeck.Heroes)
            client.ExpectError("invalid count.. ");
        AnswerDecks(attackers, defenders);
        ClanWarLobbyControl.Instance.Enter();
        if (attackers == StoredDeck.Heroes)
        {
            client.Screen.WaitUntil(() => client.Screen.Texts.Contains("Bob"), "the war");
            // The decks are asked for once on the way in.
            Assert.Equal(1, server.Requests.Count(static request => request.Name == "RequestCurrentSoloArenaStatus"));
            return;
        }

        // The test begins in the main scene, so checking the scene at once would prove nothing.
        // The request must have gone out and the loading be over before the refusal can be judged.
        client.Screen.WaitUntil(() => server.Requests.Any(static request => request.Name == "RequestCurrentSoloArenaStatus") && !JinterUIManager.IsLoading());
        client.Screen.StepSeconds(0.5);
        Assert.Equal(SceneType.MainScene, JinterSceneManager.CurrentSceneType);
        Assert.Contains(StringsHelper.GetMessage(Message.StoryCharacterSettingNotCompleted), client.Screen.Texts);
    }

    /// <summary>The servers tell it once.</summary>
    [Fact]
    public void The_result_of_the_last_war_waits_until_the_player_can_enter()
    {
        // The stored answer is kept at hand and changed in place, so what the server says next
        // depends on this object.
        var news = (LoadClanWarMatchClanResponse)server.Answers["LoadClanWarMatchClan"];
        news.ClanWarResultData = new ClanWarResultData { BattleResult = BattleResult.Win };
        AnswerDecks(0, 0);
        ClanWarLobbyControl.Instance.Enter();
        // Without decks the player is turned away, after the news of the win has already arrived.
        client.Screen.WaitUntil(static () => JinterUIManager.PopupCount > 0, "the refusal");
        JinterUIManager.CloseAllPopup();

        // The server no longer tells of the win. A result window after the second entry can
        // therefore come just from what the client has kept.
        news.ClanWarResultData = null;
        AnswerDecks(6, 6);
        ClanWarLobbyControl.Instance.Enter();
        client.Screen.WaitUntil(static () => JinterUIManager.CurrentPopup is ClanWarResultUI, "the result");
    }

    /// <summary>
    /// A closed season still pays out, so it reads like a success although the answer is not Ok. A
    /// battle out of step or out of time is told by its own message and without the 700 points.
    /// </summary>
    [Theory]
    [InlineData(FinishClanWarFailReason.Success, "Victory\nContribution +700")]
    [InlineData(FinishClanWarFailReason.NotOpenSeason, "Victory\nContribution +700")]
    [InlineData(FinishClanWarFailReason.Desync, Message.ClanWarErrorNoticeSync)]
    [InlineData(FinishClanWarFailReason.IsClosed, Message.ClanWarErrorNoticeTimeOver)]
    public void One_notice_tells_how_a_battle_has_ended(FinishClanWarFailReason reason, object notice)
    {
        AnswerDecks(6, 6);
        server.Answers["FinishClanWar"] = new FinishClanWarResponse
        {
            Ok = reason == FinishClanWarFailReason.Success, Reason = reason, ChangedPoint = 700, ChangedOpponentDeckData = new ClanWarUserData { State = BattleResult.Win },
        };
        ClanWarLobbyControl.Instance.Enter();
        client.Screen.WaitUntil(() => client.Screen.Texts.Contains("Bob"), "the war");
        client.Screen.StepSeconds(1);
        client.Screen.Click("ChallengeNext");
        client.Screen.WaitUntil(static () => BattleManager.Instance.DeckMatch is not null, "the battle");
        var match = BattleManager.Instance.DeckMatch!;
        match.EndBattle(isWinner: true, []);
        // The end is told twice and then reported as well, yet one notice must come of it, as the
        // popup count below checks.
        match.EndBattle(isWinner: true, []);
        match.Report(match);
        // The notice is not expected during the battle but after the return to the scene that the
        // match names.
        JinterSceneManager.LoadScene(match.ReturnTo);

        client.Screen.WaitUntil(static () => JinterUIManager.PopupCount > 0, "the notice");
        client.Screen.StepSeconds(0.5);
        Assert.Equal(1, JinterUIManager.PopupCount);
        Assert.Contains(notice is Message message ? StringsHelper.GetMessage(message) : (string)notice, client.Screen.Texts);
    }

    /// <summary>
    /// Two empty decks stand for a request that fails: the answer then has no Ok and no decks. In
    /// all other cases the answer is Ok and the decks have the sizes given.
    /// </summary>
    private void AnswerDecks(int attackers, int defenders) => server.Answers["RequestCurrentSoloArenaStatus"] = attackers + defenders == 0
        ? new RequestCurrentSoloArenaStatusResponse()
        : new RequestCurrentSoloArenaStatusResponse { Ok = true, OffenceDatas = MakeDeck(attackers), DefenceDatas = MakeDeck(defenders) };

    /// <summary>
    /// Takes the first heroes of the playable list with those of their default skills that are
    /// equipped. Without a number the deck is full.
    /// </summary>
    private static List<AutoSettingCharacterData> MakeDeck(int heroes = StoredDeck.Heroes) =>
    [
        .. PlayableCharacterListHolder.Instance.PlayableCharacters.Take(heroes).Select(static hero => new AutoSettingCharacterData
        {
            TemplateId = hero.Id, Skills = CharacterStatHelper.Instance.MakeDefaultCharacterSkills(hero.Id)!.FindAll(static skill => skill.Equipped),
        }),
    ];
}
