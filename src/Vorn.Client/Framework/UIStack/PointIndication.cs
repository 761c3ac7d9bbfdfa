using System.Numerics;
using MorvelUtils.Log;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;

namespace Vorn.Client.Framework;

public enum PointIndicationType { Dynamic, Static }

public enum PointIndicationDynamicType { None, DeckSettingReservedHero }

/// <summary>The places that the finger can point at.</summary>
public enum PointIndicationStaticTransform
{
    UserDataChangeNickname,
    MainCampaign,
    MainUserData,
    MainDeckSetting,
    MainArena,
    MainArenaQuickMatch,
    MainLabyrinth,
    MainLabyrinthQuickMatch,
    MainTournament,
    CharacterDetailSkinChange,
    CharacterDetailUpgrade,
    CharacterDetailUpgradePopupConfirm,
    MainClan,
    ClanMainClanList,
    StoryPost,
    StoryFirstStage,
    StorySecondStage,
    PostReceiveAll,
    ReadyStart,
    PostClose,
    CampaignClose,
    FirstDeckOwnHeroPosition,
    ReadyTutorialNextStep1,
    ReadyTutorialNextStep2,
    Max,
}

/// <summary>A finger that waits for the screen it belongs to.</summary>
/// <param name="UiName">The class name of the screen that must open next.</param>
public sealed record PointIndication(
    string UiName, PointIndicationType Type, PointIndicationDynamicType DynamicType, PointIndicationStaticTransform TransformEnum);

public static class PointIndicator
{
    /// <summary>The hero whose row the player opened last in the deck editor.</summary>
    public static int ReservedHeroId { get; set; }

    public static void Reset() => ReservedHeroId = 0;

    public static void SetReservedHeroId(int id) => ReservedHeroId = id;

    public static void ReserveStaticPointIndication(string targetUiName, PointIndicationStaticTransform transformEnum) =>
        JinterUIManager.ReservePointIndication(
            new PointIndication(targetUiName, PointIndicationType.Static, PointIndicationDynamicType.None, transformEnum));

    public static void ReserveDynamicPointIndication(string targetUiName, PointIndicationDynamicType dynamicType) =>
        JinterUIManager.ReservePointIndication(
            new PointIndication(targetUiName, PointIndicationType.Dynamic, dynamicType, PointIndicationStaticTransform.Max));
}

/// <summary>The finger. It never takes a click from what it points at.</summary>
[View("Prefabs/Tutorial/Point")]
public sealed class ZandorArenaFigerPoint : UIItem
{
    public const string PATH = "Prefabs/Tutorial/Point";

    /// <summary>Between two hero rows of the deck editor.</summary>
    public const int DeckUiItemOffset = 131;

    private readonly PointingHand finger = new();
    private UIItem? popup;

    public ZandorArenaFigerPoint() => IgnoresPointer = true;

    public override bool IsGuide => true;

    /// <summary>
    /// Where the finger's tip goes, in the order of <see cref="PointIndicationStaticTransform"/>: a place on the button at which
    /// the hand covers no name. A test compares them with the lobby.
    /// </summary>
    public static Vector2[] Positions { get; } =
    [
        new(352, 504), new(800, 546), new(200, 56), new(1160, 356), new(1160, 156), new(952, 504), new(1160, 256), new(952, 504),
        new(160, 372), new(872, 122), new(1180, 636), new(768, 560), new(1160, 456), new(690, 252), new(300, 672), new(474, 560),
        new(706, 492), new(1180, 648), new(1160, 584), new(64, 44), new(64, 44), new(80, 470), new(540, 540), new(960, 308),
    ];

    protected override Node Build() => finger;

    public static ZandorArenaFigerPoint Instantiate() => (ZandorArenaFigerPoint)JinterUIManager.AddAbsoluteUI(PATH)!;

    public void Setup(Vector2 position) => Position = position;

    /// <summary>What it points at is on this popup. Otherwise it is on the screen below all popups.</summary>
    public void StandOver(UIItem popup)
    {
        this.popup = popup;
        SetParent(JinterUIManager.PopupCanvas);
    }

    protected override void StateChangeHandler(State state)
    {
        base.StateChangeHandler(state);
        if (state == State.Add)
            popup = null;
    }

    public void Setup(PointIndicationStaticTransform place)
    {
        if (Positions.Length != (int)PointIndicationStaticTransform.Max || place == PointIndicationStaticTransform.Max)
            Log.Error($"There is no place for the finger at {place}");
        else
            Setup(Positions[(int)place]);
    }

    protected override void OnEveryFrame()
    {
        // What it points at can't be clicked while something else lies over it.
        Alpha = JinterUIManager.CurrentPopup == popup ? 1 : 0;

        // Taps towards its tip.
        var tap = (float)Math.Abs(Math.Sin(Game.Clocks.UnscaledTime * 4)) * 14;
        finger.PointAt(Position, 4 + tap);
    }
}
