namespace Vorn.LocalServer;

/// <summary>Why a request is refused. The client shows these as they stand.</summary>
internal static class FailReasons
{
    public const string InvalidAccount = "InvalidAccount";
    public const string NotAvailable = "This is not available here.";
    public const string Unknown = "This does not exist.";
    public const string NotOwned = "You do not own this.";
    public const string NotOnSale = "This is not for sale.";
    public const string AlreadyOwned = "You have this already.";
    public const string AlreadyTaken = "You have taken this already.";
    public const string NotReached = "You have not reached this yet.";
    public const string NeedsPremium = "This needs the premium pass.";
    public const string NotEnoughGold = "Not enough gold.";
    public const string NotEnoughGems = "Not enough gems.";
    public const string NotEnoughCards = "Not enough cards.";
    public const string NotEnoughPieces = "Not enough hero pieces.";
    public const string InvalidDeck = "This deck is not possible.";
    public const string InvalidSkillSet = "These skills do not go together.";
    public const string Expired = "This has expired.";
    public const string TryLater = "Please try again later.";
    public const string NotAllowed = "You may not do this.";
}
