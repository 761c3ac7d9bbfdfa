/*
 * Decides when each of the four lessons is shown, opens it and remembers that it was seen. The
 * IsTutorial methods check the conditions, add the screen, store it in its OpenScreen and call
 * Setup; the Close methods end it and write its key to the device's preferences. The deck lesson
 * has to be done before the one on changing heroes, and the hero lesson before the one on changing
 * skills.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Engine.Platform;

namespace Vorn.Client;

/// <summary>What explains the deck and the heroes to a new player, each thing once on a computer.</summary>
public static class OutGameTutorialControl
{
    /// <summary>
    /// These four strings are the keys in the stored preferences. Changing one makes players see
    /// that lesson again.
    /// </summary>
    public const string TUTORIAL_DECK = "TutorialDeck";
    public const string TUTORIAL_CHARACTER = "TutorialCharacter";
    public const string TUTORIAL_CHANGE_CHARACTER = "TutorialChangeCharacter";
    public const string TUTORIAL_CHANGE_SKILL = "TutorialChangeSkill";

    /// <summary>With fewer there is nobody to change for.</summary>
    private const int OWN_CHARACTER = 7;

    public static OpenScreen<OutGameTutorialDeckUI> OutGameTutorialDeckUI { get; } = new();

    public static OpenScreen<OutGameTutorialCharacterUI> OutGameTutorialCharacterUI { get; } = new();

    public static OpenScreen<OutGameTutorialChangeCharacterUI> OutGameTutorialChangeCharacterUI { get; } = new();

    public static OpenScreen<OutGameTutorialChangeSkillUI> OutGameTutorialChangeSkillUI { get; } = new();

    private static Preferences Preferences => Device.Current.Preferences;

    private static bool IsDone(string lesson) => Preferences.GetInt(lesson) != 0;

    /// <summary>
    /// While the interface is already pointing at something, a lesson isn't started; it stays due
    /// for the next call.
    /// </summary>
    private static bool IsDue(string lesson) => !IsDone(lesson) && !JinterUIManager.IsPointing;

    /// <summary>
    /// Despite its name it returns no answer: it opens the lesson if it is due, and otherwise does
    /// nothing.
    /// </summary>
    public static void IsTutorialDeck()
    {
        if (!IsDue(TUTORIAL_DECK))
            return;

        OutGameTutorialDeckUI.Current = JinterUIManager.AddAbsoluteUI<OutGameTutorialDeckUI>();
        OutGameTutorialDeckUI.Current!.Setup();
    }

    public static void IsTutorialCharacter()
    {
        if (!IsDue(TUTORIAL_CHARACTER))
            return;

        OutGameTutorialCharacterUI.Current = JinterUIManager.AddAbsoluteUI<OutGameTutorialCharacterUI>();
        OutGameTutorialCharacterUI.Current!.Setup();
    }

    public static void IsTutorialChangeCharacter()
    {
        // With 6 heroes nothing happens, with 7 the lesson can start.
        if (!IsDone(TUTORIAL_DECK) || !IsDue(TUTORIAL_CHANGE_CHARACTER) || UserInfo.Instance.CharacterUpgradedDatas.Count < OWN_CHARACTER)
            return;

        OutGameTutorialChangeCharacterUI.Current = JinterUIManager.AddAbsoluteUI<OutGameTutorialChangeCharacterUI>();
        OutGameTutorialChangeCharacterUI.Current!.Setup();
    }

    /// <param name="onComplete">Only when there is something to explain: the skills have to be seen for it.</param>
    public static void IsTutorialChangeSkill(CharacterUpgradedData characterData, Action onComplete)
    {
        // Beyond the two lesson checks, the hero must have a skill that can be equipped, else
        // there would be nothing to drag.
        if (!IsDone(TUTORIAL_CHARACTER) || !IsDue(TUTORIAL_CHANGE_SKILL) || !DeckControl.IsEquippableSkill(characterData))
            return;

        OutGameTutorialChangeSkillUI.Current = JinterUIManager.AddAbsoluteUI<OutGameTutorialChangeSkillUI>();
        OutGameTutorialChangeSkillUI.Current!.Setup();
        // Reached only once the lesson stands, so a caller can't count on being called back.
        onComplete();
    }

    public static void CloseTutorialDeck() => Close(OutGameTutorialDeckUI, TUTORIAL_DECK);

    public static void CloseTutorialCharacter() => Close(OutGameTutorialCharacterUI, TUTORIAL_CHARACTER);

    public static void CloseTutorialChangeCharacter() => Close(OutGameTutorialChangeCharacterUI, TUTORIAL_CHANGE_CHARACTER);

    public static void CloseTutorialChangeSkill() => Close(OutGameTutorialChangeSkillUI, TUTORIAL_CHANGE_SKILL);

    private static void Close(OpenScreen lesson, string name)
    {
        // A lesson that isn't open is not marked, so closing one that was never shown leaves it
        // due.
        if (!lesson.IsOpen)
            return;

        lesson.Close();
        // Written on closing, not on opening: a lesson that is cut off before that comes again.
        Preferences.SetInt(name, 1);
    }
}
