/*
 * Covers the surface with a block and one graphic for the kind of wait, and draws the ring for
 * network waits. Show and Hide each run a coroutine and stop that of the other, and the two fields
 * tell which of them is under way. The node's own Active flag is the answer to whether the client
 * is waiting. The ring is timed from the moment it is enabled and works out its look anew in each
 * frame.
 */
using System.Collections;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Framework;

/// <summary>Keeps the player from clicking while the client waits for a server, and shows what it waits for.</summary>
public sealed class Loading : Node
{
    private const string NETWORK_PATH = "Prefabs/Common/NetworkLoadingUI";
    private const string MATCH_PATH = "Prefabs/Common/MatchLoadingUI";
    private const string TournamentPath = "Prefabs/Common/TournamentLoadingUI";

    private readonly ColourBox block = new ColourBox(new(0, 0, 0, 128)) { BlocksPointer = true }.Stretched();
    /// <summary>
    /// Holds only the kinds whose template was found. For any other kind, Show still brings the
    /// block, without a picture.
    /// </summary>
    private readonly Dictionary<LoadingType, Node> graphics = [];
    private JinterCoroutiner? showCoroutine;
    private JinterCoroutiner? hideCoroutine;

    public enum LoadingType { None, Network, Match, Tournament }

    public Loading()
    {
        Name = "Loading";
        Active = false;
        BlocksPointer = true;
        this.Stretched();
        Add(block);
        foreach (var (type, path) in ((LoadingType, string)[])[(LoadingType.Network, NETWORK_PATH), (LoadingType.Match, MATCH_PATH), (LoadingType.Tournament, TournamentPath)])
        {
            if (ViewTemplate.Find(path)?.Make() is not { } graphic)
                continue;

            graphic.Active = false;
            graphics[type] = graphic;
            Add(graphic);
        }
    }

    /// <summary>
    /// Asks for the whole tree, as a graphic keeps its own Active flag when the waiting screen is
    /// hidden.
    /// </summary>
    public Node? Graphic => graphics.Values.FirstOrDefault(static graphic => graphic.ActiveInTree);

    public bool IsLoading() => Active;

    /// <summary>Within the delay a second call doesn't change what is shown.</summary>
    public void Show(LoadingType loadingType, float delay, float alpha)
    {
        // Stops a hide that is still pending, so two waits in a row run into each other without a
        // gap.
        hideCoroutine?.Dispose();
        hideCoroutine = null;
        if (showCoroutine is not null)
            return;

        // With None, the graphic of the last call stays chosen.
        if (loadingType != LoadingType.None)
        {
            foreach (var (type, graphic) in graphics)
                graphic.Active = type == loadingType;
        }

        // Short waits stay invisible; the match and the tournament are places of their own.
        block.Alpha = loadingType == LoadingType.Network ? 0 : alpha;
        showCoroutine = Start(ShowStart(delay), () => showCoroutine = null);
    }

    public void Hide()
    {
        // Ends the delay, too. Otherwise a Show right after this would be turned away as a second
        // call.
        showCoroutine?.Dispose();
        showCoroutine = null;
        if (hideCoroutine is null && Active)
            hideCoroutine = Start(HideStart(), () => hideCoroutine = null);
    }

    /// <summary>The field has to hold the routine before it can be over.</summary>
    private static JinterCoroutiner? Start(IEnumerator steps, Action done)
    {
        var routine = JinterCoroutiner.CreateCoroutine(steps, _ => done());
        routine.Start(true);
        // A routine may be over before Start returns. Its done action has then already cleared the
        // field, and handing back the finished routine would fill it again; Show would take that
        // for a running delay and refuse every later call.
        return routine.CoroutineState == E_CoroutineState.Processing ? routine : null;
    }

    private IEnumerator ShowStart(float delay)
    {
        // The wait shows before the delay, not after it. The delay only keeps showCoroutine set,
        // and with it later calls out.
        Active = true;
        // Needed because a hide that was stopped halfway has switched the block off already.
        block.Active = true;
        yield return new JinterCoroutineTime(delay);
    }

    private IEnumerator HideStart()
    {
        block.Active = false;
        yield return new JinterCoroutineTime(0);
        // The node may have been destroyed while the routine waited, as the manager's Dispose
        // does.
        if (IsAlive)
            Active = false;
    }
}

/// <summary>A turning ring that comes only when the wait is long enough to notice.</summary>
[View("Prefabs/Common/NetworkLoadingUI")]
public sealed class NetworkLoadingUI : View
{
    private const float InvisibleSeconds = 0.15f;
    private const float Middle = 280;
    private const float TitleFoot = 552;

    private readonly Node plate = new Node().At(560, Middle, 160, 160);
    private readonly Picture spinner = new Picture(Pieces.Ui("spinner")).At(32, 32, 96, 96);
    private double shownAt;

    public NetworkLoadingUI() => this.Stretched();

    protected override Node Build()
    {
        plate.Add(Pieces.Strip(0, 0, 160, 160));
        plate.Add(spinner);
        return plate;
    }

    protected override void OnEnabled()
    {
        // Unscaled time, so the ring appears and turns at the same pace whatever the speed of the
        // game. Each new wait starts from zero.
        shownAt = Game.Clocks.UnscaledTime;
        plate.Y = JinterSceneManager.CurrentSceneType == SceneType.InitScene ? TitleFoot : Middle; // the title's picture has its heroes there
        // The last wait may have left the plate opaque, and it would flash up before the first
        // frame is worked out.
        plate.Alpha = 0;
    }

    protected override void OnEveryFrame()
    {
        // Below zero during the first 0.15 seconds, which the clamp turns into an alpha of 0.
        // After 0.225 seconds it is 0.075, so the plate is half visible, and after 0.3 seconds it
        // is opaque.
        var shown = (float)(Game.Clocks.UnscaledTime - shownAt) - InvisibleSeconds;
        plate.Alpha = Math.Clamp(shown / 0.15f, 0, 1);
        // 300 degrees a second, so a full turn takes 1.2 seconds.
        spinner.Rotation = shown * 300 % 360;
    }
}
