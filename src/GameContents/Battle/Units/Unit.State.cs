/*
 * Feeds the unit's numbers, stat events, skills, continuous states and items into a running
 * StateHasher, in a fixed order, so that machines playing the same battle can be compared. AddTo
 * does the unit itself and ends with AddItemsTo.
 */
namespace GameContents.Battle.Units;

// What the state hash of a battle knows of the unit.
public partial class Unit
{
    /// <summary>
    /// The hasher travels by ref, so what is added here and in AddItemsTo lands in the caller's own
    /// instance.
    /// </summary>
    internal void AddTo(ref StateHasher hash)
    {
        hash.Add(template.Id);
        hash.Add(GetCurrentHp());
        hash.Add(GetMaxHp());
        hash.Add(stats.GetShield());
        hash.Add(stats.ActionGauge.GetCurrent());
        hash.Add(previousTurnSpeed);
        hash.Add(achieveNextTurnImmediate);
        hash.Add(additionalTurns);
        hash.Add(Position.GetX());
        hash.Add(exp);
        hash.Add(stackedLevelUpPoint);
        hash.Add(isBlocking);
        // The list keeps the order in which types were first counted, so that order goes into the
        // hash as well.
        foreach (var (type, count) in statEvents)
        {
            hash.Add((int)type);
            hash.Add(count);
        }

        foreach (var skill in characterSkillSet.GetAllPreselectedSkills())
        {
            hash.Add(skill.Template.Id);
            hash.Add(skill.level);
            hash.Add(skill.coolDownTurns);
            hash.Add(skill.initialCool);
            hash.Add(skill.IsReserved);
        }

        foreach (var state in GetContinuousStates())
        {
            hash.Add(state.id);
            hash.Add(state.SkillTemplate.Id);
            hash.Add(state.leftTurn);
        }

        AddItemsTo(ref hash);
    }

    private void AddItemsTo(ref StateHasher hash)
    {
        hash.Add(ItemInfo.GetGold());
        foreach (var items in (List<Protocol.GameWebAndClient.ItemData>[])[ItemInfo.GetItemDatasInInventory(), ItemInfo.GetItemDatasInWarehouse()])
        {
            // The count separates the two lists: moving an item from inventory to warehouse
            // changes the input even if the items follow each other in the same order.
            hash.Add(items.Count);
            foreach (var item in items)
            {
                hash.Add(IsNpc ? 0 : item.Id); // every machine numbers the monsters' items by itself
                hash.Add(item.TID);
                hash.Add(item.TID2);
                hash.Add(item.TID3);
                hash.Add(item.TID32);
            }
        }
    }
}
