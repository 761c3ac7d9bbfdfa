using System.Collections;
using Vorn.Engine;

namespace Vorn.Client.Framework;

/// <summary>A scene of the lobby's kind. It shows itself as soon as the application has started.</summary>
public abstract class BaseScene : Node
{
    private bool isAwake;

    protected BaseScene() => this.Stretched();

    /// <summary>The scene has just been made.</summary>
    protected virtual void AwakeScene()
    {
    }

    protected virtual void ShowScene()
    {
    }

    protected virtual void HideScene()
    {
    }

    protected virtual void DestroyScene()
    {
    }

    /// <summary>
    /// Midnight has passed, and the player is at leisure: said every second until another login. What is over with its day leads back to
    /// the lobby here. Everything else can wait for the player.
    /// </summary>
    public virtual void EndDay()
    {
    }

    protected override void OnEnabled()
    {
        if (isAwake)
            return;

        isAwake = true;
        AwakeScene();
    }

    protected override void OnFirstShown() => JinterCoroutiner.StartCoroutine(CheckApplicationStart());

    protected override void OnDestroyed()
    {
        if (Game.Root.Active) // else the game ends, and all its screens with it
            DestroyScene();
    }

    private IEnumerator CheckApplicationStart()
    {
        while (true)
        {
            switch (ApplicationManager.State.Current)
            {
                case E_JinterStateType.Done:
                    ShowScene();
                    yield break;
                case E_JinterStateType.None:
                    ApplicationManager.Instance.Init();
                    break;
            }

            yield return null;
        }
    }
}
