using Vorn.Client.UI.Style;
using Vorn.Engine.Platform;
using Vorn.Engine.Widgets;
using Vorn.Engine;

Device.Current = new Device(Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "Vorn"));
using var window = new GameWindow("Vorn");
window.Game.Root.Add(new Picture("backgrounds", "boot").Stretched());
window.Game.Root.Add(new Button(Looks.Gold, "Start").At(480, 600, 320, 88));
window.Run();
