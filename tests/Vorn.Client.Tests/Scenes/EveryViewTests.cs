/*
 * Opens each view that is marked with a path, closes it and does so again, since the second
 * opening reuses a pooled view. The paths come from reflection, so a new view is tested without a
 * change here. Alerts are switched off through a static flag that Dispose has to reset.
 */
using System.Reflection;
using Vorn.Client.Framework;
using Vorn.Engine.Views;

namespace Vorn.Client.Tests.Scenes;

public sealed class EveryViewTests : IDisposable
{
    /// <summary>Some of them say at once that they miss their server.</summary>
    public EveryViewTests() => JinterUIManager.IgnoreAlert = true;

    public void Dispose() => JinterUIManager.IgnoreAlert = false;

    public static TheoryData<string> Views =>
    [
        .. typeof(UIItem).Assembly.GetTypes()
            .Where(static type => type.IsSubclassOf(typeof(UIItem)) && type.GetCustomAttribute<ViewAttribute>() is not null)
            .Select(static type => type.GetCustomAttribute<ViewAttribute>()!.Path),
    ];

    /// <summary>The second time it comes from the pool.</summary>
    [Theory]
    [MemberData(nameof(Views))]
    public void It_opens_and_closes_twice(string path)
    {
        using var client = new ClientScreen();
        for (var time = 0; time < 2; time++)
        {
            var view = JinterUIManager.ShowPopup(path);
            Assert.NotNull(view);
            client.Screen.StepSeconds(0.5);
            Assert.True(view.ActiveInTree);
            // Such a view must keep what lies behind it out of reach; the list names whatever a
            // click still gets to.
            if (view.TransitionType == TransitionType.Animation) // is a popup in the game, too
                Assert.Empty(PopupSurface.FindReached(client.Screen, view));
            JinterUIManager.Close(view);
            client.Screen.StepSeconds(0.5);
            Assert.False(view.ActiveInTree);
            Assert.Equal(0, JinterUIManager.PopupCount);
        }
    }
}
