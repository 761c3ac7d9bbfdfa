using Vorn.Client.Framework;

namespace Vorn.Client;

/// <summary>The place from which a war is fought. Everybody comes back here: from a battle, from the item set-up, from the decks.</summary>
public abstract class WarLobbyScene<TLobby>(SceneType type) : BaseScene where TLobby : WarLobbyUI
{
    protected abstract WarLobbyControl Control { get; }

    protected override void AwakeScene() => JinterSceneManager.SetCurrentScene(type);

    protected override void ShowScene()
    {
        SoundManager.Instance.MusicPlayer.PlayMainBGM();
        Control.ShowLobby(JinterUIManager.AddUI<TLobby>());
    }

    protected override void DestroyScene() => Control.Dispose();

    /// <summary>Whoever comes from the last battle of the day hears first how it went.</summary>
    public override bool EndsWithDay => !Control.HasNotice;
}

[Scene(SceneType.ClanWarLobbyScene)]
public sealed class ClanWarLobbyScene() : WarLobbyScene<ClanWarLobbyUI>(SceneType.ClanWarLobbyScene)
{
    protected override WarLobbyControl Control => ClanWarLobbyControl.Instance;
}

[Scene(SceneType.ClanRankWarLobbyScene)]
public sealed class ClanRankWarLobbyScene() : WarLobbyScene<ClanRankWarLobbyUI>(SceneType.ClanRankWarLobbyScene)
{
    protected override WarLobbyControl Control => ClanRankWarLobbyControl.Instance;
}
