namespace ClientDataContainer;

/// <summary>The animation of an effect that all heroes share, named like the effect.</summary>
public sealed class CharactersSkillEffectAnimationsTemplate : TemplateBase
{
    public EffectAnimationType Type { get; set; }

    public List<CAnimationData> AnimationData { get; set; } = [];

    public sealed class CAnimationData
    {
        public int Delay { get; set; }

        /// <summary>Without a name the entry is skipped.</summary>
        public string AnimationName { get; set; } = "";

        public bool Loop { get; set; }
    }
}
