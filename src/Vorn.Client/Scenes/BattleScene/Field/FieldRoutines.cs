using System.Collections;
using Vorn.Client.Framework;
using Vorn.Engine;

namespace Vorn.Client.Scenes.BattleScene.Field;

internal static class FieldRoutines
{
    /// <summary>Runs frame by frame, for as long as the node lives: a scene that closes takes its shots and numbers with it.</summary>
    public static JinterCoroutiner Run(this Node owner, IEnumerator routine)
    {
        return JinterCoroutiner.StartCoroutine(WhileAlive(owner, routine));

        static IEnumerator WhileAlive(Node owner, IEnumerator routine)
        {
            while (owner.IsAlive && routine.MoveNext())
            {
                if (routine.Current is IEnumerator part and not IJinterCoroutine)
                {
                    // Parts that have nothing to wait for cost no frame.
                    for (var steps = WhileAlive(owner, part); steps.MoveNext();)
                        yield return steps.Current;
                }
                else
                {
                    yield return routine.Current;
                }
            }
        }
    }
}
