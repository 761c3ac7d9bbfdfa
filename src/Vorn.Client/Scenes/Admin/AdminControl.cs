/*
 * Carries out the administrator's actions and shows their results. Most send a request through
 * Ask, which returns null after a failure, and then the action stops with the player's data
 * untouched. Otherwise the values from the answer go into UserInfo first, and the screens are
 * refreshed from there. AddMail and ToggleDoubleSpeed change only data on the client.
 */
using ClientDataContainer;
using MorvelUtils.Log;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network;
using Vorn.Client.Network.Player;

namespace Vorn.Client;

/// <summary>What administrators give themselves to try the game out. The servers check the account's right on each request.</summary>
public static class AdminControl
{
    private const int Gold = 10000;
    private const int Cash = 10000;
    private const int PveCards = 1000;

    public static OpenScreen<AdminPage> AdminPage { get; } = new();

    public static OpenScreen<PopupChooseCharacterSkillSet> SkillSet { get; } = new();

    public static OpenScreen<TestStoryUI> TestStoryUI { get; } = new();

    public static OpenScreen<OldDecksUI> OldDecksUI { get; } = new();

    private static UserInfo User => UserInfo.Instance;

    public static void Open()
    {
        // For a normal account nothing opens and nothing is said.
        if (User.AccountAdminLevel != AccountAdminLevel.Normal)
            Open(AdminPage).Setup();
    }

    public static T Open<T>(OpenScreen<T> screen) where T : UIItem
    {
        // Closes what the holder still has before replacing it, so that no earlier screen is left
        // without a reference.
        screen.Close();
        screen.Current = JinterUIManager.AddAbsoluteUI<T>();
        return screen.Current!;
    }

    /// <summary>
    /// Nobody can await this method: the caller goes on at the first wait, and errors do not reach
    /// it.
    /// </summary>
    public static async void AddGold()
    {
        if (await Ask(new CreateGoldByAdmin(Gold), "create gold") is not { } answer)
            return;

        // The answer's amount replaces the balance instead of being added to it, so the client
        // follows the server even if its own number was out of date.
        User.UserResourceData.Gold = answer.Gold;
        MainControl.RefreshProperty();
    }

    public static async void AddCash()
    {
        if (await Ask(new CreateCashByAdmin(Cash), "create cash") is not { } answer)
            return;

        User.UserResourceData.Cash = answer.Cash;
        MainControl.RefreshProperty();
    }

    public static async void AddPveCards()
    {
        if (await Ask(new CreatePveCardByAdmin(PveCards), "create cards") is not { } answer)
            return;

        User.UserResourceData.PveCards = answer.UpdatedPveCard;
        // The main scene or its UI may be gone by the time the answer comes; the stored count is
        // updated all the same.
        MainControl.MainScene?.MainSceneUI.Current?.UpdateDungeonReward();
        Tell($"{MainControl.ParseProperty(answer.UpdatedPveCard)} cards");
    }

    public static async void ModifyTrophyPoint(int difference)
    {
        if (await Ask(new ModifyTrophyPointByAdmin(difference), "modify") is not { } answer)
            return;

        var resources = User.UserResourceData;
        resources.TrophyPoint = answer.TrophyPoint;
        // The highest value only rises: with a highest of 500, an answer of 450 leaves it at 500,
        // and one of 520 makes it 520.
        resources.HighestTrophyPoint = Math.Max(resources.HighestTrophyPoint, answer.TrophyPoint);
        MainControl.RefreshProperty();
        MainControl.RefreshUserInformation();
    }

    /// <summary>As many pieces as the hero's next level takes. One that the player doesn't have yet comes without any.</summary>
    public static async void AddPieces(CharactersTemplate hero)
    {
        var pieces = User.GetCharacterUpgradedData(hero.Id) is { } owned ? CharacterStatHelper.Instance.GetNeedExpToLevelUp(owned) : 0;
        if (await Ask(new UpsertCharacterPieceByAdmin(hero.Id, pieces), "create character") is not { } answer)
            return;

        // The answer need not hold a deck page; without one the player's first page stays as it
        // is.
        if (answer.UpdatedDeckInfo is { } firstPage)
            User.SetFirstDeckPage(firstPage);
        User.AddOrUpdateCharacterUpgradedData(answer.CharacterUpgradedData);
        MainControl.RefreshUserInformation();
        Tell($"{hero.NameRef.Get()}: {MainControl.ParseProperty(answer.CharacterUpgradedData.EarnedExp)} pieces");
        // Comes last, so that the check sees the pieces just stored.
        User.CheckLevelUp();
    }

    /// <summary>Only this client knows it, until it asks for the mails again.</summary>
    public static void AddMail()
    {
        var random = new RandomGenerator();
        User.UserPostData.Add(new PostData
        {
            Id = Draw(), SenderNickname = $"테스트{Draw()}", ObjectId = Draw(), Content = $"내용 {Draw()}", Amount = Draw(), LeftTime = 100,
            ItemType = SystemEnums.ItemType.Gold,
        });
        Log.Trace("메일 추가");
        MainControl.RefreshNotices();
        Tell($"{User.UserPostData.Count} mails");

        int Draw() => random.GetRandom(100);
    }

    public static void ToggleDoubleSpeed()
    {
        User.LocalUserData.DoubleSpeed = !User.LocalUserData.DoubleSpeed; // every battle begins as it was left
        User.SaveUserData();
        Tell(User.LocalUserData.DoubleSpeed ? "Double speed" : "Normal speed");
    }

    /// <summary>
    /// Without an open admin page the news is dropped.
    /// </summary>
    private static void Tell(string news) => AdminPage.Current?.Tell(news);

    /// <summary>
    /// Shared path of the server actions. The deed is worded to fit both the refusal told to the
    /// player and the log line "cannot ...".
    /// </summary>
    private static async Task<TResponse?> Ask<TResponse>(ICommonRequest<TResponse> request, string deed) where TResponse : class, ICommonResponse
    {
        // Filled only by the refusal callback, so it stays empty in the log when the request
        // failed without one.
        var reason = "";
        var answer = await Servers.Ask(request, refused =>
        {
            reason = refused.FailReason ?? "";
            Prompts.TellRefusal($"[AdminControl] {deed} : ", refused);
        });
        if (answer is null)
            Log.Error($"cannot {deed}.. {new Uri(WebServerClientModule.Instance.GetGameServerUrl()).Authority} {reason}"); // the rest of the address is a secret
        return answer;
    }
}
