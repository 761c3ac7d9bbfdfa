using Vorn.Client.Framework;

namespace Vorn.Client.Tests.Framework;

public sealed class FirstCallsTests
{
    /// <summary>In the game an exception there would end it.</summary>
    [Fact]
    public void All_of_the_client_can_be_compiled_ahead() => Assert.InRange(FirstCalls.CompileAll(), 1000, int.MaxValue);
}
