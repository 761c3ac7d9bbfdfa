/*
 * Opens the profile screens and keeps a holder for each, through which other code reaches the one
 * on display. Open shows the profile; the battle list is fetched first and gets a screen only if
 * there is something to list.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.UI;

namespace Vorn.Client;

/// <summary>Who the player is: the profile, the battles of the last days, the name.</summary>
public static class UserDataControl
{
    public static OpenScreen<UserDataUI> UserDataUI { get; } = new();

    public static OpenScreen<UserBattleDataUI> UserBattleDataUI { get; } = new();

    public static OpenScreen<ChangeNicknameUI> ChangeNicknameUI { get; } = new();

    public static void Open()
    {
        UserDataUI.Current = JinterUIManager.AddAbsoluteUI<UserDataUI>();
        UserDataUI.Current!.Setup();
    }

    /// <summary>
    /// Without an answer it ends here, and an empty list gives a prompt in place of an empty
    /// screen.
    /// </summary>
    public static async void RecentRecordAsync()
    {
        if (await Servers.Ask(new LoadRecentRecords(), "[UserDataControl] RecentRecordAsync() request : ") is not { } answer)
            return;

        if (answer.BattleModels.Count == 0)
        {
            Prompts.Tell(StringsHelper.Message.NoRecentRecords);
            return;
        }

        UserBattleDataUI.Current = JinterUIManager.AddAbsoluteUI<UserBattleDataUI>();
        UserBattleDataUI.Current!.Setup(answer.BattleModels);
    }
}
