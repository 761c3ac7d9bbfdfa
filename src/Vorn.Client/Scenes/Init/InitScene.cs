using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;

namespace Vorn.Client;

/// <summary>The first scene, and the one that the client comes back to whenever it starts over.</summary>
[Scene(SceneType.InitScene)]
public sealed class InitScene : BaseScene
{
    private static readonly Type[] Controls =
    [
        typeof(SocialControl), typeof(FBControl), typeof(GoogleSignControl), typeof(FirebaseControl), typeof(InitControl), typeof(AtlasControl),
        typeof(MainControl), typeof(DeckControl), typeof(BattleResultControl), typeof(TrophyControl), typeof(ShopControl), typeof(RankControl),
        typeof(TimeControl), typeof(QuestControl), typeof(RewardControl), typeof(SetupControl),
    ];

    /// <summary>Everybody who has something to do with a login, in this order. What is not here reads it from <see cref="UserInfo"/> when needed.</summary>
    private static readonly Action<LoginResponse, LoginNews>[] LoginTakers =
    [
        static (login, _) => ContentsControl.SetDailyMode(login.DungeonOfToday),
        TournamentControl.TakeLogin, MainControl.TakeLogin, TimeControl.TakeLogin, ChatControl.TakeLogin, StoryControl.TakeLogin, QuestControl.TakeLogin,
        GoogleAdsManager.TakeLogin, ClanDungeonEntries.TakeLogin, SocialControl.TakeLogin,
    ];

    /// <summary>Which servers the client talks to.</summary>
    [ProgramWide]
    public static Constants.Build Build { get; set; } = Constants.Build.Local;

    /// <summary>This start is a first start.</summary>
    [ProgramWide]
    public static bool IsDeleteUserData { get; set; }

    public OpenScreen<InitSceneUI> InitSceneUI { get; } = new();

    public OpenScreen<ServiceAgreementUI> ServiceAgreementUI { get; } = new();

    protected override void AwakeScene()
    {
        StartOver.Run();
        InitControl.InitScene = this;
        JinterSceneManager.SetCurrentScene(SceneType.InitScene);
        ApplicationManager.Instance.SetLanguage();
        Constants.InitiateClient(Build);
        foreach (var control in Controls)
            ApplicationManager.RegistControl(control);

        foreach (var takeLogin in LoginTakers)
            UserInfo.Instance.LoggedIn += takeLogin;
        AppsFlyerManager.Init();
        if (IsDeleteUserData)
            UserInfo.Instance.DeleteUserData();
        IsDeleteUserData = false; // the client starts over for another language, too, and must keep the new player then
        UserInfo.Instance.LoadUserData();
    }

    protected override void ShowScene()
    {
        JinterUIManager.InitiateUI();
        InitControl.LoadServerAddressAsync();
        InitSceneUI.Current ??= Vorn.Client.InitSceneUI.Instantiate();
        InitSceneUI.Current!.Setup();
    }

    protected override void DestroyScene() => JinterUIManager.HideLoading();
}
