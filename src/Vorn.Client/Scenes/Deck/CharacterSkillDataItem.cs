using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.UI;
using Vorn.Client.UI.Parts;
using Vorn.Engine;
using Vorn.Engine.Input;

namespace Vorn.Client;

/// <summary>A skill of the hero in words. One that the hero knows can be dragged into the set.</summary>
public sealed class CharacterSkillDataItem : Node
{
    private const float ALPHA_HIDE_VALUE = 0.4f;
    private const float CopySize = SkillSlot.SlotSize;

    private readonly SkillDesc description = new(692);
    private readonly Action<bool> carried;
    private CharacterUpgradedData? hero;
    private bool isOwned;
    private SkillPicture? copy;

    /// <param name="carried">Told when the skill is picked up, and when it is let go.</param>
    public CharacterSkillDataItem(Action<bool> carried)
    {
        this.carried = carried;
        Add(description);
    }

    public SkillsTemplate Skill { get; private set; } = TemplateContainer<SkillsTemplate>.InvalidData;

    public bool IsDragged => copy is not null;

    /// <param name="level">From 0.</param>
    public void Setup(SkillsTemplate skill, CharacterUpgradedData hero, int level, bool isOwned)
    {
        EndDrag();
        this.hero = hero;
        this.isOwned = isOwned;
        Skill = skill;
        Name = skill.StringId;
        Alpha = isOwned ? 1 : ALPHA_HIDE_VALUE;
        Pointer.DragBegan = isOwned ? BeginDrag : null; // what the hero doesn't know pulls the list instead
        Pointer.Dragged = isOwned ? Drag : null;
        Pointer.DragEnded = isOwned ? _ => EndDrag() : null;
        Refresh(level);
    }

    public void Refresh(int level) => description.Refresh(Skill, level, StringsHelper.GetSkillExplanation(Skill, hero!, level));

    private void BeginDrag(PointerArgs args)
    {
        copy = new SkillPicture(CopySize);
        copy.Show(Skill);
        Game.Overlay.Add(copy.At(args.Position.X - CopySize / 2, args.Position.Y - CopySize / 2));
        Alpha = 0.5f;
        carried(true);
    }

    private void Drag(PointerArgs args)
    {
        if (copy is not null)
            copy.Position += args.Delta;
    }

    private void EndDrag()
    {
        if (copy is null)
            return;

        copy.Destroy();
        copy = null;
        Alpha = 1;
        carried(false);
    }

    protected override void OnDisabled() => EndDrag();

    protected override void Arrange() => Size = description.Size;
}
