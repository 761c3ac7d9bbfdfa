using ClientDataContainer;

namespace GameContents.Battle.Skills;

/// <summary>A skill as a unit brings it into a battle. Level -1 marks a skill that the unit has not learned yet.</summary>
public sealed record SkillData(SkillsTemplate Template, int Level);
