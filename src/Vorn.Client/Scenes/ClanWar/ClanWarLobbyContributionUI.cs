/*
 * Lists the members of the player's clan with their level, points and heroes, in a window over the
 * war lobby. WarLobbyControl.OpenContributions opens it and calls Setup with the members sorted by
 * points; nothing here sorts, so the rows stand in the order of that list. Setup fills the scroll
 * list, which passes each member on to the Setup of a row.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>What each member of the player's clan has done for the war.</summary>
[View("Prefabs/Main/Clan/ClanWar/ClanWarContributionUI")]
public sealed class ClanWarLobbyContributionUI : WarWindow
{
    /// <summary>
    /// As wide as a row, which leaves the same margin on both sides of the window: 24 + 832 + 24 =
    /// 880.
    /// </summary>
    private readonly ScrollList<ClanWarLobbyContributionDeckItem> contents =
        new ScrollList<ClanWarLobbyContributionDeckItem> { Gap = 6, FadesInto = Colours.LightRow }.At(24, 52, 832, 516);

    public ClanWarLobbyContributionUI() : base(880, 592) => Sheet.Add(contents);

    /// <param name="members">The best first.</param>
    public void Setup(List<ClanWarUserData> members)
    {
        SetTitle(StringsHelper.GetMessage(Message.ClanWarClanContribution));
        // Back to the top, where the best stand, wherever the list was scrolled to.
        contents.Offset = 0;
        contents.Fill(members, static (row, member) => row.Setup(member));
    }

    private sealed class ClanWarLobbyContributionDeckItem : View
    {
        private readonly Picture ground = new Picture().Stretched();
        private readonly Label nickname = new Label(Texts.Ink.Plain.Sized(22)).At(24, 14, 220, 36);
        private readonly Label level = new Label(Texts.InkHint).At(24, 46, 120, 28);
        private readonly Label contributionPoint = new Label(Texts.Ink.Sized(22).Right).At(292, 24, 84, 42);
        private readonly ClanWarLobbyUIItem heroes = new ClanWarLobbyUIItem(70, 54, isOnPaper: true).At(404, 8);

        protected override Node Build() => new Node
        {
            ground, nickname, level, Pieces.Icon("clan-point", 40).At(252, 25), contributionPoint, heroes,
        }.Sized(832, 92);

        public void Setup(ClanWarUserData member)
        {
            // The player's own row is told from the others by the nickname alone.
            ground.Sprite = Pieces.Ui(member.Nickname == OneRoundBattleManager.Nickname ? "row-light-own" : "row-light");
            nickname.Text = member.Nickname;
            level.Text = $"LV.{member.AccountLevel}";
            contributionPoint.Text = MainControl.ParseProperty(member.Point);
            heroes.SetDeck(member.AccountLevel, member.Deck);
        }
    }
}
