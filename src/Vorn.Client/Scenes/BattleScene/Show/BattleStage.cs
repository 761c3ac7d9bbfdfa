using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine.Sound;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>What everything that shows the battle works with.</summary>
public sealed class BattleStage
{
    public BattleStage(BattleManager session, UIManager hud, MainLayer field)
    {
        (Session, Hud, Field) = (session, hud, field);
        Timeline = new BattleTimeline(Units);
    }

    public static SoundPlayer Sounds => SoundManager.Instance.SoundPlayer;

    public BattleManager Session { get; }

    public UIManager Hud { get; }

    public MainLayer Field { get; }

    public BattleUnits Units { get; } = new();

    public SkillEventQueue Events { get; } = new();

    public BattleTimeline Timeline { get; }

    public EventPlayTimes Times { get; } = FieldSettings.Instance.EventPlayTimes;

    /// <summary>The camera has settled after a move.</summary>
    public Action? OnCompletedSetFocusAction { get; set; }

    public void FocusCamera() => Field.SetFocusAction(Units.Allies, Units.Enemies, OnCompletedSetFocusAction);

    public void ShowResisted(UnitData unitData) =>
        Hud.ShowCommonFloatingText(unitData, StringsHelper.GetMessage(StringsHelper.Message.Resisted), 0, Colours.Enemy);

    /// <summary>Whoever gets the same thing a moment later shares the sound of the first.</summary>
    public static void PlayForAll(AudioSource? sound)
    {
        if (sound is { IsPlaying: false })
            sound.Play();
    }
}
