using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Engine;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>Something for sale, as the shelves of all shops show it.</summary>
public abstract class Product
{
    protected const string FREE = "FREE";

    public abstract string Name { get; }

    /// <summary>A second line, smaller.</summary>
    public virtual string Note => "";

    /// <summary>Its picture, in a square of this size.</summary>
    public abstract Node MakePicture(float size);

    /// <summary>What stands on the button.</summary>
    public abstract string Cost { get; }

    /// <summary>Of the price. Null when there is nothing to pay.</summary>
    public virtual string? CurrencyIcon => null;

    public virtual bool IsAffordable => true;

    /// <summary>A present is the first thing to be found in a shop.</summary>
    public virtual bool IsGift => Cost == FREE;

    /// <summary>It looks as if it could be bought now.</summary>
    public virtual bool IsReady => true;

    public virtual bool IsNew => false;

    public virtual bool IsBought => false;

    /// <summary>Why it isn't for this player yet. Null when it is.</summary>
    public virtual string? Lock => null;

    /// <summary>When there will be more of what was bought.</summary>
    public virtual string Restock => "";

    /// <summary>Its contents can be looked at before.</summary>
    public virtual string? Box => null;

    /// <summary>What owning it adds to a hero.</summary>
    public virtual string? Bonus => null;

    /// <summary>Changes by itself as time goes by.</summary>
    public virtual bool IsTimed => false;

    /// <summary>With all that has to be asked and told.</summary>
    /// <param name="bought">When it belongs to the player.</param>
    public abstract void Purchase(Action bought);

    protected static Node Picture(string name, float size) => new Picture(AtlasControl.GetCommonIcon(name)) { KeepsAspect = true }.Sized(size, size);

    /// <param name="price">In its currency, with a place for the cost.</param>
    protected void Ask(string name, Message price, Message tooLittle, Action purchase, Message question = Message.IsPurchaseProduct)
    {
        if (!IsAffordable)
        {
            Prompts.Tell(tooLittle);
            return;
        }

        JinterUIManager.ShowConfirm(
            StringsHelper.GetMessage(Message.Notice),
            IsGift ? StringsHelper.GetMessage(Message.TakeGift, name) : $"{StringsHelper.GetMessage(question, name)}\n{StringsHelper.GetMessage(price, Cost)}",
            StringsHelper.GetMessage(Message.Confirm), StringsHelper.GetMessage(Message.Cancel), purchase);
    }
}
