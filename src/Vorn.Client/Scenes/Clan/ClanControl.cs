/*
 * Sends the player's clan requests to the servers and keeps the local user data and the open clan
 * windows in step with the answers. Most operations go through Ask, which tells the player about a
 * refusal and then reloads the own clan; their completion callback runs only after an accepted
 * request. Joining, founding and leaving end in SetMembership, while a reload goes through TakeOwn
 * and then refreshes whichever windows are open. The OpenScreen properties hold the current
 * windows, so code elsewhere can reach or close them without passing references around.
 */
using ClientDataContainer;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>Clans: finding, founding and leading one. The servers have the last word on what each grade may do.</summary>
public static class ClanControl
{
    public const string CLAN_LEVEL = "Lv.";
    /// <summary>
    /// Whole hours, since this is an integer division: a cooldown of an hour and a half would be
    /// announced as 1.
    /// </summary>
    public const int HoursToNextDungeonEntry = Consts.ClanDungeonChargeCooltime / TimeControl.HOUR;

    public static OpenScreen<ClanListUI> ClanListUI { get; } = new();

    public static OpenScreen<ClanInformationMiniUI> ClanInformationMiniUI { get; } = new();

    public static OpenScreen<ClanCreateUI> ClanCreateUI { get; } = new();

    public static OpenScreen<ClanInformationUI> ClanInformationUI { get; } = new();

    public static OpenScreen<ClanIntroductionUI> ClanIntroductionUI { get; } = new();

    public static OpenScreen<ClanSymbolChangeUI> ClanSymbolChangeUI { get; } = new();

    public static OpenScreen<ClanMemberDataUI> ClanMemberDataUI { get; } = new();

    public static OpenScreen<ClanApprovalUI> ClanApprovalUI { get; } = new();

    public static OpenScreen<ClanDungeonInformationUI> ClanDungeonInformationUI { get; } = new();

    private static UserInfo User => UserInfo.Instance;

    /// <summary>Of the player; <see cref="ClanClass.Max"/> without a clan.</summary>
    public static ClanClass OwnClass => User.ClanMemberInfo?.Class ?? ClanClass.Max;

    /// <summary>
    /// The limits follow from the clan's experience, so a level is derived here on demand and not
    /// read from the clan data.
    /// </summary>
    public static ClanTemplate GetLimits(ClanData clan) => ClanLevelCalculator.Instance.GetClanRestrictionByExp(clan.Exp);

    /// <summary>
    /// The sprite is looked up by a name made of the common prefix and the index, so index 3 asks
    /// for the prefix followed by "3". The result can be null.
    /// </summary>
    public static Engine.Pictures.Sprite? GetSymbol(int markIndex) => AtlasControl.GetCommonIcon(AtlasControl.CLAN_SYMBOL + markIndex);

    /// <summary>False when the player has none left, and knows when the next one comes.</summary>
    public static bool HasDungeonEntry()
    {
        // This checks the chance without spending it. A caller that gets false needs no message of
        // its own, as the prompt below has been shown by then.
        if (User.UserResourceData.ClanDungeonChance > 0)
            return true;

        Prompts.Tell(StringsHelper.GetMessage(Message.ClanDungeonEnterOver, HoursToNextDungeonEntry));
        return false;
    }

    /// <summary>
    /// Every grade other than leader and elder gets the member text, and that includes
    /// ClanClass.Max, which stands for no clan.
    /// </summary>
    public static string GetClass(ClanClass grade) => StringsHelper.GetMessage(grade switch
    {
        ClanClass.Leader => Message.ClanLeader,
        ClanClass.Elder => Message.ClanInfoClanElder,
        _ => Message.ClanInfoClanMember,
    });

    /// <summary>
    /// Empty when no member is leader. FindClansAsync relies on that to leave out clans without
    /// one.
    /// </summary>
    public static string GetClanLeader(List<ClanMemberInfo> members) => members.Find(static member => member.Class == ClanClass.Leader)?.Nickname ?? "";

    // Windows

    /// <summary>For players without a clan.</summary>
    public static void OpenList() => Open(ClanListUI).Setup();

    public static void OpenDungeonInformation() => Open(ClanDungeonInformationUI).Setup();

    /// <summary>
    /// Closes the window held by this screen before adding a new one, and records the new one in
    /// Current, through which UpdateOwnAsync later finds it. The window comes back without its
    /// contents, so callers follow up with Setup.
    /// </summary>
    public static T Open<T>(OpenScreen<T> screen) where T : UIItem
    {
        screen.Close();
        return screen.Current = JinterUIManager.AddAbsoluteUI<T>();
    }

