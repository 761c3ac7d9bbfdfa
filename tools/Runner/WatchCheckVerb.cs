/*
 * Runs a series of battles between changing heroes and judges them by figures gathered while
 * watching. Run prepares the data and the player's surroundings, then hands one battle after
 * another to Watch. Watch steps a Headless screen and lets a WatchedFight look at the outcome of
 * each frame. All battles add to the same FightFigures, whose Report decides the exit code at the
 * end.
 */
using ClientDataContainer;
using Runner.Simulation;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.Scenes.BattleScene;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Engine.Platform;
using Vorn.Engine.Testing;

namespace Runner;

/// <summary>Watches battles frame by frame without a window, and says how well one can follow them.</summary>
internal sealed class WatchCheckVerb : IVerb
{
    /// <summary>
    /// Ten minutes at 60 frames a second. A battle that has not ended by then is left without an
    /// error.
    /// </summary>
    private const int MostFrames = 60 * 60 * 10;

    public string Name => "watch-check";

    public string Help => "[--battles 100] [--seed 0]: whether 100 battles are easy to follow; ends with 1 when they are not";

    public int Run(string[] args)
    {
        if (Options.Parse(args, ["--battles", "--seed"], ["--verbose"]) is not { } options)
            return 2;

        GameData.Load(options);
        Device.Current = new Device(Path.Combine(Path.GetTempPath(), "vorn-watch"));
        UserInfo.Instance.LocalUserData = new ClientUserData();
        var heroes = PlayableCharacterListHolder.Instance.PlayableCharacters.ConvertAll(static hero => hero.Id);
        var seen = new FightFigures();
        // The seed also chooses the heroes. The step between them grows by one after each full
        // round of the list and goes from 1 to 4: with 20 heroes, seed 0 takes 0 to 5, and seed 45
        // takes 5, 8, 11, 14, 17 and 0.
        for (var seed = options.Number("--seed", 0); seed < options.Number("--seed", 0) + options.Number("--battles", 100); seed++)
        {
            // Each time other heroes meet.
            int[] teams = [.. Enumerable.Range(0, 6).Select(place => heroes[(seed + place * (1 + seed / heroes.Count % 4)) % heroes.Count])];
            Watch(new BattleLauncher(teams[..3], teams[3..], seed, IsDoubleSpeed: false, Mode: null), seen);
        }

        return seen.Report() ? 0 : 1;
    }

    private static void Watch(BattleLauncher battle, FightFigures seen)
    {
        // Popups and coroutines are held statically and outlive a screen. An end popup left open
        // by the last battle would stop the loop below before its first frame.
        SceneBase.ReleaseAllPopupResource();
        JinterCoroutineManager.Reset();
        using var screen = new Headless();
        screen.Game.Pumping += JinterCoroutineManager.UpdateCoroutine;
        battle.Prepare();
        var scene = new WatchedFight(seen);
        screen.Game.Root.Add(scene);
        for (var frame = 0; frame < MostFrames && !SceneBase.IsOpenPopup<PopupBattleEnd>(); frame++)
        {
            // Step first, so that Look sees the frame just finished.
            screen.StepUnseen();
            scene.Look();
        }
    }
}
