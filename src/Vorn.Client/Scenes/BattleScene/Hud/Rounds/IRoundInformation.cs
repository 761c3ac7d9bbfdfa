namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>The panel that tells how far the game is.</summary>
public interface IRoundInformation
{
    void SetRoundText(string text);

    void SetTurnText(string text);

    /// <param name="round">From 0.</param>
    void SetRound(int round);

    void Show();
}