    /// <summary>The player's own clan.</summary>
    public static async void LoadClanInformationAsync()
    {
        // Without a clan no request is sent, because the left side of the condition ends the
        // method first. A refusal ends it too, after Ask has told the player.
        if (User.ClanData is not { } own || await Ask(new LoadClanInfo(own.Name), "LoadClanInformationAsync") is not { ClanData: var (members, clan) })
            return;

        // The user data comes first: ClanInformationUI decides from OwnClass which buttons to
        // show, and would otherwise draw them for the previous grade.
        TakeOwn(members, clan);
        Open(ClanInformationUI).Setup(members, clan);
    }

    /// <summary>All members change the clan. Quietly: what the player has opened is there already.</summary>
    public static async Task UpdateOwnAsync()
    {
        // AskQuietly and not Ask: Ask calls this method after a refusal, so a refusal here would
        // otherwise start the next reload.
        if (User.ClanData is not { } own || await Servers.AskQuietly(new LoadClanInfo(own.Name)) is not { ClanData: var (members, clan) })
            return;

        // TakeOwn has to precede the refreshes and the grade check below, since both read
        // OwnClass. A player who was demoted from elder to member thus loses the approval window
        // in the same pass.
        TakeOwn(members, clan);
        ClanInformationUI.Current?.Refresh(members, clan);
        ClanMemberDataUI.Current?.Refresh(members);
        if (OwnClass is not (ClanClass.Elder or ClanClass.Leader))
            ClanApprovalUI.Close();
        else if (ClanApprovalUI.IsOpen && await Servers.AskQuietly(new LoadClanJoins(own.Name)) is { } answer)
            ClanApprovalUI.Current?.Refresh(answer.ClanJoins);
    }

    /// <summary>Whether the clan still stands in the way of a click. Others come and go, and what is on the screen may be old.</summary>
    public static async Task<bool> IsStillAsync(Func<bool> obstacle)
    {
        // The condition is tested twice, and the servers are asked only if the first test finds an
        // obstacle. It has to read live state, not a copy taken before the call, or the second
        // test could only repeat the first. Example: the delete button passes "more than one
        // member"; the screen counts 2, the reload replaces its list with one of 1, and the answer
        // becomes false. If the reload brings nothing, the known state decides.
        if (!obstacle())
            return false;

        JinterUIManager.ShowLoading(Loading.LoadingType.Network);
        await UpdateOwnAsync();
        JinterUIManager.HideLoading();
        return obstacle();
    }

    /// <summary>The leader may have given the player another grade meanwhile, too.</summary>
    private static void TakeOwn(List<ClanMemberInfo> members, ClanData clan)
    {
        // The answer may arrive after the player has left or changed clans. Comparing names keeps
        // a late answer from putting the old clan back into the user data.
        if (User.ClanData?.Name != clan.Name)
            return; // left meanwhile

        User.ClanData = clan;
        // Only the grade is copied into the player's own entry; its other values stay as they are.
        // If the list has no such nickname, the old grade remains.
        if (User.ClanMemberInfo is { } self && members.Find(member => member.Nickname == self.Nickname) is { } entry)
            self.Class = entry.Class;
    }

    /// <summary>A clan that somebody in the chat speaks for.</summary>
    public static async void ClanPromotionAsync(string clanName)
    {
        // The last argument does nothing because this window was opened from a clan name, with no
        // list row to mark as applied for.
        if (await Ask(new LoadClanInfo(clanName), "ClanPromotionAsync") is { ClanData: var (members, clan) })
            Open(ClanInformationMiniUI).Setup(GetClanLeader(members), clan, static () => { });
    }

    // Finding one

