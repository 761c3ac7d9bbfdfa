namespace Vorn.Client.Scenes.BattleScene.Field;

public enum AnimationState { Idle, Move, BackMove, Death, Damage, Bleed, Freezing, Restrict, Sleep, Stun, Max }

/// <summary>The ten skill slots of a hero.</summary>
public enum SkillAnimation { Skill1, Skill2, Skill3, Skill4, Skill5, Skill6, Skill7, Skill8, Skill9, Skill10 }
