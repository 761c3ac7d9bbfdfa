namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>The player has rolled for a companion: the lessons count it.</summary>
public sealed class RollDiceEvent : UiEvent
{
    public int SelectedCharacter { get; set; }

    public int Index { get; set; }
}
