using ClientDataContainer;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Engine.Pictures;
using Vorn.Engine.Widgets;
using ItemType = Protocol.GameWebAndClient.SystemEnums.ItemType;

namespace Vorn.Client;

/// <summary>The player's mailbox. The servers keep it, and hand out what is in a mail.</summary>
public static class MailControl
{
    private static DateTimeOffset listed;

    public static OpenScreen<MailUI> MailUI { get; } = new();

    public static void Reset() => listed = default;

    /// <param name="completion">Only when the list has come.</param>
    public static async void RefreshDataAsync(Action? completion = null)
    {
        var asked = TimeControl.Clock.GetUtcNow();
        if (await Servers.Ask(new PostList(), "[MailControl] RefreshDataAsync() request : ") is not { } answer)
            return;

        Take(answer, asked);
        completion?.Invoke();
    }

    /// <summary>For the badges of the lobby: nobody waits for them, so no click is lost meanwhile.</summary>
    public static async void RefreshInBackground()
    {
        var asked = TimeControl.Clock.GetUtcNow();
        if (await Servers.AskQuietly(new PostList()) is { } answer)
            Take(answer, asked);
    }

    private static void Take(PostListResponse answer, DateTimeOffset asked)
    {
        listed = asked;
        SetMails(answer.PostDatas);
    }

    /// <summary>What the list tells of a mail counts from the moment at which it was asked for.</summary>
    public static int GetLeftSeconds(PostData mail) => Math.Max(0, mail.LeftTime - (int)(TimeControl.Clock.GetUtcNow() - listed).TotalSeconds);

    /// <summary>Nobody gets what is in them any more.</summary>
    public static void ForgetExpired()
    {
        if (UserInfo.Instance.UserPostData.FindAll(static mail => GetLeftSeconds(mail) == 0) is { Count: > 0 } expired)
            Forget(expired.ConvertAll(static mail => mail.Id));
    }

    public static void Open() => RefreshDataAsync(static () =>
    {
        MailUI.Close();
        MailUI.Current = JinterUIManager.AddAbsoluteUI<MailUI>();
        MailUI.Current!.Setup();
    });

    public static async void AcceptAsync(PostData mail)
    {
        Log.Trace($"[MailControl] AcceptAsync() PostID : {mail.Id}");
        var answer = await Servers.Ask(new ReceivePost(mail.Id), refused =>
        {
            Prompts.TellRefusal("[MailControl] AcceptAsync() request : ", refused);
            if (refused.FailReasonCode != ReceivePostFailReason.Success)
                Forget([mail.Id]); // taken in another window, or too old
        });
        if (answer is null)
            return;

        var (currency, amount) = answer.PostType switch
        {
            ItemType.Gold => ("Gold", answer.Rewards.Gold),
            ItemType.Cash => ("Cash", answer.Rewards.Cash),
            ItemType.CardOfPve => ("PveCards", answer.Rewards.CardOfPve),
            _ => ("", 0),
        };
        if (currency.Length > 0)
            Log.Trace($"[MailControl] AcceptAsync() Increase {currency} : {amount}");
        Forget([mail.Id]);
        RewardControl.Receive(answer.Rewards);
        RewardControl.Reveal(answer.Rewards, BoxOf(mail));
    }

    /// <summary>Also those that the screen has no room for.</summary>
    public static async void AcceptAllAsync()
    {
        JinterUIManager.RemoveCurrentFingerPoint();
        List<long> ids = [.. UserInfo.Instance.UserPostData.Select(static mail => mail.Id)];
        if (await Servers.Ask(new ReceivePosts(ids), "[MailControl] AcceptAsync() request : ") is not { } answer)
            return;

        Forget(ids);
        var all = new Rewards();
        answer.Rewards.ForEach(all.Add);
        RewardControl.Receive(all);
        RewardControl.Reveal(all);
    }

    /// <summary>The name of the chest in the mail. Null when there is none that the game knows.</summary>
    public static string? BoxOf(PostData mail) =>
        mail.ItemType == ItemType.Box && TemplateContainer<BoxesTemplate>.Find((int)mail.ObjectId) is var box && !box.IsInvalid()
            ? box.StringId
            : null;

    /// <summary>Of a kind of goods, when nothing more is known of them.</summary>
    public static Sprite? GetIcon(ItemType type) => AtlasControl.GetCommonIcon(type switch
    {
        ItemType.Gold => AtlasControl.ACQUIRE_ICON_GOLD,
        ItemType.Cash => AtlasControl.ACQUIRE_ICON_GEM,
        ItemType.CardOfPve => "LabyrinthCards",
        ItemType.CharacterExp or ItemType.CharacterExpOfTier or ItemType.FirstHeroExp => AtlasControl.ACQUIRE_ICON_PIECE,
        ItemType.CharacterSkin or ItemType.FirstHeroSkin => "SkinCoupon",
        ItemType.CharacterSkill or ItemType.CharacterSkillSpecific => AtlasControl.ACQUIRE_ICON_SKILL,
        ItemType.ClanPoint => "ClanPoint",
        ItemType.Box => "ChestWood",
        _ => "",
    });

    /// <summary>What is in all mails, those included that the screen has no room for.</summary>
    public static void SetupReceipt(ScrollList<ReceiptPopupItem> contents) =>
        contents.Fill(UserInfo.Instance.UserPostData, static (row, mail) => row.Setup(mail.ItemType, mail.Amount));

    /// <summary>The servers have them no longer either, so there is no need to ask for a new list.</summary>
    private static void Forget(List<long> ids) => SetMails(UserInfo.Instance.UserPostData.FindAll(mail => !ids.Contains(mail.Id)));

    private static void SetMails(List<PostData> mails)
    {
        UserInfo.Instance.UserPostData = mails;
        MailUI.Current?.Refresh();
        MainControl.RefreshNotices();
    }
}
