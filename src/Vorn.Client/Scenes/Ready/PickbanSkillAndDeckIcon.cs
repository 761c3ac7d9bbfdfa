/*
 * Holds a skill picture and a hero portrait on the same square. Each of the two setters turns its
 * own on and the other off, so an icon can change from one kind to the other.
 */
using ClientDataContainer;
using Vorn.Client.UI.Parts;
using Vorn.Engine;

namespace Vorn.Client;

/// <summary>A small square that shows a skill, or a hero who could still be chosen.</summary>
public sealed class PickbanSkillAndDeckIcon : Node
{
    public const float FullSize = 58;

    private readonly SkillPicture skillIcon;
    private readonly HeroPortrait characterPortrait;

    public PickbanSkillAndDeckIcon(float size = FullSize)
    {
        this.Sized(size, size);
        skillIcon = new(size);
        characterPortrait = new(0, 0, size, size);
        Add([skillIcon, characterPortrait]);
    }

    public void SetSkillIcon(SkillsTemplate skill)
    {
        skillIcon.Active = true;
        characterPortrait.Active = false;
        skillIcon.Show(skill);
    }

    public void SetDeckCharacter(SkinsTemplate skin)
    {
        skillIcon.Active = false;
        characterPortrait.Active = true;
        // The tier belongs to the hero and is read through the skin, while the face is the skin's
        // own.
        characterPortrait.Tier = skin.CharacterRef.Tier;
        characterPortrait.Sprite = AtlasControl.GetCharacterSkinFacePortrait(skin);
    }
}
