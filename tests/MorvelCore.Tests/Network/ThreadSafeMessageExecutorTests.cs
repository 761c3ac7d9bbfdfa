/*
 * Checks the order in which ThreadSafeMessageExecutor runs posted jobs when one throws and another
 * calls Run itself. The queue is static, so Clear must come first to drop what other tests left.
 */
using MorvelCore.Network;
using MorvelUtils.Log;

namespace MorvelCore.Tests.Network;

public sealed class ThreadSafeMessageExecutorTests
{
    [Fact]
    public void Neither_a_message_that_fails_nor_one_that_asks_for_the_others_changes_their_order()
    {
        using var log = LogCapture.Start();
        var handled = new List<string>();
        ThreadSafeMessageExecutor.Clear();
        ThreadSafeMessageExecutor.Post(static () => throw new InvalidOperationException("Oops"));
        ThreadSafeMessageExecutor.Post(() =>
        {
            ThreadSafeMessageExecutor.Post(() => handled.Add("posted by the first"));
            // This inner Run must not start "second", which would then come before "first". The
            // job posted just above waits behind "second" and is still handled by the outer Run.
            ThreadSafeMessageExecutor.Run();
            handled.Add("first");
        });
        ThreadSafeMessageExecutor.Post(() => handled.Add("second"));

        ThreadSafeMessageExecutor.Run();

        Assert.Equal(["first", "second", "posted by the first"], handled);
        Assert.Contains(log.Lines, static line => line.Line.Contains("Oops"));
    }
}
