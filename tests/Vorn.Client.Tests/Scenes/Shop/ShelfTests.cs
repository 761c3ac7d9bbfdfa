/*
 * Opens the daily page of the shop in each language, with an empty account and no login, and
 * scrolls along it while collecting unreadable texts. They are asserted together at the end, so
 * one run names them all.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Network.Player;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Tests.Scenes.Shop;

public sealed class ShelfTests
{
    [Theory]
    [ClassData(typeof(Languages))]
    public void Everything_on_the_shelves_can_be_read(string language)
    {
        using var client = new ClientScreen(language);
        UserInfo.Instance.LocalUserData = new ClientUserData();
        UserInfo.Instance.SetUser(new LoginResponse());
        ShopControl.Open(ShopPage.Daily);
        client.Screen.StepSeconds(0.5);
        var faults = new SortedSet<string>();
        var contents = client.Screen.Game.Root.Descendants().OfType<ScrollArea>().Single(static area => area.ActiveInTree);
        // Each stop overlaps the one before by 200, so goods cut by the edge are seen whole at the
        // next. Without anything to scroll there is a single stop at 0.
        for (var place = 0f; place <= contents.MaxOffset; place += contents.Width - 200)
        {
            contents.Offset = place;
            client.Screen.Step(2);
            client.SavePng($"shop/{language}-{place}");
            faults.UnionWith(TextFaults.Find(client.Screen));
        }

        Assert.Empty(faults);
    }
}
