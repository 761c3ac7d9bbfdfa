using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>A clan's or a player's place in the clan dungeon.</summary>
[View("Prefabs/Main/Rank/RankClanDungeonClanUIItem")]
public sealed class RankClanDungeonUIItem : View
{
    private readonly Picture ground = new Picture().Sized(576, 72);
    private readonly Picture rankIcon = new Picture().At(10, 5, 62, 62);
    private readonly Label rank = new Label(Texts.Outlined.Centred.Sized(24));
    private readonly Picture bigSymbol = new Picture().At(118, 9, 52, 52);
    private readonly Label title = new Label(Texts.Value.Plain);
    private readonly Picture smallSymbol = new Picture().At(128, 40, 24, 24);
    private readonly Label subTitle = new Label(Texts.Caption.Plain);
    private readonly Label floor = new Label(Texts.Caption.Right).At(400, 6, 160, 28);
    private readonly Label score = new Label(Texts.Value.Right.Sized(24)).At(400, 16, 160, 40);
    private readonly Label notice = new Label(Texts.Value.Centred.Coloured(Colours.Lilac)).Stretched(12, 0, 12, 4);
    private readonly Node record = new Node().Stretched();

    protected override Node Build()
    {
        record.Add([rankIcon, rank, bigSymbol, title, smallSymbol, subTitle, floor, score]);
        ground.Add([record, notice]);
        return ground;
    }

    public void Setup(ClanDungeonClanRecord clan)
    {
        Show(clan.Rank, clan.Point, clan.ClanName == UserInfo.Instance.ClanData?.Name);
        bigSymbol.Sprite = ClanControl.GetSymbol(clan.ClanMarkIndex);
        smallSymbol.Sprite = null;
        title.Text = clan.ClanName;
        title.At(184, 6, 216, 34);
        subTitle.Text = clan.ClanMaster;
        subTitle.At(184, 38, 216, 28);
        floor.Text = "";
        score.Y = 16;
    }

    public void Setup(ClanDungeonUserRecord player)
    {
        Show(player.Rank, player.Point, player.Nickname == UserInfo.Instance.LocalUserData.NickName);
        bigSymbol.Sprite = null;
        smallSymbol.Sprite = player.ClanName.Length > 0 ? ClanControl.GetSymbol(player.ClanMarkIndex) : null;
        title.Text = player.Nickname;
        title.At(128, 6, 272, 34);
        subTitle.Text = player.ClanName;
        subTitle.At(158, 38, 242, 28);
        var stage = TemplateContainer<ClanDungeonStageTemplate>.Find(player.TemplateId);
        floor.Text = stage.IsInvalid() ? "" : StringsHelper.GetMessage(Message.BattleResultClanDungeonFloor, stage.Name);
        score.Y = 30;
    }

    /// <summary>Below the lists, while there is no place to show.</summary>
    /// <param name="isKnown">There is none yet. Otherwise nobody has said so far.</param>
    public void SetNone(bool isKnown)
    {
        record.Active = false;
        ground.Sprite = Pieces.Ui("panel-inner");
        notice.Text = isKnown ? StringsHelper.GetMessage(Message.ClanDungeonNoRankRecord) : "";
    }

    private void Show(int place, int points, bool isOwn)
    {
        record.Active = true;
        notice.Text = "";
        ground.Sprite = Pieces.Ui(isOwn ? "row-selected" : "row");
        var hasMedal = place is >= 1 and <= 3;
        rankIcon.Sprite = hasMedal ? AtlasControl.GetCommonIcon(AtlasControl.RANK_ICON + place) : null;
        rank.Text = place > 0 ? place.ToString() : StringsHelper.GetMessage(Message.RankOut);
        rank.At(hasMedal ? 70 : 10, 16, hasMedal ? 46 : 104, 40);
        score.Text = MainControl.ParseProperty(points);
    }
}
