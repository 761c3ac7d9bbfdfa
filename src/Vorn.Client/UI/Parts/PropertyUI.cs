/*
 * Shows the player's trophies, clan points, gold and cash in a row, with a click action on each.
 * The constructor stores which amounts have a place and then builds the row. Setup fills in the
 * numbers and connects the clicks, and Refresh can be called again after a change to run each
 * number to the value now in UserInfo. The handlers play a sound and then open a shop, the
 * trophies or the clan, and change no amounts themselves.
 */
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using EventType = Vorn.Client.AppsFlyerManager.EventType;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>What the player owns, at the upper edge of many screens. Each amount is a short way to more of it.</summary>
public sealed class PropertyUI : View
{
    private readonly Amount trophy = new("trophy", hasMore: false);
    private readonly Amount clanPoint = new("clan-point", hasMore: false);
    private readonly Amount gold = new("coin", hasMore: true);
    private readonly Amount cash = new("gem", hasMore: true);
    private readonly bool hasClanPoint;

    /// <param name="hasClanPoint">The story has no room for them.</param>
    /// <param name="hasTrophy">Where heroes grow, only what they cost counts.</param>
    public PropertyUI(bool hasClanPoint = true, bool hasTrophy = true)
    {
        this.hasClanPoint = hasClanPoint;
        trophy.Active = hasTrophy;
        // Build reads hasClanPoint, so the field has to be set before this call.
        BuildOnce();
    }

    private static UserInfo User => UserInfo.Instance;

    protected override Node Build()
    {
        clanPoint.Active = hasClanPoint;
        // Without clan points the trophies move right to close the gap: 136 + 124 ends at 260,
        // just where the clan points would end (144 + 116), 20 before the gold.
        return new Node
        {
            trophy.At(hasClanPoint ? 0 : 136, 4, 124, 48), clanPoint.At(144, 4, 116, 48), gold.At(280, 4, 180, 48), cash.At(480, 4, 176, 48),
        }.Sized(656, 56);
    }

    public void Setup()
    {
        Refresh();
        On(gold, OnClickAddGold);
        On(cash, OnClickAddCash);
        On(clanPoint, OnClickClanPoint);
        On(trophy, OnClickRewardTrophy);
    }

    public void Refresh()
    {
        Steps.Trace(this, nameof(Refresh));
        gold.Value.RunTo(User.UserResourceData.Gold);
        cash.Value.RunTo(User.UserResourceData.Cash);
        // ClanMemberInfo may be null, and the number then runs to 0.
        clanPoint.Value.RunTo(User.ClanMemberInfo?.ClanPoint ?? 0);
        trophy.Value.RunTo(User.UserResourceData.TrophyPoint);
    }

    public void OnClickAddGold() => OpenShop(EventType.Main_Shop_GoldShortCut, ShopPage.Gold);

    public void OnClickAddCash() => OpenShop(EventType.Main_Shop_JewelShortCut, ShopPage.Cash);

    private static void OpenShop(EventType progress, ShopPage page)
    {
        SoundManager.PlayClickLevel1();
        AppsFlyerManager.SendEvent(progress);
        ShopControl.Open(page);
    }

    public void OnClickClanPoint()
    {
        SoundManager.PlayClickLevel1();
        // Clan data leads straight to the clan shop. Without it the lobby shows its clan side, but
        // only while the lobby is there and no screen covers it; otherwise a message is all that
        // happens.
        if (User.ClanData is not null)
            ClanShopControl.Open();
        else if (MainControl.MainScene?.MainSceneUI.Current is { } lobby && !JinterUIManager.IsScreenCovered)
            lobby.SetClan();
        else
            Prompts.Tell(Message.CannotEnterClanShop);
    }

    public void OnClickRewardTrophy()
    {
        SoundManager.PlayClickLevel1();
        TrophyControl.Open();
    }

    /// <summary>The plus belongs to the whole: anywhere on it is a click.</summary>
    private sealed class Amount : Button
    {
        private static readonly ButtonLook Look = new("ui", "pill", "pill", "pill", Texts.Body, 0, 2);

        public Amount(string icon, bool hasMore) : base(Look)
        {
            Add(Pieces.Icon(icon, 52).At(-6, -2));
            // The number keeps clear of the plus, which takes up the last 46 units on the right;
            // 54 leaves a gap of 8. Without a plus, 16 is enough.
            Value = new NumberLabel(Texts.Body.Right).Stretched(48, 0, hasMore ? 54 : 16, 2);
            Add(Value);
            if (!hasMore)
                return;

            var more = new Picture("ui", "button-round-green") { AnchorMin = new(1, 0), AnchorMax = new(1, 0) }.At(-46, 2, 44, 44);
            more.Add(new Picture("ui", "icon-plus").At(11, 8, 22, 22));
            Add(more);
        }

        public NumberLabel Value { get; }
    }
}
