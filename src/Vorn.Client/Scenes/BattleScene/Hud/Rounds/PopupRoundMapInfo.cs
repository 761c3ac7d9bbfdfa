using ClientDataContainer;
using SkiaSharp;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;
using MonsterNames = Vorn.Client.AtlasControl.MonsterNames;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>All rounds of the game, each with the face of who waits there.</summary>
public sealed class PopupRoundMapInfo : Node
{
    private const float RoundStep = 72;

    private static readonly MonsterNames[] PvpRounds =
    [
        MonsterNames.Goblin, MonsterNames.Orc_hammer, MonsterNames.MiddleBossRound, MonsterNames.Skeleton_archer, MonsterNames.Imp, MonsterNames.Bugbear_blunt,
        MonsterNames.FinalRound,
    ];

    private readonly List<RoundInfoData> currentRoundInfoDatas = [];
    private readonly Picture ground = new Picture(Pieces.Ui("panel-tooltip")).Stretched();

    public PopupRoundMapInfo(float top)
    {
        this.At(0, top, 0, 96).Hidden();
        IgnoresPointer = true;
        Add(ground);
    }

    public int RoundCount => currentRoundInfoDatas.Count;

    /// <summary>For the arena, which is always the same.</summary>
    public void Init() => Fill(PvpRounds);

    public void Init(StagesTemplate stagesTemplate) =>
        Fill(Enumerable.Range(0, stagesTemplate.Enemy.Count).Select(round => RoundInfoData.GetKind(stagesTemplate, round)));

    private void Fill(IEnumerable<MonsterNames> rounds)
    {
        foreach (var monster in rounds)
        {
            var round = new RoundInfoData(60);
            round.SetKind(monster);
            Add(round.At(26 + currentRoundInfoDatas.Count * RoundStep, 14));
            currentRoundInfoDatas.Add(round);
        }

        var width = RoundCount * RoundStep + 40;
        this.At((Game.SurfaceWidth - width) / 2, Y, width, 96);
    }

    public void SetRound(int round)
    {
        if (RoundCount > 0)
            currentRoundInfoDatas[Math.Min(round, RoundCount - 1)].SetCurrentRound(true);
    }

    protected override void DrawOver(SKCanvas canvas)
    {
        for (var i = 1; i < RoundCount; i++)
            canvas.DrawRect(20 + i * RoundStep - 5, 42, 10, 4, Way);
    }

    private static readonly SKPaint Way = new() { Color = new SKColor(0x8f, 0x7b, 0xd0) };
}
