/*
 * Tests what a Device keeps in its folder, which addresses it opens and which picture data it
 * reads. A restart is played by making another Device over the same temporary folder. Launcher
 * stands in where an address would really be opened.
 */
using SkiaSharp;
using Vorn.Engine.Platform;
using Xunit;

namespace Vorn.Engine.Tests.Platform;

public sealed class DeviceTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("vorn").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void Choices_and_the_installations_id_survive_a_restart_and_a_damaged_file()
    {
        var first = new Device(folder);
        first.Preferences.SetFloat("volume", 0.25f);
        first.Preferences.SetInt("page", 3);
        var id = first.UniqueId;

        var second = new Device(folder);
        Assert.Equal((0.25f, 3, id), (second.Preferences.GetFloat("volume", 1), second.Preferences.GetInt("page"), second.UniqueId));
        second.Preferences.DeleteKey("page");
        // The key is gone for a new device too, so the given default comes back.
        Assert.Equal(9, new Device(folder).Preferences.GetInt("page", 9));

        // JSON that breaks off in the middle. The page is 3 again although it was deleted, because
        // the state before that deletion is what is restored.
        File.WriteAllText(Path.Combine(folder, "preferences.json"), "{ \"volume\": ");
        var third = new Device(folder).Preferences;
        Assert.Equal((0.25f, 3), (third.GetFloat("volume", 1), third.GetInt("page"))); // as before the last change
    }

    [Theory]
    [InlineData("https://example.com/terms?a=1", true)]
    [InlineData("mailto:help@example.com", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("/usr/bin/something", false)]
    [InlineData("javascript:alert(1)", false)]
    [InlineData("", false)]
    public void Only_pages_and_mails_are_opened(string address, bool isOpened)
    {
        var device = new Launcher(folder);
        Assert.Equal(isOpened, device.OpenUrl(address));
        Assert.Equal(isOpened ? [address] : [], device.Opened);
    }

    [Fact]
    public void Pictures_from_the_net_are_read_when_they_are_some()
    {
        using var drawn = SKImage.Create(new SKImageInfo(3, 2));
        using var read = Device.DecodePicture(Device.EncodePng(drawn));
        Assert.Equal((3, 2), (read!.Width, read.Height));
        Assert.Null(Device.DecodePicture("<html>not found</html>"u8));
        // Only 20000 pixels in all, so it is the width that is refused and not the amount of data.
        using var huge = SKImage.Create(new SKImageInfo(20000, 1));
        Assert.Null(Device.DecodePicture(Device.EncodePng(huge)));
    }

    /// <summary>
    /// Notes the address instead of opening it and reports success, so a false from OpenUrl means
    /// that Launch was not reached.
    /// </summary>
    private sealed class Launcher(string folder) : Device(folder)
    {
        public List<string> Opened { get; } = [];

        protected override bool Launch(string address)
        {
            Opened.Add(address);
            return true;
        }
    }
}
