/*
 * Draws the rounds of a stage as a row of icons. RoundRow.Show builds the row anew from a stage,
 * with one RoundInfoData for each round, which turns its round into a picture through GetKind.
 * SetCurrentRound then moves the rim and the check marks over the icons that the last Show left in
 * the list, so it has to follow Show. Rounds count from zero.
 */
using ClientDataContainer;
using MorvelUtils.Log;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;
using MonsterNames = Vorn.Client.AtlasControl.MonsterNames;

namespace Vorn.Client;

/// <summary>Who waits in a round.</summary>
public sealed class RoundInfoData : Node
{
    private const int RoundsToBoss = 3;

    private readonly Picture roundIcon;
    private readonly Node currentRoundIcon;
    private readonly Picture done;

    public RoundInfoData(float size)
    {
        this.Sized(size, size);
        roundIcon = new Picture().Stretched();
        currentRoundIcon = new GoldRim().Stretched(-6).Hidden();
        done = Pieces.Icon("check-mark", size * 0.7f).Centred().Hidden();
        Add([roundIcon, currentRoundIcon, done]);
    }

    public void SetRound(StagesTemplate stage, int round) => SetKind(GetKind(stage, round));

    public void SetKind(MonsterNames kind) => roundIcon.Sprite = AtlasControl.GetMonsterIcon(kind);

    public void SetCurrentRound(bool isCurrent) => currentRoundIcon.Active = isCurrent;

    /// <summary>Won already.</summary>
    public void SetDone(bool isDone)
    {
        done.Active = isDone;
        roundIcon.Alpha = isDone ? 0.35f : 1;
    }

    /// <summary>The last round is the boss's, every third one belongs to another hero, and the others to monsters.</summary>
    public static MonsterNames GetKind(StagesTemplate stage, int round)
    {
        // Asked first, because the last round can also be a third one: of six rounds, round 5
        // would otherwise pass the test below.
        if (round == stage.Enemy.Count - 1)
            return MonsterNames.FinalRound;
        // Rounds count from zero, so 2, 5 and 8 match, unless one of them is the last.
        if ((round + 1) % RoundsToBoss == 0)
            return MonsterNames.MiddleBossRound;

        var name = stage.EnemyConditionalRef[round].Boss.FirstOrDefault()?.CharacterConditionalRef.SkeletonName;
        if (name is not null && Enum.TryParse<MonsterNames>(name, ignoreCase: true, out var kind))
            return kind;

        // Reached when the round names no boss or when its name is no member of MonsterNames. Max
        // then goes to the icon lookup like any other kind.
        Log.Error($"not found! monster Icon : {name}");
        return MonsterNames.Max;
    }
}

/// <summary>All rounds of a stage, evenly spread.</summary>
/// <param name="iconSize">The last one is a little larger.</param>
/// <param name="hasArrows">From each round to the next.</param>
public sealed class RoundRow(float iconSize, bool hasArrows = true) : Node
{
    private const float LastScale = 1.14f;

    private readonly List<RoundInfoData> rounds = [];

    public void Show(StagesTemplate stage)
    {
        foreach (var old in Children.ToArray())
            old.Destroy();
        rounds.Clear();
        var count = stage.Enemy.Count;
        var step = Width / count;
        // The icon leaves room for the arrows: with a step of 100 it is at most 82 wide, and the
        // larger last one about 93.
        var size = Math.Min(iconSize, step * 0.82f);
        for (var round = 0; round < count; round++)
        {
            var icon = new RoundInfoData(round == count - 1 ? size * LastScale : size);
            icon.SetRound(stage, round);
            rounds.Add(icon);
            Add(icon.At((round + 0.5f) * step - icon.Width / 2, (Height - icon.Height) / 2));
            if (hasArrows && round > 0)
                Add(new Picture(Pieces.Ui("arrow-step")).At(round * step - 8, Height / 2 - 12, 16, 24));
        }
    }

    /// <param name="done">Rounds that lie behind the player.</param>
    public void SetCurrentRound(int round, int done = 0)
    {
        foreach (var (index, icon) in rounds.Index())
        {
            // A round past the end keeps the rim on the last icon. The check marks follow their
            // own count: done = 2 marks rounds 0 and 1.
            icon.SetCurrentRound(index == Math.Min(round, rounds.Count - 1));
            icon.SetDone(index < done);
        }
    }
}
