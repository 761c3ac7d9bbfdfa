using Vorn.Client.Framework;
using Vorn.Client.UI;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>What went wrong with the player's files before there was a screen to tell it on.</summary>
[ProgramWide]
public static class StartTroubles
{
    private static readonly Queue<(Message Message, object[] Values)> Untold = [];

    /// <summary>Another window has the player's files open: two would overwrite each other's account.</summary>
    public static bool IsOpenElsewhere { get; set; }

    /// <summary>For tests.</summary>
    public static void Reset()
    {
        Untold.Clear();
        IsOpenElsewhere = false;
    }

    public static void Add(Message message, params object[] values) => Untold.Enqueue((message, values));

    /// <summary>One after the other, until the player has read them all. False when the game ends instead of going on.</summary>
    public static async Task<bool> TellAsync()
    {
        if (IsOpenElsewhere)
        {
            await TellAsync(Message.PlayedElsewhere);
            ApplicationManager.Instance.Quit();
            return false;
        }

        while (Untold.TryDequeue(out var trouble))
            await TellAsync(trouble.Message, trouble.Values);
        return true;
    }

    private static async Task TellAsync(Message message, params object[] values)
    {
        await Task.Run(JsonLoader.InitializeJsonData); // their texts
        var read = new TaskCompletionSource();
        Prompts.Tell(StringsHelper.GetMessage(message, values), read.SetResult);
        await read.Task;
    }
}
