using System.Numerics;
using MorvelUtils.Log;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;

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

    private readonly Picture finger = Pieces.Icon("finger", 88);

    public ZandorArenaFigerPoint() => IgnoresPointer = true;

    /// <summary>
    /// Where the finger's tip goes, in the order of <see cref="PointIndicationStaticTransform"/>. A test compares the places
    /// with the buttons that they mean.
    /// </summary>
    public static Vector2[] Positions { get; } =
    [
        new(640, 560), new(640, 590), new(168, 50), new(1120, 350), new(1120, 150), new(760, 420), new(1120, 250), new(760, 420),
        new(124, 364), new(480, 420), new(1072, 634), new(768, 560), new(1120, 450), new(620, 248), new(1180, 52), new(240, 420),
        new(420, 360), new(760, 630), new(1100, 640), new(1100, 80), new(56, 40), new(80, 470), new(640, 400), new(640, 480),
    ];

    protected override Node Build() => finger;

    public static ZandorArenaFigerPoint Instantiate() => (ZandorArenaFigerPoint)JinterUIManager.AddAbsoluteUI(PATH)!;

    public void Setup(Vector2 position) => Position = position;

    public void Setup(PointIndicationStaticTransform place)
    {
        if (Positions.Length != (int)PointIndicationStaticTransform.Max || place == PointIndicationStaticTransform.Max)
            Log.Error($"There is no place for the finger at {place}");
        else
            Setup(Positions[(int)place]);
    }

    protected override void OnEveryFrame()
    {
        // Taps towards its tip.
        var tap = (float)Math.Abs(Math.Sin(Game.Clocks.UnscaledTime * 4)) * 14;
        finger.Position = new Vector2(4 + tap, 4 + tap);
    }
}
