/*
 * Draws a strip of round icons, joined by short bars, for the arena or for a stage. One of the
 * Init methods has to fill it first: the arena takes a fixed list, a stage is turned into one by
 * GetRounds. Fill then makes a RoundInfoData for each entry and fits the width to their number.
 * The headers that own the map open and close it and pass the current round to SetRound, while
 * Arrange moves it out of the way of the toast timer.
 */
using ClientDataContainer;
using MorvelUtils.Log;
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

    /// <summary>
    /// PvpRoundInformation makes as many marks as there are entries here, so a change of length
    /// changes the arena header too.
    /// </summary>
    private static readonly MonsterNames[] PvpRounds =
    [
        MonsterNames.Goblin, MonsterNames.Orc_hammer, MonsterNames.MiddleBossRound, MonsterNames.Skeleton_archer, MonsterNames.Imp, MonsterNames.Bugbear_blunt,
        MonsterNames.FinalRound,
    ];

    private readonly float top;
    private readonly ToastTimer timer;
    private readonly List<RoundInfoData> currentRoundInfoDatas = [];
    private readonly Picture ground = new Picture(Pieces.Ui("panel-tooltip")).Stretched();

    /// <param name="timer">Is there between the rounds; the map keeps below it.</param>
    public PopupRoundMapInfo(float top, ToastTimer timer)
    {
        (this.top, this.timer) = (top, timer);
        this.At(0, top, 0, 96).Hidden();
        IgnoresPointer = true;
        Add(ground);
    }

    public int RoundCount => currentRoundInfoDatas.Count;

    /// <summary>For the arena, which is always the same.</summary>
    public void Init() => Fill(PvpRounds);

    public void Init(StagesTemplate stagesTemplate) => Fill(GetRounds(stagesTemplate));

    /// <summary>Who waits in each round of a stage.</summary>
    public static IEnumerable<MonsterNames> GetRounds(StagesTemplate stage)
    {
        var rounds = stage.EnemyConditionalRef;
        // The last round is the final even if it is also a boss round, so its index is tested
        // first. Select is lazy: the monsters are looked up, and errors logged, when the result is
        // enumerated, and again with each further enumeration.
        return rounds.Select((enemies, index) =>
            index == rounds.Count - 1 ? MonsterNames.FinalRound : enemies.IsBossRound ? MonsterNames.MiddleBossRound : FindMonster(enemies, stage.Id));
    }

    /// <summary>Letter case doesn't matter.</summary>
    private static MonsterNames FindMonster(StagesEnemiesTemplate enemies, int stageId)
    {
        // Only the first boss gives the round its face. With no boss the name is empty, which
        // fails to parse and selects the message with the stage's id below.
        var name = enemies.Boss.Count > 0 ? enemies.Boss[0].CharacterConditionalRef.SkeletonName : "";
        if (Enum.TryParse<MonsterNames>(name, ignoreCase: true, out var monster))
            return monster;

        Log.Error(name.Length > 0 ? $"not found! monster Icon : {name}" : $"Incorrect boss information! stageTemplate Id : {stageId}");
        // An unknown name costs only the right icon; the round still gets its place, so the count
        // and the positions stay correct.
        return MonsterNames.Goblin;
    }

    /// <summary>
    /// Adds behind the rounds already there and clears nothing, so a map is to be filled once.
    /// </summary>
    private void Fill(IEnumerable<MonsterNames> rounds)
    {
        foreach (var monster in rounds)
        {
            var round = new RoundInfoData();
            round.SetIcon(monster);
            Add(round.At(20 + currentRoundInfoDatas.Count * RoundStep, 10));
            currentRoundInfoDatas.Add(round);
        }

        // Seven rounds give 7 * 72 + 40 = 544: a margin of 20 on each side, the left one being
        // where the first icon's node begins.
        var width = RoundCount * RoundStep + 40;
        this.At((Game.SurfaceWidth - width) / 2, top, width, 96);
    }

    public void SetRound(int round)
    {
        // Rounds count from 0, and those past the end fall on the last: in a map of seven, round 8
        // lights index 6. An empty map ignores the call.
        if (RoundCount > 0)
            currentRoundInfoDatas[Math.Min(round, RoundCount - 1)].SetCurrentRound(true);
    }

    protected override void Arrange() => Y = timer.IsShow() ? ToastTimer.Bottom : top;

    protected override void DrawOver(SKCanvas canvas)
    {
        // Starts at 1 because a bar lies between two rounds. The first reaches from 87 to 97,
        // across the border at 20 + 72 = 92.
        for (var i = 1; i < RoundCount; i++)
            canvas.DrawRect(20 + i * RoundStep - 5, 42, 10, 4, Way);
    }

    private static readonly SKPaint Way = new() { Color = new SKColor(0x8f, 0x7b, 0xd0) };
}

/// <summary>One round of a game, with a rim around the one that is played.</summary>
public sealed class RoundInfoData : Node
{
    public const float IconSize = 60;

    private readonly Picture icon = new Picture().At(6, 4, IconSize, IconSize);
    private readonly Node currentRound = new RoundRim().Stretched(2, 0, 2, 0).Hidden();
    private readonly Picture done = Pieces.Icon("check-mark", 44).At(14, 12).Hidden();

    public RoundInfoData()
    {
        this.Sized(72, 68);
        Add([icon, currentRound, done]);
    }

    public void SetIcon(MonsterNames monster) => icon.Sprite = AtlasControl.GetMonsterIcon(monster);

    public void SetCurrentRound(bool isCurrent) => currentRound.Active = isCurrent;

    /// <summary>It lies behind the player.</summary>
    public void SetDone(bool isDone)
    {
        done.Active = isDone;
        icon.Alpha = isDone ? 0.35f : 1;
    }

    private sealed class RoundRim : Node
    {
        private static readonly SKPaint Edge = new() { Color = Colours.Outline, IsStroke = true, StrokeWidth = 8, IsAntialias = true };
        private static readonly SKPaint Light = new() { Color = new SKColor(0xff, 0xc9, 0x4d), IsStroke = true, StrokeWidth = 4.5f, IsAntialias = true };

        protected override void Draw(SKCanvas canvas)
        {
            // The wider dark stroke has to go first: the light one covers its middle and leaves
            // 1.75 of it on either side as an outline.
            canvas.DrawRoundRect(0, 0, Width, Height, 18, 18, Edge);
            canvas.DrawRoundRect(0, 0, Width, Height, 18, 18, Light);
        }
    }
}
