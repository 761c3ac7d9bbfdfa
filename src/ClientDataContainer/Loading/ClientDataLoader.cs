using MorvelUtils.Framework;

namespace Vorn.Client;

/// <summary>Touching the instance brings the texts in; the start screen loads the rest.</summary>
public sealed class ClientDataLoader : Singleton<ClientDataLoader>
{
    public ClientDataLoader() => BackupStringLoader.Load();

    public bool IsLoaded { get; set; }

    public void Activate() => IsLoaded = true;

    public void Reload()
    {
    }
}
