/*
 * Lists recent battles, one row each, in the order Setup receives them. UserDataControl opens it
 * only with a list that has entries; the rows do the drawing.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>The battles of the last days, the newest first.</summary>
[View("Prefabs/Main/User/UserBattleDataUI")]
public sealed class UserBattleDataUI : UIItem
{
    private readonly MenuFrame frame = new();
    private readonly ScrollList<UserBattleDataUIItem> contentsTrans = Pieces.List<UserBattleDataUIItem>(48, 128, 1184, 544);

    public UserBattleDataUI() => FadesOut();

    protected override Node Build() => new Node { frame, Pieces.Window(16, 96, 1248, 608), Pieces.Well(36, 116, 1208, 568), contentsTrans }.Stretched();

    public void Setup(List<(BattleModel Battle, bool Win, DateTime PlayedAt)> battles)
    {
        frame.Title = StringsHelper.GetMessage(StringsHelper.Message.UserDataRecentRecord);
        // Brings the list back to its start, so that a repeated Setup does not open halfway down.
        contentsTrans.Offset = 0;
        // Only the battle and its result reach the row; the time of play is not shown. Nothing is
        // sorted here, so the caller's order is what the player sees.
        contentsTrans.Fill(battles, static (row, record) => row.Setup(record.Battle, record.Win));
        On(frame.Back, OnClickClose);
    }
}
