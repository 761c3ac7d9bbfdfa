/*
 * Shows the player's portrait, name, level, clan and experience on one badge that is a button as a
 * whole. Setup fills it and connects the click, which opens the user data. Refresh reads
 * everything anew from UserInfo and works out level and experience from the player's heroes
 * through AccountLevelHelper, so nothing is kept here between calls but what the widgets show.
 */
using ClientDataContainer;
using MorvelUtils.Log;
using Vorn.Client.Network.Player;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>Who the player is. The whole badge opens the profile.</summary>
public sealed class UserInformationUI : View
{
    private readonly Button userInformationUI = new Button(new ButtonLook("ui", "panel-strip", "panel-strip", "panel-strip", Texts.Body)).At(0, 2, 304, 70);
    private readonly Picture portrait = new Picture().At(8, 6, 60, 60);
    private readonly Label name = new Label(Texts.Outlined.Plain).At(84, 4, 146, 26);
    private readonly Label level = new Label(Texts.Caption.Right.Coloured(Colours.Gold)).At(210, 4, 80, 26);
    private readonly Label clanName = new Label(Texts.Caption.Plain).At(84, 26, 206, 24);
    private readonly ProgressBar experienceBar = Pieces.Bar("experience", 82, 50, 110, 17);
    private readonly Label experience = new Label(Texts.Caption.Right.Coloured(Colours.Cream)).At(190, 46, 100, 24);

    public UserInformationUI() => BuildOnce();

    /// <summary>
    /// The portrait stands between two frame pictures of the same size and place, so its position
    /// in this list matters.
    /// </summary>
    protected override Node Build() => new Node
    {
        userInformationUI, new Picture("ui", "Frame_Base_Item_003").At(0, -2, 76, 76), portrait, new Picture("ui", "Frame_Item_003s").At(0, -2, 76, 76),
        name, level, clanName, experienceBar, experience,
    }.Sized(304, 72);

    public void Setup()
    {
        Refresh();
        On(userInformationUI, OnClickUserInformation);
    }

    /// <summary>After every change of the player's heroes, clan or name.</summary>
    public void Refresh()
    {
        Steps.Trace(this, nameof(Refresh));
        var user = UserInfo.Instance;
        SetPortrait(user);
        clanName.Text = user.ClanData?.Name ?? "";
        name.Text = user.LocalUserData.NickName;
        var (total, threshold, accountLevel) = AccountLevelHelper.Instance.GetExpsAndAccountLevel(user.CharacterUpgradedDatas);
        level.Text = $"LV. {accountLevel}";
        experience.Text = $"{MainControl.ParseProperty(total)} / {MainControl.ParseProperty(threshold)}";
        experienceBar.Value = MainControl.ParseGraphAmount(total, threshold);
        // Bar and text share one line, so the bar gives way to longer text. The text ends at 290
        // and the bar starts at 82: text 90 wide starts at 200, the bar gets 194 - 90 = 104 and
        // ends at 186, always 14 before it. The text must be set before it is measured.
        experienceBar.Size = new(194 - experience.TextSize.Width, 17);
    }

    /// <summary>The face of the hero in the first place of the deck.</summary>
    private void SetPortrait(UserInfo user)
    {
        // An empty deck gives -1. If no hero of the player has the id, the portrait stays as it
        // was.
        var leader = user.Deck.FirstOrDefault(-1);
        if (!user.CharacterUpgradedDatas.Exists(hero => hero.TemplateId == leader))
            return;

        var template = TemplateContainer<CharactersTemplate>.Find(leader);
        if (template.IsInvalid())
            Log.Warn($"[UserInformationUI] SetPortrait() character id : {leader}");
        else
            portrait.Sprite = AtlasControl.GetCharacterFacePortrait(template, user.GetCharacterEquipSkinId(leader));
    }

    public void OnClickUserInformation()
    {
        SoundManager.PlayClickLevel2();
        UserDataControl.Open();
    }
}