    /// <summary>Null when the player has been told why there is none.</summary>
    /// <param name="name">Or a part of it; empty for any clans.</param>
    public static async Task<List<ClanListUIItem.Entry>?> FindClansAsync(string name)
    {
        // The player's own applications are loaded first, since every entry needs to know whether
        // this clan has been asked already. If this request or the search is refused, the result
        // is null; a search without hits gives an empty list instead.
        if (await Ask(new LoadMyClanJoins(), "ApplicationInformationAsync") is not { } own)
            return null;

        // Matches by clan name, the one link between an application and a found clan.
        bool IsApplied(ClanData clan) => own.ClanJoins.Exists(join => join.ClanName == clan.Name);
        if (name.Length == 0)
        {
            // Random clans arrive with leader name and member count, whereas the search by name
            // below returns the members, from which both are worked out.
            return (await Ask(new GetRandomClanInfos(), "RandomClanInformationAsync"))?.RandomClanDatas
                .ConvertAll(found => new ClanListUIItem.Entry(found.Clan, found.LeaderNickname, found.MemberCount, IsApplied(found.Clan)));
        }

        return (await Ask(new LoadClanInfosOfSpecificName(name), "LoadClanInformationAsync"))?.ClanDatas
            .FindAll(static found => GetClanLeader(found.Members).Length > 0) // nobody could take the player in
            .ConvertAll(found => new ClanListUIItem.Entry(found.Clan, GetClanLeader(found.Members), found.Members.Count, IsApplied(found.Clan)));
    }

    /// <summary>The leader of that clan decides.</summary>
    public static async void ClanJoinAsync(string clanName, Action completion)
    {
        // An accepted application changes no membership yet, so only the completion runs.
        // Servers.Ask is used directly because a refusal concerns another clan: LookAgain reloads
        // the list, where Ask would reload the player's own clan.
        if (await Servers.Ask(new CreateClanJoin(clanName), static refused => Prompts.TellRefusal("[ClanControl] ClanJoinAsync() response : ", refused, LookAgain)) is not null)
            completion();
    }

    public static async void AutoJoinAsync(string clanName, Action completion)
    {
        // Two refusals have texts of their own, and the rest share the general one. All three pass
        // LookAgain on, so the list is reloaded whichever applies.
        var answer = await Servers.Ask(new AutoJoinClan(clanName), static refused =>
        {
            if (refused.Result == AutoJoinClanResult.ClanChangedToAutoJoin)
                Prompts.Tell(Message.ResultChangeClanAutoJoin, LookAgain);
            else if (refused.Result == AutoJoinClanResult.ClanMemberIsFull)
                Prompts.Tell(Message.ResultClanMemberFull, LookAgain);
            else
                Prompts.TellRefusal("[ClanControl] AutoJoinAsync() response : ", refused, LookAgain);
        });
        if (answer is null)
            return;

        // Here the player is a member at once, so the user data is replaced before the completion
        // closes any windows.
        SetMembership(answer.JoinedClanData, answer.MyClanMemberInfo);
        completion();
    }

    /// <summary>The clan is not what the list says: it may be gone, full, or closed to strangers by now.</summary>
    private static void LookAgain()
    {
        // The small window shows data from before the refusal and is closed. The list may not be
        // open, for instance when the clan was reached from the chat, hence the null check.
        ClanInformationMiniUI.Close();
        ClanListUI.Current?.Refresh();
    }

    /// <summary>The clan is there at once; the player meets it after the good news.</summary>
    /// <param name="refused">After the player has read why.</param>
    public static async void CreateClanAsync(string clanName, Action completion, Action? refused = null)
    {
        var answer = await Servers.Ask(new CreateClan(clanName, User.UserResourceData.Region), refusal =>
        {
            Log.Trace($"[ClanControl] CreateClanAsync() response : {refusal.Ok} reason : {refusal.FailReason}");
            Prompts.Tell(Message.CreateClanErrorUnusableName, refused);
        });
        // Covers both a refused request, where the answer is null, and an answer whose result
        // isn't Ok. In either case nothing is paid locally.
        if (answer is not { CreateClanResult: CreateClanResult.Ok })
            return;

        // The price is taken off the local balance right away, outside the callback, while the
        // membership and the redrawn main screen wait until the player has dealt with the message.
        User.UserResourceData.Cash -= Consts.ClanCreateGem;
        Prompts.Tell(Message.CreateClanSuccess, () =>
        {
            SetMembership(answer.CreatedClanData, answer.CreatedClanMemberInfo);
            MainControl.RefreshProperty();
            completion();
        });
    }

    // Leading one

    public static Task<LoadClanJoinsResponse?> LoadApplicantsAsync(string clanName) => Ask(new LoadClanJoins(clanName), "ApplicationInformationAsync");

    public static async void AcceptClanAsync(string nickname, Action completion)
    {
        if (await Ask(new AcceptClanJoin(nickname), "AcceptClanAsync") is null)
            return;

        // The completion goes first so that the answered applicant disappears without waiting for
        // another request. The reload then brings the new member into the open clan windows.
        completion();
        await UpdateOwnAsync();
    }

