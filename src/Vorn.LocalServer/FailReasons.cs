/*
 * Holds the reasons for refusals as keys into the table of texts, and turns a key into the text
 * for a language. Callers such as TrophyRoads put a constant into their answer, and In looks it up
 * later. A key without a valid text comes out unchanged, so a misspelt one shows up as the bare
 * key and not as an error.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;

namespace Vorn.LocalServer;

/// <summary>Why a request is refused. The client shows the reason as it stands, so each names a text, which goes out in the player's language.</summary>
internal static class FailReasons
{
    public const string NotAvailable = Prefix + "NotAvailable";
    /// <summary>
    /// TrophyRoads.Take answers with this when the road has no step at the requested point.
    /// </summary>
    public const string Unknown = Prefix + "Unknown";
    /// <summary>
    /// Constants without the prefix name their text by its full key, which may differ from the
    /// constant, as with NotEnoughGold and "NotEnoughMoney". Look for the value, not the name, when
    /// searching the table.
    /// </summary>
    public const string NoSuchPlayer = "ChatFindUserError";
    public const string WrongRestoreCode = Prefix + "WrongRestoreCode";
    public const string NotOwned = Prefix + "NotOwned";
    public const string NotOnSale = Prefix + "NotOnSale";
    public const string AlreadyOwned = Prefix + "AlreadyOwned";
    public const string AlreadyTaken = Prefix + "AlreadyTaken";
    public const string NotReached = Prefix + "NotReached";
    /// <summary>
    /// Also given when less than a whole second of premium is left, since PremiumSecondsLeft cuts
    /// off the rest.
    /// </summary>
    public const string NeedsPremium = Prefix + "NeedsPremium";
    public const string NotEnoughGold = "NotEnoughMoney";
    public const string NotEnoughGems = "NotEnoughCash";
    public const string NotEnoughCards = Prefix + "NotEnoughCards";
    public const string NotEnoughPieces = "NotEnoughPiece";
    public const string InvalidDeck = Prefix + "InvalidDeck";
    public const string InvalidSkillSet = Prefix + "InvalidSkillSet";
    public const string Expired = Prefix + "Expired";
    public const string TryLater = Prefix + "TryLater";
    public const string NotAllowed = Prefix + "NotAllowed";
    public const string HasClan = Prefix + "HasClan";
    public const string NameTaken = Prefix + "NameTaken";
    public const string AlreadyApplied = Prefix + "AlreadyApplied";
    public const string ClanIsFull = Prefix + "ClanIsFull";
    public const string ClanHasMembers = Prefix + "ClanHasMembers";
    public const string TooManyElders = Prefix + "TooManyElders";
    public const string NoApplicant = Prefix + "NoApplicant";
    public const string NoMember = Prefix + "NoMember";
    public const string TooLong = Prefix + "TooLong";
    public const string NotEnoughClanPoints = Prefix + "NotEnoughClanPoints";

    public const string NoEntries = Prefix + "NoEntries";
    public const string DungeonIsClosed = Prefix + "DungeonIsClosed";
    public const string PartyIsFull = Prefix + "PartyIsFull";
    public const string PartyOfOtherClan = Prefix + "PartyOfOtherClan";
    public const string StillInGame = Prefix + "StillInGame";
    public const string NoLabyrinthEntries = "NotEnoughLabyrinth";
    public const string NeedsClan = "ClanDungeonEnterClanMember";

    public const string NotInThisWar = Prefix + "NotInThisWar";
    public const string AlreadyFought = Prefix + "AlreadyFought";
    public const string WarIsOver = "ClanWarErrorNoticeTimeOver";
    public const string NoOpponent = "ClanWarNextNotice";
    public const string NoSeason = "ClanRankWarSeasonOff";

    /// <summary>
    /// Part of every key built with it, so NotReached is looked up as "Refusal_NotReached".
    /// Changing it means renaming those texts in the table too; otherwise In finds none of them and
    /// returns the keys.
    /// </summary>
    private const string Prefix = "Refusal_";

    /// <summary>Reasons that are no texts are words for the client itself, and stay as they are.</summary>
    public static string? In(LanguageType language, string? reason) =>
        TemplateContainer<StringsTemplate>.Find(reason) is { } text && !text.IsInvalid() ? text.Get(language) : reason;
}
