using Vorn.Client.Framework;
using Vorn.Client.UI;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>What went wrong with the player's files before there was a screen to tell it on.</summary>
[ProgramWide]
public static class StartTroubles
{
    private static readonly Queue<(Message Message, object[] Values)> Untold = [];

    /// <summary>For tests.</summary>
    public static void Reset() => Untold.Clear();

    public static void Add(Message message, params object[] values) => Untold.Enqueue((message, values));

    /// <summary>One after the other. Ends when the player has read them all.</summary>
    public static async Task TellAsync()
    {
        while (Untold.TryDequeue(out var trouble))
        {
            await Task.Run(JsonLoader.InitializeJsonData); // their texts
            var read = new TaskCompletionSource();
            Prompts.Tell(StringsHelper.GetMessage(trouble.Message, trouble.Values), read.SetResult);
            await read.Task;
        }
    }
}
