/*
 * Shows up to three of the round's other battles, one row each. Build makes the rows hidden, and
 * OnInitialized remembers the player, fills in the leaders and reveals a row for each status
 * found. OnEveryFrame then has UpdateStatus read the statuses anew every half second for the bars
 * and the results, while the leaders stay as first set.
 */
using Vorn.Client.Framework;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>How teammates fare in the other battles of the round.</summary>
public sealed class PopupBattleStatusShare : PopupBase
{
    private const int TitleText = 10083;
    private const int MostBattles = 3;
    private const double RefreshSeconds = 0.5;

    private readonly Button closeButton = new Button(Looks.Close).Named("close");
    private readonly BattleShareCharacterInformation[] characterInfos = new BattleShareCharacterInformation[MostBattles];
    private UnitData? playerUnitData;
    private bool isRedTeam;
    private double previousTime = double.MinValue;

    private static BattleManager Session => BattleManager.Instance;

    protected override Node Build()
    {
        this.At(184, 112, 912, 484);
        On(closeButton, SoundManager.WithClickLevel2(() => UIManager.ClosePopup(this)));
        var content = new Node
        {
            Pieces.Popup(0, 0, 912, 484), new Ribbon(456, -38) { Title = { Text = StringsHelper.GetMessage(TitleText) } }, closeButton.At(868, -24),
        }.Stretched();
        // The rows must exist before OnInitialized, which writes to them by index. They are 136
        // apart and 128 high, which leaves a gap of 8.
        for (var i = 0; i < MostBattles; i++)
            content.Add(characterInfos[i] = new BattleShareCharacterInformation().At(24, 44 + i * 136).Hidden());
        return content;
    }

    public void OnInitialized(UnitData playerUnitData)
    {
        this.playerUnitData = playerUnitData;
        if (Session.Battle is null)
            return;

        // Without a GameManager the comparison with true fails, and the player counts as not red.
        isRedTeam = Session.GameManager?.IsRedTeamPlayer(playerUnitData.Unit.Nickname) == true;
        // The position in the list is the number of the row, and Take keeps it within the array.
        foreach (var (index, status) in playerUnitData.GetOtherBattleStatus().Statuses.Take(MostBattles).Index())
        {
            characterInfos[index].SetUnitData(status.AllyPartyStatusData?.PartyLeader, status.EnemyPartyStatusData?.PartyLeader);
            characterInfos[index].Active = true;
        }
    }

    protected override void OnEveryFrame()
    {
        if (Game.Clocks.UnscaledTime - previousTime >= RefreshSeconds)
            UpdateStatus();
    }

    private void UpdateStatus()
    {
        // Set before the early return, so that without a battle the next try also waits half a
        // second.
        previousTime = Game.Clocks.UnscaledTime;
        if (Session.Battle is null || playerUnitData is null)
            return;

        var isSwapped = isRedTeam && Session.GameManager?.IsPvpRound() == true; // there the player's side is the other one
        foreach (var (index, status) in playerUnitData.GetOtherBattleStatus().Statuses.Take(MostBattles).Index())
        {
            // A side without data counts as 0 percent. Dividing by 100f keeps the fraction: 35
            // becomes 0.35.
            var (ally, enemy) = (status.AllyPartyStatusData?.Percentage ?? 0, status.EnemyPartyStatusData?.Percentage ?? 0);
            characterInfos[index].UpdatePercent(ally / 100f, enemy / 100f);
            // Only the verdict is swapped, not the bars: with ally 0, enemy 35 and isSwapped set,
            // own is 35 and other is 0, which shows a win.
            ShowResult(characterInfos[index], isSwapped ? enemy : ally, isSwapped ? ally : enemy);
        }
    }

    private static void ShowResult(BattleShareCharacterInformation row, int own, int other)
    {
        // With both sides standing, or both at 0, neither of the first two cases applies. The row
        // then keeps its text until the end of the round has been received, and only then becomes
        // a draw.
        if (own >= 1 && other < 1)
            row.BattleResultWin();
        else if (own < 1 && other > 0)
            row.BattleResultDefeat();
        else if (Session.GetReceivedEndRound())
            row.BattleResultDraw();
    }

    public override void ReleaseResources()
    {
    }
}
