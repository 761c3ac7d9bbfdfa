/*
 * Queues one player's skill choices and item requests until the battle reaches the turn they
 * belong to. Skills wait in a list per turn: SetLevelUpSkill appends, GetLevelUpSkill looks at the
 * front and ResetLevelUpSkill takes it off. Item requests share one list, and the current turn
 * decides which of them are given out or cleared. For the playing character, questions also go to
 * the session's SkillLevelUpController.
 */
using GameContents.Battle.Controller;
using GameContents.Battle.Items;
using GameContents.Battle.Skills;
using GameContents.Battle.Units;
using MorvelUtils.Log;

namespace Vorn.Client;

/// <summary>What a player of a live game did, as the game server tells everybody. Each thing waits for its turn.</summary>
public sealed class ReceivedActionController : ISkillLevelUpController, IItemController
{
    private readonly Dictionary<int, List<int>> levelUpSkills = [];
    private readonly List<ItemRequest> itemRequests = [];
    private bool isPlayingCharacter;

    private static SkillLevelUpController? OwnChoice => BattleManager.Instance.SkillLevelUpController;

    public void SetPlayingCharacter() => isPlayingCharacter = true;

    public bool IsPlayingCharacter() => isPlayingCharacter;

    // Skills

    /// <summary>The others' choices come from the game server.</summary>
    public void AskLevelUp(List<Skill> candidates)
    {
        if (isPlayingCharacter)
            OwnChoice?.AskLevelUp(candidates);
    }

    /// <summary>
    /// Only looks, so repeated calls give the same skill until ResetLevelUpSkill removes it. -1
    /// means that nothing waits for that turn.
    /// </summary>
    public int GetLevelUpSkill(int turn) => levelUpSkills.TryGetValue(turn, out var skills) && skills.Count > 0 ? skills[0] : -1;

    public void ResetLevelUpSkill(int skill, int turn)
    {
        // Only the front can be taken off: with 5 and 7 waiting, resetting 7 logs an error and
        // leaves both.
        if (GetLevelUpSkill(turn) == -1)
            Log.Error($"invalid request! {turn}");
        else if (levelUpSkills[turn][0] != skill)
            Log.Error($"invalid candidate! {skill} {turn}");
        else
            levelUpSkills[turn].RemoveAt(0);
    }

    public void SetLevelUpSkill(int skill, int turn)
    {
        if (!levelUpSkills.TryGetValue(turn, out var skills))
            levelUpSkills.Add(turn, skills = []);
        skills.Add(skill);
    }

    public bool IsChoosingSkill() => isPlayingCharacter && OwnChoice?.IsChoosingSkill() == true;

    // Items

    public void SetOwner(Unit owner)
    {
    }

    public void NoticeInvenChanged()
    {
    }

    public void DecideAIItemRequests()
    {
    }

    public void DesiredItemRequest(ItemRequest request)
    {
    }

    public List<ItemRequest> GetItemRequests() => itemRequests.FindAll(IsDue);

    /// <summary>
    /// Goes by the turn at the time of this call, so it drops what GetItemRequests returned only
    /// within the same turn. Later requests stay.
    /// </summary>
    public void ClearItemRequests() => itemRequests.RemoveAll(IsDue);

    public void AddItemRequest(ItemRequest request) => itemRequests.Add(request);

    public void PushItemRequests(ItemRequest request) => itemRequests.Add(request);

    private static bool IsDue(ItemRequest request) => request.Turn == ItemController.GetCurrentTurn();
}
