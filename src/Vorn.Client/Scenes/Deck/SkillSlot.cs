/*
 * Draws one place of a skill set and accepts a skill row that is dropped on it. The slot doesn't
 * change itself on a drop: it hands the row and its own index to the callback, and its owner sets
 * picture, light and animation through Show, IsLit and Cheer.
 */
using ClientDataContainer;
using MorvelUtils.Log;
using Vorn.Client.UI.Parts;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>One of the six places of a skill set. It lights up while a skill is carried about.</summary>
public sealed class SkillSlot : Node
{
    public const float SlotSize = 84;

    private readonly SkillPicture skill = new(SlotSize);
    private readonly GoldRim light = new();

    public SkillSlot(int slotIndex, Action<CharacterSkillDataItem, int> dropped)
    {
        Name = $"SkillSlot{slotIndex}";
        this.Sized(SlotSize, SlotSize);
        Add([new Picture("ui", "slot-empty").Stretched(), skill, light.Hidden()]);
        Pointer.Dropped = args =>
        {
            // Anything else that is dropped here is ignored, and so is a skill row that isn't
            // marked as dragged.
            if (args.Source is not CharacterSkillDataItem { IsDragged: true } row)
                return;

            Log.Trace($"[SkillSlot] OnDrop : {slotIndex}");
            dropped(row, slotIndex);
        };
    }

    public bool IsLit
    {
        set => light.Active = value;
    }

    public void Show(SkillsTemplate? template)
    {
        // Null stands for an empty place: the skill is cleared.
        if (template is null)
            skill.Clear();
        else
            skill.Show(template);
    }

    /// <summary>A new skill lands.</summary>
    public void Cheer() => this.Play(Clip.Sequence(skill.ScaleTo(1.3f, 0.08f), skill.ScaleTo(1, 0.25f, Ease.OutBack)), unscaled: true);
}
