namespace Protocol.GameWebAndClient;

public sealed class StageStar
{
    public bool Completed { get; set; }
}

/// <summary>The three mission stars of one story stage, in the order of the stage's conditions.</summary>
public sealed class StageStars
{
    public int TemplateId { get; set; }
    public List<StageStar> Stars { get; set; } = [];

    public void SetStarCompleted(int index, bool completed) => Stars[index].Completed = completed;

    public void CreateDummyStars() => Stars = [new StageStar(), new StageStar(), new StageStar()];

    /// <summary>Number of the highest stage that the player has a record of; 0 for none.</summary>
    public static int GetStageProgress(IReadOnlyCollection<StageStars> stageStars) =>
        stageStars.Count == 0 ? 0 : stageStars.Max(stage => stage.TemplateId) - Consts.BaseStageId + 1;
}
