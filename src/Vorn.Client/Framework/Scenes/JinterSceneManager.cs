using System.Reflection;
using MorvelUtils.Log;
using Vorn.Engine;

namespace Vorn.Client.Framework;

/// <summary>The client's scenes. The value's name is the name of the scene.</summary>
public enum SceneType
{
    None = 0,
    InitScene = 1,
    MainScene = 2,
    DeckSettingScene = 3,
    BattleScene = 4,
    BattleResultScene = 5,
    WaitingBattleScene = 6,
    SampleTeamScene = 7,
    PickbanScene = 8,
    StoryScene = 9,
    ReadyScene = 10,
    ClanWarLobbyScene = 11,
    ClanRankWarScene = 12,
    ClanRankWarResultScene = 13,
    ClanRankWarLobbyScene = 14,
    DummyClientScene = 15,
    CaptureScene = 16,
}

/// <summary>Marks the node that is the scene.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class SceneAttribute(SceneType type) : Attribute
{
    public SceneType Type { get; } = type;
}

/// <summary>Switches scenes and remembers where the player came from.</summary>
public static class JinterSceneManager
{
    private static readonly Lazy<Dictionary<SceneType, Type>> Scenes = new(static () =>
        typeof(JinterSceneManager).Assembly.GetTypes()
            .Where(static type => type.GetCustomAttribute<SceneAttribute>() is not null)
            .ToDictionary(static type => type.GetCustomAttribute<SceneAttribute>()!.Type));

    [ProgramWide]
    private static readonly List<Node> AddedScenes = [];

    [ProgramWide]
    private static Node? openScene;

    /// <summary>Changes when a scene that records itself wakes, not when it is asked for.</summary>
    public static SceneType CurrentSceneType
    {
        get;
        set
        {
            if (field == value)
                return;

            PreviousSceneType = field;
            field = value;
        }
    }

    public static SceneType PreviousSceneType { get; set; }

    /// <summary>One scene fades into the next. Without a window nobody waits for pictures, so it is off there.</summary>
    [ProgramWide]
    public static bool HasCurtain { get; set; }

    /// <summary>The node of the open scene.</summary>
    public static Node? OpenScene => openScene;

    public static bool Exists(SceneType sceneType) => Scenes.Value.ContainsKey(sceneType);

    public static void SetCurrentScene(SceneType sceneType) => CurrentSceneType = sceneType;

    /// <summary>Returns at once: the old scene still lives until the next frame begins.</summary>
    public static void LoadScene(SceneType sceneType) => Game.Current.SwitchScene(() => Open(sceneType));

    public static void LoadSceneAsync(SceneType sceneType, Action? callback = null) =>
        Game.Current.SwitchScene(Told(() => Open(sceneType), callback));

    /// <summary>Beside the open ones. The next scene that is loaded takes the place of all.</summary>
    public static void AddSceneAsync(SceneType sceneType, Action? callback = null) => Game.Current.AddScene(Told(() =>
    {
        if (!CanMake(sceneType))
            return;

        var scene = Make(sceneType);
        AddedScenes.Add(scene);
        scene.SiblingIndex = AddedScenes.Count; // over the open ones, which fill the screen
    }, callback));

    private static Action Told(Action load, Action? callback)
    {
        var loading = new SceneLoading();
        JinterCoroutiner.StartCoroutine(loading, _ => callback?.Invoke());
        return () =>
        {
            load();
            loading.IsDone = true;
        };
    }

    private static void Open(SceneType sceneType)
    {
        if (!CanMake(sceneType))
            return;

        if (HasCurtain)
            SceneCurtain.Hang(isFirst: openScene is null);
        AddedScenes.ForEach(static scene => scene.Destroy());
        AddedScenes.Clear();
        openScene?.Destroy();
        openScene = Make(sceneType);
    }

    private static bool CanMake(SceneType sceneType)
    {
        if (!Exists(sceneType))
            Log.Error($"There is no scene {sceneType}");
        return Exists(sceneType);
    }

    private static Node Make(SceneType sceneType)
    {
        var scene = (Node)Activator.CreateInstance(Scenes.Value[sceneType])!;
        scene.Name = sceneType.ToString();
        Game.Current.Root.Add(scene);
        scene.SiblingIndex = 0; // under the screens and popups
        Game.Current.Pointer.Introduce(scene, isUnasked: false);
        return scene;
    }

    public static void Reset()
    {
        CurrentSceneType = SceneType.None;
        PreviousSceneType = SceneType.None;
    }

    private sealed class SceneLoading : IAsyncOperation
    {
        public bool IsDone { get; set; }
    }
}
