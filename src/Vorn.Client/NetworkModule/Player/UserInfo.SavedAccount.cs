/*
 * Keeps the saved account in memory as LocalUserData and reads and writes it through File.
 * LoadUserData fills it; most setters go through Change, which alters the data and saves it at
 * once. GiveUpUserData and DeleteUserData both part with the account, but only the second derives
 * the new data from the old and may write it back.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.UI;

namespace Vorn.Client.Network.Player;

/// <summary>The account that is kept on this device, and what the player has been shown already.</summary>
public sealed partial class UserInfo
{
    /// <summary>Whoever changes it saves it.</summary>
    public ClientUserData LocalUserData { get; set; } = new();

    /// <summary>
    /// An account counts as present once it has a name.
    /// </summary>
    public bool IsUserData() => LocalUserData.AccountName.Length > 0;

    public void LoadUserData()
    {
        // File makes a new object at each access, so the variable keeps Load and IsDamaged on the
        // same one.
        var file = File;
        // When nothing could be loaded, the data already in memory stays, so LocalUserData does
        // not become null here.
        LocalUserData = file.Load() ?? LocalUserData;
        // Asked after the assignment, so the message depends on what was loaded: with an account
        // name it is AccountRestored, without one AccountLost.
        if (file.IsDamaged)
            StartTroubles.Add(IsUserData() ? StringsHelper.Message.AccountRestored : StringsHelper.Message.AccountLost);
    }

    /// <summary>Who could not be told would lose the account with the end of the game: a guest has no other way back to it.</summary>
    public void SaveUserData()
    {
        // The method hands itself over as the callback, so a repeated attempt that fails asks for
        // room again.
        if (!File.Save(LocalUserData))
            shell.AskForRoom(shell.DataFolder, SaveUserData);
    }

    /// <summary>For an account that the servers don't know any more: without this nobody could ever play here again.</summary>
    public void GiveUpUserData()
    {
        // The blank data is not written here; it reaches the disk with the next save.
        File.GiveUp();
        LocalUserData = new ClientUserData();
    }

    public void DeleteUserData()
    {
        // Deleting comes before saving, or the file just written would be removed again. The new
        // data is written only if it holds something unsent: 0 clears and 2 quests make 2 and are
        // saved, 0 and 0 leave no new file.
        File.Delete();
        LocalUserData = LocalUserData.MakeNext();
        if (LocalUserData.UnsentClears.Count + LocalUserData.UnsentQuests.Count > 0)
            SaveUserData();
    }

    /// <inheritdoc cref="ClientUserData.MakeAuthInfo"/>
    public AuthInfo MakeAuthInfo() => LocalUserData.MakeAuthInfo();

    public int GetCurrentChapterIndex() => LocalUserData.CurrentChapterIndex;

    /// <summary>
    /// The index is stored as given, without a range check.
    /// </summary>
    public void SetCurrentChapterIndex(int index) => Change(data => data.CurrentChapterIndex = index);

    public bool IsTutorialPickbanDone() => LocalUserData.TutorialPickbanDone;

    /// <summary>Does not save.</summary>
    public void SetTutorialPickbanDone(bool done) => LocalUserData.TutorialPickbanDone = done;

    public void SetFirstIndicatedUpgraded(bool shown) => Change(data => data.FirstIndicatedUpgraded = shown);

    public void SetFirstIndicatedSkillEquip(bool shown) => Change(data => data.FirstIndicatedSkillEquip = shown);

    public void SetFirstIndicatedSkinEquip(bool shown) => Change(data => data.FirstIndicatedSkinEquip = shown);

    public void SetFirstIndicatedArena(bool shown) => Change(data => data.FirstIndicatedArena = shown);

    public void SetFirstIndicatedLabyrinth(bool shown) => Change(data => data.FirstIndicatedLabyrinth = shown);

    public void SetFirstPostExplanation(bool shown) => Change(data => data.FirstPostExplanation = shown);

    public void SetFirstUpgradeExplanation(bool shown) => Change(data => data.FirstUpgradeExplanation = shown);

    /// <summary>
    /// Stored under First3HeroReadyExplanation, so look for that name when tracing the flag.
    /// </summary>
    public void SetFirstStageExplanation(bool shown) => Change(data => data.First3HeroReadyExplanation = shown);

    public void SetFirstLabyrinthPieceExplanation(bool shown) => Change(data => data.FirstLabyrinthPieceExplanation = shown);

    public void SetFirstReviewExposed(bool shown) => Change(data => data.FirstReviewExposed = shown);

    public void SetFirstSkillEquipExplanation(bool shown) => Change(data => data.FirstSkillEquipExplanation = shown);

    public void SetFirstRareGoodExposed(bool shown) => Change(data => data.FirstRareGoodExposed = shown);

    public void SetFirstHeroicGoodExposed(bool shown) => Change(data => data.FirstHeroicGoodExposed = shown);

    public void SetFirstLegendaryGoodExposed(bool shown) => Change(data => data.FirstLegendaryGoodExposed = shown);

    public void SetFirstNormalGoodExposed(bool shown) => Change(data => data.FirstNormalGoodExposed = shown);

    public void SetSpareItemMessageIgnored(bool ignored) => Change(data => data.SpareItemsMessageIgnored = ignored);

    /// <summary>
    /// Saves the whole of LocalUserData, even if the value is the same as before. A change made
    /// earlier without saving, as by SetTutorialPickbanDone, is written along with it.
    /// </summary>
    private void Change(Action<ClientUserData> change)
    {
        change(LocalUserData);
        SaveUserData();
    }
}
