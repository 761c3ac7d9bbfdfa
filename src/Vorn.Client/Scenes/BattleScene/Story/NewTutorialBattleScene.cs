namespace Vorn.Client.Scenes.BattleScene;

public sealed class NewTutorialBattleScene : StoryBattleScene;