    public static async void DeclineClanAsync(string nickname, Action completion)
    {
        // No reload is needed after a success, because declining leaves the members as they were.
        if (await Ask(new DeclineClanJoin(nickname), "DeclineClanAsync") is not null)
            completion();
    }

    public static async void LoadClanMemberInformationAsync(string nickname)
    {
        if (await Ask(new LoadClanMemberInfo(nickname), "LoadClanMemberInformationAsync") is { } answer)
            Open(ClanMemberDataUI).Setup(answer.ClanMemberUserData);
    }

    public static async void ChangeClanClassAsync(string nickname, ClanClass grade, Action completion)
    {
        // Local data isn't touched here; showing the new grade is up to the completion.
        if (await Ask(new ChangeClanClass(nickname, grade), "ChangeClanClassAsync") is not null)
            completion();
    }

    /// <summary>The leader hands the clan over.</summary>
    public static async void ChangeClanMasterAsync(string nickname, Action completion)
    {
        if (await Ask(new ChangeClanMaster(nickname), "ChangeClanMasterAsync") is not null)
            completion();
    }

    public static async void ExileClanMemberAsync(string nickname, Action completion)
    {
        if (await Ask(new ExileClanMember(nickname), "ExileClanMemberAsync") is not null)
            completion();
    }

    public static async void ChangeClanSymbolAsync(int markIndex, Action completion)
    {
        if (User.ClanData is not { } clan || await Ask(new UpdateClanMarkIndex(clan.Name, markIndex), "ChangeClanSymbolAsync") is null)
            return;

        // Written after the servers have agreed, so a refusal leaves the old emblem in place. The
        // introduction and the admission setting below follow the same order.
        clan.MarkIndex = markIndex;
        completion();
    }

    public static async void UpdateClanIntroductionAsync(string introduction, Action completion)
    {
        if (User.ClanData is not { } clan || await Ask(new UpdateClanInformation(clan.Name, introduction), "UpdateClanIntroductionAsync") is null)
            return;

        clan.Introduction = introduction;
        completion();
    }

    public static async void ChangeAutoJoinStateAsync(bool isOpen, Action completion)
    {
        if (User.ClanData is not { } clan || await Ask(new UpdateClanAutoJoin(clan.Name, isOpen), "ChangeAutoJoinStateAsync") is null)
            return;

        clan.AutoJoin = isOpen;
        completion();
    }

    // Leaving it

    public static async void WithdrawClanAsync(Action completion)
    {
        if (await Ask(new WithdrawClan(), "WithdrawClanAsync") is not null)
            Leave(completion);
    }

    public static async void DeleteClanAsync(Action completion)
    {
        // Deleting names the clan, so without clan data no request goes out and the completion
        // doesn't run.
        if (User.ClanData is { } clan && await Ask(new DeleteClan(clan.Name), "DeleteClanAsync") is not null)
            Leave(completion);
    }

    private static void Leave(Action completion)
    {
        // Reuses the player's entry, or makes a blank one, so that SetMembership gets a member
        // even without a clan. The grade becomes Max, the same value that OwnClass returns when
        // there is no entry.
        var member = User.ClanMemberInfo ?? new ClanMemberInfo();
        member.ClanName = "";
        member.Class = ClanClass.Max;
        SetMembership(null, member);
        completion();
    }

    private static void SetMembership(ClanData? clan, ClanMemberInfo member)
    {
        // Both values are written before the calls below, so whatever these read from the user
        // data is already new. A null clan means that the player has none.
        User.ClanData = clan;
        User.ClanMemberInfo = member;
        ChatControl.ForgetClan();
        MainControl.RefreshUserInformation();
        MainControl.RefreshClan();
    }

    /// <summary>
    /// The operation name serves just the refusal text. On a refusal the result is null, which
    /// callers test before they go on.
    /// </summary>
    private static Task<TResponse?> Ask<TResponse>(ICommonRequest<TResponse> request, string operation) where TResponse : class, ICommonResponse =>
        Servers.Ask(request, refused =>
        {
            Prompts.TellRefusal($"[ClanControl] {operation}() response : ", refused);
            // Started without waiting, so the caller gets its null without a delay. For a player
            // without a clan the reload returns at once.
            _ = UpdateOwnAsync(); // somebody else was faster, or the player has another grade by now
        });
}
