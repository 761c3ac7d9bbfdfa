/*
 * Popup that moves the player to another server region. The constructor makes the rows, which
 * depend on the build; Setup names them, ticks the player's region and binds the clicks. A new
 * choice goes to SetupControl.ChangeServerRegion, which tells the server and logs in again.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>The regions with servers of their own. Friends have to be in the same one. The servers of this computer stand alone.</summary>
[View("Prefabs/Main/Set/SelectServerUI")]
public sealed class SelectServerUI : UIItem
{
    private readonly ToggleGroup group = new();
    private readonly List<(Regions Region, Message Name, ChoiceRow Row)> rows;
    private readonly ChoicePopup popup;

    public SelectServerUI()
    {
        FadesOut(0.12f);
        // A local build gets a single row, which carries Korea as its region but is named after
        // this computer; other builds offer four regions.
        rows = InitScene.Build == Constants.Build.Local ? [(Regions.Korea, Message.RegionThisComputer, Row(0xff2f7fe0))] :
        [
            (Regions.Korea, Message.RegionKorea, Row(0xff2f7fe0)), (Regions.Asia, Message.RegionAsia, Row(0xff35a04a)),
            (Regions.Usa, Message.RegionUsa, Row(0xffd42f5f)), (Regions.Europe, Message.RegionEurope, Row(0xff7d45d6)),
        ];
        popup = new ChoicePopup(rows.ConvertAll(static choice => choice.Row));
    }

    /// <summary>The player's own, as the last login told it.</summary>
    private static Regions Current => UserInfo.Instance.UserResourceData.Region;

    private ChoiceRow Row(uint colour) => new ChoiceRow(group, new(colour)).With(Pieces.Icon("server", 38).At(355, 13));

    protected override Node Build() => new Node { Pieces.Cover(), popup }.Stretched();

    public void Setup()
    {
        popup.Title = StringsHelper.GetMessage(Message.ChangeServer);
        foreach (var (region, name, row) in rows)
        {
            row.Text = StringsHelper.GetMessage(name);
            // A lone row is ticked whatever the account says: its region is Korea, while the login
            // may have named Asia.
            row.SetSilently(region == Current || rows.Count == 1);
        }

        // A second pass, so that the ticks are all in place before any handler is attached.
        foreach (var (region, _, row) in rows)
            On(row, isOn => OnClick(region, isOn));
        On(popup.Close, OnClickClose);
    }

    private static void OnClick(Regions region, bool isOn)
    {
        SoundManager.PlayClickLevel2();
        // Current is read at the click and not kept from Setup, so a region changed meanwhile is
        // compared correctly.
        if (isOn && region != Current)
            SetupControl.ChangeServerRegion(region);
    }
}
