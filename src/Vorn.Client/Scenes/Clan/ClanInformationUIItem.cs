/*
 * Shows one clan member as a row of level, name, class, points and dates, with a button for the
 * details. Build places the widgets on one ground picture, and Setup fills them from a
 * ClanMemberInfo and binds the button. For the player's own row, Setup takes level and trophy
 * points from UserInfo instead of the member record.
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

/// <summary>A member of the player's clan.</summary>
[View("Prefabs/Main/Clan/ClanInformationUIItem")]
public sealed class ClanInformationUIItem : View
{
    private readonly Picture ground = new Picture().Sized(824, 72);
    private readonly Label levelText = new Label(Texts.Outlined.Centred).At(14, 14, 44, 42);
    private readonly Label nicknameText = new Label(Texts.Value.Plain).At(68, 16, 130, 40);
    private readonly Label classText = new Label(Texts.Body).At(202, 16, 96, 40);
    private readonly Label pointText = new Label(Texts.Value.Right).At(300, 16, 66, 40);
    private readonly Label trophyPointText = new Label(Texts.Value.Right).At(378, 16, 84, 40);
    private readonly Label acceptDayText = new Label(Texts.Caption.Sized(20)).At(486, 16, 116, 40);
    private readonly Label lastLoginDayText = new Label(Texts.Caption.Sized(20)).At(608, 16, 104, 40);
    private readonly Button detailInformation = new Button(Looks.Blue with { Label = Texts.Button.Sized(20) }).At(716, 6, 96, 60).Named("Details");

    protected override Node Build()
    {
        ground.Add(
        [
            new Picture("ui", "level").At(14, 14, 44, 44), levelText, nicknameText, classText, pointText, trophyPointText, acceptDayText, lastLoginDayText, detailInformation,
        ]);
        return ground;
    }

    public void Setup(ClanMemberInfo member)
    {
        var user = UserInfo.Instance;
        // Members are told apart by nickname, so this comparison alone decides the background and
        // where level and trophy points come from.
        var isOwn = member.Nickname == user.LocalUserData.NickName;
        ground.Sprite = Pieces.Ui(isOwn ? "row-selected" : "row");
        // With user.Level at 12 and AccountLevel at 11, the own row shows 12, in step with the
        // player's local data.
        levelText.Text = (isOwn ? user.Level : member.AccountLevel).ToString();
        nicknameText.Text = member.Nickname;
        classText.Text = ClanControl.GetClass(member.Class);
        // Leaders and elders have a colour of their own; any other class, ordinary members
        // included, falls through to lilac.
        classText.Style = Texts.Body.Coloured(member.Class switch
        {
            ClanClass.Leader => Colours.Gold,
            ClanClass.Elder => new(0x7e, 0xea, 0xdb),
            _ => Colours.Lilac,
        });
        pointText.Text = MainControl.ParseProperty(member.ClanTotalPoint);
        trophyPointText.Text = MainControl.ParseProperty(isOwn ? user.UserResourceData.TrophyPoint : member.TrophyPoint);
        acceptDayText.Text = TimeControl.GetYMD(member.ClanChangedTime);
        lastLoginDayText.Text = TimeControl.GetLastDay(member.LatestLoginTime);
        detailInformation.Text = StringsHelper.GetMessage(Message.ClanInfoInfo);
        // The nickname is read from the record of this Setup call when the button is clicked, and
        // it is the key by which the details are loaded.
        On(detailInformation, SoundManager.WithClickLevel2(() => ClanControl.LoadClanMemberInformationAsync(member.Nickname)));
    }
}
