/*
 * Opens the capture scene, puts a hero through several poses and checks the saved picture for its
 * name, its size and the absence of the tools.
 */
using SkiaSharp;
using Vorn.Client.Framework;

namespace Vorn.Client.Tests.Scenes.Admin;

public class CaptureTests
{
    [Fact]
    public void A_hero_is_taken_without_the_tools()
    {
        using var client = new ClientScreen();
        JinterSceneManager.LoadScene(SceneType.CaptureScene);
        client.Screen.StepSeconds(1);
        client.Screen.Click("Next");
        foreach (var pose in new[] { "Dead", "Damage", "Stun" })
        {
            client.Screen.Click(pose);
            client.Screen.StepSeconds(1.5);
        }

        client.SavePng("capture"); // now its pictures are loaded
        // The new size must show in the saved file, which is expected to measure 1920 by 1080.
        client.Screen.Game.Resize(1920, 1080);
        client.Screen.Click("Capture");

        var file = Assert.Single(Directory.GetFiles(Capture.Folder));
        Assert.Matches(@"\d{4}-\d\d-\d\d_\d\d-\d\d-\d\d\.png$", file);
        using var picture = SKBitmap.Decode(file);
        Assert.Equal((1920, 1080), (picture.Width, picture.Height));
        // At this size the second point is 1820, 1020. It must have the colour of the corner,
        // which is taken as background.
        Assert.Equal(picture.GetPixel(5, 5), picture.GetPixel(picture.Width - 100, picture.Height - 60)); // where the button was
        // Some pixel must differ from the background, or an empty picture would pass as well.
        Assert.Contains(picture.Pixels, pixel => pixel != picture.GetPixel(5, 5));
    }
}
