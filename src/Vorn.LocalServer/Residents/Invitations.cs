using System.Collections.Concurrent;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;

namespace Vorn.LocalServer.Residents;

/// <summary>Parties to which residents have invited in the chat. There is one only when somebody comes.</summary>
internal sealed class Invitations(IRandomGenerator random, TimeProvider clock)
{
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(3);

    private readonly ConcurrentDictionary<int, (GameMode Mode, string Host, DateTimeOffset Until)> open = new();

    /// <summary>The code with which others come in.</summary>
    public int Add(GameMode mode, string host)
    {
        foreach (var (old, invitation) in open)
        {
            if (invitation.Until < clock.GetUtcNow())
                open.TryRemove(old, out _);
        }

        int code;
        do
        {
            code = random.GetRandom(100_000, 1_000_000);
        }
        while (!open.TryAdd(code, (mode, host, clock.GetUtcNow() + Patience)));

        return code;
    }

    /// <summary>Who has invited under this code. Null when it is too late, or somebody was quicker.</summary>
    public string? Take(int code, GameMode mode) =>
        open.TryGetValue(code, out var invitation) && invitation.Mode == mode && invitation.Until >= clock.GetUtcNow() && open.TryRemove(code, out _)
            ? invitation.Host
            : null;
}
