using System.Collections;
using Vorn.Engine;
using Vorn.Engine.Views;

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

    /// <summary>What the scene shows is over at midnight, such as a war or the quests. Whoever is here then is led back to the lobby.</summary>
    public virtual bool EndsWithDay => false;

    protected override void OnEnabled()
    {
        if (isAwake)
            return;

        isAwake = true;
        Steps.Trace(this, "AwakeScene");
        AwakeScene();
    }

    protected override void OnFirstShown() => JinterCoroutiner.StartCoroutine(CheckApplicationStart());

    protected override void OnDestroyed()
    {
        if (!Game.Root.Active)
            return; // the game ends, and all its screens with it

        Steps.Trace(this, "DestroyScene");
        DestroyScene();
        JinterUIManager.CloseScreens();
    }

    private IEnumerator CheckApplicationStart()
    {
        while (true)
        {
            switch (ApplicationManager.State.Current)
            {
                case E_JinterStateType.Done:
                    Steps.Trace(this, "ShowScene");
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
