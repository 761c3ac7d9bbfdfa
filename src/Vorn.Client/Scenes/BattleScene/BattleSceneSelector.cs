/*
 * Picks the battle scene once, while the node is being built, and adds it as a child. The
 * constructor reads the current game and deck match from BattleManager, Choose turns them into a
 * kind, and Make creates the scene for it. Make also looks at BattleLauncher.Watched, so the kind
 * alone does not settle the scene.
 */
using ClientDataContainer;
using GameContents.Battle;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Engine;

namespace Vorn.Client.Scenes.BattleScene;

public enum BattleSceneKind { Tutorial, Story, Network, OneRound, AutoSetting, Local }

/// <summary>Opens the battle scene that fits the session's game.</summary>
[Scene(SceneType.BattleScene)]
public sealed class BattleSceneSelector : Node
{
    /// <summary>From this account level on, the first stage is fought like any other.</summary>
    private const int ExperiencedLevel = 5;

    public BattleSceneSelector()
    {
        this.Stretched();
        Add(Make(Choose(BattleManager.Instance.GameManager, BattleManager.Instance.DeckMatch is not null)));
    }

    public static bool IsNetworkPlaying() => BattleManager.Instance.GameManager?.GetNetworkType() == NetworkType.Network;

    /// <summary>
    /// The first matching arm wins, so order matters: null goes first because later arms call into
    /// the game, and lessons and story outrank the network type. Lesson 1 gives Tutorial at account
    /// level 4 but Story at level 5; lesson 2 gives Tutorial at either.
    /// </summary>
    internal static BattleSceneKind Choose(GameManager? game, bool isDeckMatch = false) => game switch
    {
        null => isDeckMatch ? BattleSceneKind.OneRound : BattleSceneKind.Local,
        { Lesson: 1 } when AccountLevel >= ExperiencedLevel => BattleSceneKind.Story,
        { Lesson: > 0 } => BattleSceneKind.Tutorial,
        { GameMode: GameMode.PVEStory } => BattleSceneKind.Story,
        _ when game.GetNetworkType() == NetworkType.Network => BattleSceneKind.Network,
        _ when isDeckMatch => BattleSceneKind.OneRound,
        { GameMode: GameMode.PVPAutoSetting } => BattleSceneKind.AutoSetting,
        _ => BattleSceneKind.Local,
    };

    private static int AccountLevel => AccountLevelHelper.Instance.GetAccountLevel(UserInfo.Instance.CharacterUpgradedDatas);

    /// <summary>
    /// Network and OneRound stand above the Watched test and keep their scenes; a watched battle of
    /// another kind becomes a LocalBattleScene.
    /// </summary>
    private static BaseBattleScene Make(BattleSceneKind kind) => kind switch
    {
        BattleSceneKind.Network => new NetworkBattleScene(),
        BattleSceneKind.OneRound => new OneRoundBattleScene(),
        _ when BattleLauncher.Watched is not null => new LocalBattleScene(),
        BattleSceneKind.AutoSetting => new AutoSettingBattleScene(),
        BattleSceneKind.Tutorial => new NewTutorialBattleScene(),
        BattleSceneKind.Story => new StoryBattleScene(),
        _ => new LocalBattleScene(),
    };
}
