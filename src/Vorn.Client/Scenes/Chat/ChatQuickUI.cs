/*
 * Lets the player advertise the clan from a small menu with one button. Setup binds the button and
 * takes the callback that closes the menu; Refresh decides from the current talk and the clan rank
 * whether the button is enabled. A click closes the menu first and then sends the promotion to the
 * whisper partner or to everybody, depending on ChatControl.CurrentState at that moment.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>What can be said with one click: that the clan looks for members.</summary>
public sealed class ChatQuickUI : View
{
    private readonly Button clanMemberRecruitment = new Button(Looks.Blue) { Icon = Pieces.Icon("notice", 34) }.At(16, 12, 272, 66).Named("Recruit");

    public ChatQuickUI()
    {
        BuildOnce();
        Active = false;
    }

    protected override Node Build() => new Node
    {
        new Picture(Pieces.Ui("panel-tooltip")) { BlocksPointer = true }.Stretched(), clanMemberRecruitment,
    }.Sized(304, 92);

    public void Setup(Action close)
    {
        clanMemberRecruitment.Text = StringsHelper.GetMessage(Message.ChatQuickClanMemberRecruitment);
        On(clanMemberRecruitment, () =>
        {
            // Refresh may have disabled the button, so the handler checks for itself and leaves
            // the menu open.
            if (!clanMemberRecruitment.Enabled)
                return;

            SoundManager.PlayClickLevel2();
            close();
            OnClickClanMemberRecruitment();
        });
    }

    /// <summary>Only those who may take somebody in can look for them; the clan itself needs no telling.</summary>
    public void Refresh() => clanMemberRecruitment.Enabled = ChatControl.CurrentState != ChatControl.State.Clan
        && UserInfo.Instance is { ClanData: not null, ClanMemberInfo.Class: ClanClass.Leader or ClanClass.Elder };

    private static async void OnClickClanMemberRecruitment()
    {
        // The clan can be gone since the last Refresh, and its name is the content that gets sent.
        if (UserInfo.Instance.ClanData is not { } clan || ChatControl.HasToWait(ChatType.ClanPromotion))
            return;

        // The order of the cases matters: a running subscription is tested before the daily limit,
        // so it starts a wait and leaves the count alone. In the talk of the clan, nothing is
        // sent.
        switch (ChatControl.CurrentState)
        {
            case ChatControl.State.Whisper:
                if (await ChatControl.PrivateChatAsync(ChatType.ClanPromotion, clan.Name))
                    ChatControl.StartWait(ChatType.ClanPromotion);
                break;
            case ChatControl.State.All when TimeControl.RemainTimeMonthSubscription > 0:
                if (await ChatControl.GlobalChatAsync(ChatType.ClanPromotion, clan.Name))
                    ChatControl.StartWait(ChatType.ClanPromotion);
                break;
            case ChatControl.State.All when ChatControl.ClanPromoteCount >= Consts.DailyMaxClanPromoteCount:
                Prompts.Tell(StringsHelper.GetMessage(Message.ChatQuickShareClanMemberRecruitment, Consts.DailyMaxClanPromoteCount));
                break;
            case ChatControl.State.All:
                // Only a promotion that was sent uses up the day's allowance. With one left, the
                // count reaches DailyMaxClanPromoteCount here and the next click gets the prompt
                // instead.
                if (await ChatControl.GlobalChatAsync(ChatType.ClanPromotion, clan.Name))
                    ChatControl.SetUsedCount(ChatType.ClanPromotion, ChatControl.ClanPromoteCount + 1);
                break;
        }
    }
}
