/*
 * Builds the result screen for the kind of battle named by BattleResultControl.UIType. Instantiate
 * creates the view, and Setup must follow: it empties the layout, adds the panels for that kind
 * and connects the close button. An arena battle gets two BattleResultTeam windows, split by
 * outcome; labyrinth and story get one window in the middle, and the clan dungeon puts a
 * ClanDungeonOutcome beside it. The players come from the static BattleAssetData, which therefore
 * has to be filled until Setup is done.
 */
using ClientDataContainer;
using MorvelUtils.Log;
using Vorn.Client.Framework;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using EventType = Vorn.Client.AppsFlyerManager.EventType;
using Type = Vorn.Client.BattleResultControl.Type;

namespace Vorn.Client;

/// <summary>Winners on the left, losers on the right. Who fought monsters sees only the own team, in the clan dungeon beside what the clan gets.</summary>
[View("Prefabs/Battle/Result/BattleResultSceneUI")]
public sealed class BattleResultSceneUI : UIItem
{
    private const float Left = 16;
    private const float Right = 648;

    /// <summary>
    /// Holds what Setup adds, so that it can be emptied without touching the scenery and the close
    /// button.
    /// </summary>
    private readonly Node layout = new Node().Stretched();
    private readonly Button close = new Button(Looks.Gold) { Icon = Pieces.Icon("check-mark", 56) }.At(520, 620, 240, 84).Named("Close");

    public BattleResultSceneUI() => FadesOut();

    protected override Node Build() => new Node { new Scenery("result"), new ColourBox(Colours.Night.WithAlpha(0x60)).Stretched(), layout, close }.Stretched();

    public static BattleResultSceneUI Instantiate()
    {
        return JinterUIManager.AddUI<BattleResultSceneUI>();
    }

    public void Setup()
    {
        foreach (var old in layout.Children.ToArray())
            old.Destroy();
        switch (BattleResultControl.UIType)
        {
            case Type.Arena:
                AppsFlyerManager.SendEvent(EventType.Arena_Result_Enter);
                Arena();
                QuestControl.QuestRefreshAsync(BattleResultControl.IsWin ? [PeriodicQuestType.DoArena, PeriodicQuestType.WinArena] : [PeriodicQuestType.DoArena]);
                break;
            case Type.Labyrinth:
                AppsFlyerManager.SendEvent(EventType.Labyrinth_Result_Enter);
                Etc();
                QuestControl.QuestRefreshAsync(PeriodicQuestType.DoLabyrinth);
                break;
            case Type.Story:
                AppsFlyerManager.SendEvent(EventType.Story_Result_Enter);
                Etc();
                break;
            case Type.ClanDungeon:
                ClanDungeon();
                break;
            default:
                // The layout stays empty here, but the close button is still connected below, so
                // the player can leave.
                Log.Trace("[BattleResultUI] Setup() BattleResultControl Type error");
                break;
        }

        On(close, OnClickClose);
    }

    /// <summary>
    /// Sorted anew at each use. Players of equal rank keep the order in which the dictionary yields
    /// them.
    /// </summary>
    private static IEnumerable<BattleAssetData> ByRank => BattleAssetData.ResultBattleDataDic.Values.OrderBy(static data => data.Rank);

    private void Arena()
    {
        // Read from the left: the first comparison tells whether the player is on the own side,
        // the second whether that side won. If a red player lost, someone blue gives false ==
        // false, which is true, and so counts as a winner.
        var won = ByRank.ToLookup(static data => data.IsRedTeam == BattleAssetData.IsRedPlayer == BattleResultControl.IsWin);
        // The blue look goes with winning here, whatever the real colour of the team.
        layout.Add(new BattleResultTeam(Left, won[true].Select(static data => (data, data.Rank)), isBlue: true, new Banner("ribbon-gold", "crown")));
        layout.Add(new BattleResultTeam(Right, won[false].Select(static data => (data, data.Rank)), isBlue: false, new Banner("ribbon-rose", "skull")));
    }

    /// <summary>
    /// MakeOwnTeam numbers the players after filtering, so allies ranked 2, 5 and 6 appear as 1, 2
    /// and 3.
    /// </summary>
    private void Etc() => layout.Add(MakeOwnTeam((Game.SurfaceWidth - BattleResultTeam.FullWidth) / 2));

    private void ClanDungeon()
    {
        layout.Add(MakeOwnTeam(Left));
        layout.Add(new ClanDungeonOutcome(Right, BattleResultControl.GetClanDungeonResult()));
    }

    /// <summary>Monsters have no rank, so the players are counted anew.</summary>
    private static BattleResultTeam MakeOwnTeam(float x) =>
        new(x, ByRank.Where(static data => data is { IsAlly: true, IsNpc: false }).Select(static (data, index) => (data, index + 1)), isBlue: true);

    protected override void OnClickClose()
    {
        SoundManager.PlayClickLevel1();
        JinterSceneManager.LoadSceneAsync(BattleResultControl.UIType == Type.Story ? SceneType.StoryScene : SceneType.MainScene);
    }

    public override void DisposeUI() => ClearListeners();

    /// <summary>Says without words who has won.</summary>
    private sealed class Banner : Node
    {
        public Banner(string ribbon, string sign)
        {
            // Centred at x 200, and raised so that 62 of its 84 units stand above the window's top
            // edge.
            this.At((BattleResultTeam.FullWidth - 216) / 2, -62, 216, 84);
            Add([new Picture(Pieces.Ui(ribbon)).Stretched(), Pieces.Icon(sign, 64).At(76, 2)]);
        }
    }
}
