using ClientDataContainer;

namespace GameContents.Story;

/// <summary>One star mission of the stage that is being played.</summary>
public sealed class StarConditionChecker(StagesTemplate.CStarCondition starCondition, int index)
{
    public StagesTemplate.CStarCondition StarCondition { get; } = starCondition;

    /// <summary>Place of the star in the stage, 0 to 2.</summary>
    public int StarConditionIndex { get; } = index;

    public bool Completed { get; private set; }

    public void SetCompleted() => Completed = true;
}
