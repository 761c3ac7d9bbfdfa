using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using EventType = Vorn.Client.AppsFlyerManager.EventType;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>The player's decks and heroes: every change is asked for at the servers, and shown when they have agreed.</summary>
public static partial class DeckControl
{
    public static OpenScreen<DeckSettingUI> DeckSettingUI { get; } = new();

    public static OpenScreen<CharacterDetailDataUI> CharacterDetailDataUI { get; } = new();

    public static OpenScreen<CharacterUpgradePopup> CharacterUpgradePopup { get; } = new();

    public static OpenScreen<SkillAdviceUI> SkillAdviceUI { get; } = new();

    /// <summary>The page on the screen. The player may not have it yet.</summary>
    public static int CurrentPageIndex
    {
        get;
        set => field = Math.Clamp(value, 0, Consts.MaxDeckIndex - 1);
    }

    private static UserInfo User => UserInfo.Instance;

    private static List<DeckInfo> Pages => User.DeckInfos;

    /// <summary>The heroes of the open page, from the first slot on.</summary>
    public static IReadOnlyList<int> CurrentPage => CurrentPageIndex < Pages.Count ? Pages[CurrentPageIndex].Characters : [];

    public static void Init() => JinterUIManager.DynamicIndication = ReserveHeroIndication;

    public static void Reset()
    {
        CurrentPageIndex = 0;
        CurrentOrderType = default;
        ReservedIndicatingHeroId = FirstHeroId;
        reservedHeroIndication = false;
    }

    // Pages

    /// <summary>The player turns to another page; one that isn't there yet begins as a copy of the first.</summary>
    public static async void OnClickPage(int index)
    {
        var before = CurrentPageIndex;
        CurrentPageIndex = index;
        Log.Trace($"[DeckControl] OnClickPage() {CurrentPageIndex}");
        AppsFlyerManager.SendEvent(EventType.DeckEditing_DeckChange, CurrentPageIndex.ToString());
        if (await MakePagesUpTo(CurrentPageIndex))
            DeckIndexAsync();
        else
            CurrentPageIndex = before;
        DeckSettingUI.Current?.Refresh();
    }

    private static async Task<bool> MakePagesUpTo(int index)
    {
        if (Pages is not [var first, ..])
            return false;

        var made = new List<DeckInfo>();
        for (var next = Pages.Count; next <= index; next++)
        {
            var page = new DeckInfo { Index = next, Characters = [.. first.Characters] };
            if (await Servers.Ask(new SetUpDeck(page), "[DeckControl] OnClickSelectPageAsync() request : ") is null)
                return false;
            made.Add(page);
        }

        Pages.AddRange(made);
        return true;
    }

    /// <summary>The page that the player has open is the one that fights, also when the game ends here.</summary>
    public static async void DeckIndexAsync()
    {
        var index = CurrentPageIndex;
        if (await Servers.AskQuietly(new SaveDeckIndex(index)) is null)
        {
            Log.Trace("[DeckControl] DeckIndexAsync() response : False");
            return;
        }

        if (User.DeckIndex == index)
            return;

        User.DeckIndex = index;
        if (MainControl.MainScene?.MainSceneUI.Current is not { } lobby)
            return;

        // The player was quicker than the servers.
        lobby.UserInformationUI.Refresh();
        lobby.ShowHeroes();
    }

    // Heroes on a page

    public static bool IsValidateCharacter(int characterTemplateId) => CurrentPage.Contains(characterTemplateId);

    /// <summary>A hero from the list takes the place of another one.</summary>
    public static void DropDeckItem(int characterID, int slotIndex)
    {
        if (IsValidateCharacter(characterID))
        {
            AppsFlyerManager.SendEvent(EventType.DeckEditing_HeroChange_fail);
            Prompts.Tell(Message.DuplicatedHeroInDeck);
            return;
        }

        ChangePage(heroes =>
        {
            if (slotIndex < heroes.Count)
                heroes[slotIndex] = characterID;
            else
                heroes.Add(characterID);
        });
    }

    /// <summary>Two heroes of the page swap their places. Onto an empty place the hero moves to the end.</summary>
    public static void SwapDeckItems(int fromSlotIndex, int slotIndex)
    {
        if (fromSlotIndex == slotIndex)
            return;

        ChangePage(heroes =>
        {
            var dragged = heroes[fromSlotIndex];
            if (slotIndex < heroes.Count)
            {
                heroes[fromSlotIndex] = heroes[slotIndex];
                heroes[slotIndex] = dragged;
            }
            else
            {
                heroes.RemoveAt(fromSlotIndex);
                heroes.Add(dragged);
            }
        });
    }

    private static async void ChangePage(Action<List<int>> change)
    {
        var index = CurrentPageIndex;
        if (index >= Pages.Count)
            return;

        var page = new DeckInfo { Index = Pages[index].Index, Characters = [.. Pages[index].Characters] };
        change(page.Characters);
        if (await Servers.Ask(new SetUpDeck(page), "[DeckControl] OnDropItemAsync() request : ") is null)
            return;

        SoundManager.Instance.SoundPlayer.EquipHero.Play();
        Pages[index] = page;
        OutGameTutorialControl.CloseTutorialChangeCharacter();
        DeckSettingUI.Current?.ShowMovedHeroes();
    }
}
