using GameContents.Battle.Items;
using GameContents.Battle.Units;

namespace GameContents.Battle.Controller;

/// <summary>Where a unit's item requests come from.</summary>
public interface IItemController
{
    void SetOwner(Unit owner);

    /// <summary>The owner's items or gold changed.</summary>
    void NoticeInvenChanged();

    /// <summary>In the order they were added.</summary>
    List<ItemRequest> GetItemRequests();

    void ClearItemRequests();

    void AddItemRequest(ItemRequest request);
}
