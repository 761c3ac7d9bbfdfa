namespace ClientDataContainer;

/// <summary>How a hero moves for each of its skills. Has the keys of the hero.</summary>
public sealed class CharactersSkillAnimationTemplate : TemplateBase
{
    public List<CSkills> Skills { get; set; } = [];

    public sealed class CSkills
    {
        public List<CAnimationData> AnimationData { get; set; } = [];
    }

    public sealed class CAnimationData
    {
        /// <summary>Milliseconds before the animation starts.</summary>
        public int Delay { get; set; }

        /// <summary>Without a name the entry is skipped.</summary>
        public string AnimationName { get; set; } = "";

        public bool Loop { get; set; }
    }
}
