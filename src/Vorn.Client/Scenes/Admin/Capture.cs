/*
 * Shows one playable hero at a time in a field of its own, lets it take poses and writes a PNG of
 * it to the folder. The constructor builds the buttons, and AwakeScene loads the data and shows
 * the first hero. From then on attacker holds the current figure and hero its place in the list.
 * ShowHero replaces both, and Pose works on whatever figure is there.
 */
using System.Globalization;
using ClientDataContainer;
using MorvelUtils.Log;
using Vorn.Client.Framework;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Platform;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>Takes pictures of a hero in its poses, for announcements and the store.</summary>
[Scene(SceneType.CaptureScene)]
public sealed class Capture : BaseScene
{
    /// <summary>Of the hero, compared with a battle.</summary>
    private const float Enlarged = 2.2f;

    /// <summary>
    /// Height on the surface, in the same units as the buttons. ShowHero has the camera turn it
    /// into a place in the field.
    /// </summary>
    private const float Ground = 590;

    private readonly FieldSpace cameraShowing = new();
    /// <summary>
    /// Holds the buttons and the name but not the hero, so one switch clears the view for a
    /// picture.
    /// </summary>
    private readonly Node tools = new Node().Stretched();
    private readonly Label charactersStringName = new Label(Texts.ScreenTitle.Centred).At(440, 16, 400, 56);
    private FieldObject? attacker;
    private int hero;

    public Capture()
    {
        cameraShowing.Camera.OrthographicSize = BattleCamera.Nearest;
        (string Name, Action<UnitHandler> Show)[] poses =
        [
            ("Idle", static handler => handler.Idle()), ("Restrict", static handler => handler.Restrict()), ("Stun", static handler => handler.Stun()),
            ("Damage", static handler => handler.Damage()), ("Dead", static handler => Fall(handler)),
        ];
        for (var i = 0; i < poses.Length; i++)
        {
            // Each button needs its own copy. The lambda would otherwise share i, which is 5 after
            // the loop and outside the array.
            var show = poses[i].Show;
            AddTool(new Button(Looks.Blue, poses[i].Name).At(24 + i * 192, 624, 184, 76), () => Pose(show));
        }

        AddTool(new Button(Looks.Gold, "Capture").At(1016, 616, 240, 88), ClickScreenShot);
        AddTool(new Button(Looks.Blue) { Icon = Pieces.Icon("arrow-left", 36) }.At(352, 12, 80, 64).Named("Previous"), () => ShowHero(hero - 1));
        AddTool(new Button(Looks.Blue) { Icon = Pieces.Icon("arrow-right", 36) }.At(848, 12, 80, 64).Named("Next"), () => ShowHero(hero + 1));
        tools.Add(charactersStringName);
        Add([new ColourBox(Colours.Night).Stretched(), cameraShowing, tools]);
    }

    /// <summary>Where the pictures go.</summary>
    public static string Folder => Path.Combine(Device.Current.PersistentFolder, "ScreenShot");

    protected override void AwakeScene()
    {
        // The order matters: ShowHero reads the list of playable heroes and their templates, so it
        // comes after the data is loaded.
        Constants.InitiateClient(Constants.Build.Local);
        JsonLoader.RefreshJsonData();
        Log.Trace(Folder);
        ShowHero(0);
    }

    private void AddTool(Button button, Action use)
    {
        tools.Add(button);
        button.Clicked += use;
    }

    private void ShowHero(int index)
    {
        var heroes = PlayableCharacterListHolder.Instance.PlayableCharacters;
        // Goes round at both ends. With 20 heroes, -1 becomes 19 and 20 becomes 0. Adding the
        // count once is enough because the buttons move by one. An empty list would throw here.
        hero = (index + heroes.Count) % heroes.Count;
        var template = heroes[hero];
        charactersStringName.Text = template.StringId;
        attacker?.Destroy();
        // Without a figure for this skeleton a placeholder takes its place. It needs a UnitHandler
        // too, because the lines below use that without a check.
        attacker = UnitViewFactory.Make(template.SkeletonName) ?? UnitViewFactory.MakePlaceholder();
        attacker.Scale = new(Enlarged / UnitViewFactory.ViewUnits);
        attacker.Position = cameraShowing.Camera.ToField(new(Game.SurfaceWidth / 2, Ground));
        cameraShowing.Add(attacker);
        var handler = attacker.GetComponent<UnitHandler>()!;
        handler.SetSpineAnimationHandler(template);
        handler.SetActiveTurn(false);
        handler.SetTarget(false);
        Pose(static handler => handler.Idle());
    }

    private void Pose(Action<UnitHandler> show)
    {
        // Counts on ShowHero having run, which AwakeScene does before a button can be clicked.
        var handler = attacker!.GetComponent<UnitHandler>()!;
        handler.Revive(); // whoever has fallen takes no other pose
        show(handler);
    }

    /// <summary>And stays there to be taken, which nobody does in a battle.</summary>
    private static void Fall(UnitHandler handler)
    {
        handler.Death();
        handler.Parts.Figure.Appear();
    }

    /// <summary>The hero alone, without the tools. Two within a second are one file, with the later picture.</summary>
    private void ClickScreenShot()
    {
        // The tools come back straight after the picture, before the slower encoding and writing,
        // so a failed write doesn't leave the scene without buttons.
        tools.Active = false;
        using var picture = Game.TakePicture(isWhole: true);
        tools.Active = true;
        Directory.CreateDirectory(Folder);
        // The invariant culture keeps the same digits and calendar on devices of every language,
        // and the pattern has no colons, which Windows forbids in file names.
        var name = TimeControl.Clock.GetLocalNow().ToString("yyyy-MM-dd_HH-mm-ss", CultureInfo.InvariantCulture);
        File.WriteAllBytes(Path.Combine(Folder, name + ".png"), Device.EncodePng(picture));
    }
}
