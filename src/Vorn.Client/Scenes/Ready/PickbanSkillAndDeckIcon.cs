using ClientDataContainer;
using Vorn.Client.UI.Parts;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>A small square that shows a skill, or a hero who could still be chosen.</summary>
public sealed class PickbanSkillAndDeckIcon : Node
{
    public const float FullSize = 58;

    private readonly SkillPicture skillIcon = new(FullSize);
    private readonly Node characterTransform = new Node { new ColourBox(Colours.Outline, 14).Stretched(), new ColourBox(Colours.Plum, 12).Stretched(2) }.Stretched();
    private readonly Picture characterPortrait = new Picture { KeepsAspect = true }.Stretched(3);

    public PickbanSkillAndDeckIcon()
    {
        this.Sized(FullSize, FullSize);
        characterTransform.Add(characterPortrait);
        Add([skillIcon, characterTransform]);
    }

    public void SetSkillIcon(SkillsTemplate skill)
    {
        skillIcon.Active = true;
        characterTransform.Active = false;
        skillIcon.Show(skill);
    }

    public void SetDeckCharacter(SkinsTemplate skin)
    {
        skillIcon.Active = false;
        characterTransform.Active = true;
        characterPortrait.Sprite = AtlasControl.GetCharacterSkinFacePortrait(skin);
    }
}
