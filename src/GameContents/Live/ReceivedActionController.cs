using GameContents.Battle.Controller;
using GameContents.Battle.Items;
using GameContents.Battle.Skills;
using GameContents.Battle.Units;

namespace GameContents.Live;

/// <summary>
/// Stands between a hero of a live game and its player, who is elsewhere: what the player wants comes as an order and is carried
/// out at once, so nothing waits here but the skill that is being learned.
/// </summary>
public sealed class ReceivedActionController : ISkillLevelUpController, IItemController
{
    private const int NoSkill = -1;

    private int chosen = NoSkill;

    /// <summary>What the hero could learn when it was last asked.</summary>
    public IReadOnlyList<Skill> Offered { get; private set; } = [];

    public void AskLevelUp(List<Skill> candidates) => Offered = candidates;

    public int GetLevelUpSkill(int turn) => chosen;

    public void SetLevelUpSkill(int skill, int turn) => chosen = skill;

    public void ResetLevelUpSkill(int skill, int turn)
    {
        chosen = NoSkill;
        Offered = [];
    }

    public bool IsChoosingSkill() => false;

    public void SetOwner(Unit owner)
    {
    }

    public void NoticeInvenChanged()
    {
    }

    public List<ItemRequest> GetItemRequests() => [];

    public void ClearItemRequests()
    {
    }

    public void AddItemRequest(ItemRequest request)
    {
    }
}
