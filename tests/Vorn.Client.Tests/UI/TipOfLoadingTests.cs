/*
 * Hides a loading tip and then refreshes it, stepping the screen before each look at its texts,
 * which number one, then none, then one again.
 */
using Vorn.Client.UI;
using Vorn.Engine;

namespace Vorn.Client.Tests.UI;

public sealed class TipOfLoadingTests
{
    [Fact]
    public void A_hidden_tip_comes_back_with_the_next_one()
    {
        using var client = new ClientScreen();
        var tip = new TipOfLoading();
        client.Screen.Game.Root.Add(tip.At(140, 300, 1000, 120));
        client.Screen.Step();
        Assert.NotEmpty(Assert.Single(client.Screen.Texts));

        tip.SetActiveTip(false);
        client.Screen.Step();
        Assert.Empty(client.Screen.Texts);

        tip.RefreshTip();
        client.Screen.Step();
        client.SavePng("tip-of-loading");
        Assert.Single(client.Screen.Texts);
    }
}
