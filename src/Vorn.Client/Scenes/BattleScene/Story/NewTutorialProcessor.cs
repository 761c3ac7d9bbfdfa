using Vorn.Client.Framework;

namespace Vorn.Client.Scenes.BattleScene;

public sealed class NewTutorialProcessor : PlayerSingleton<NewTutorialProcessor>
{
    public void End()
    {
    }
}
