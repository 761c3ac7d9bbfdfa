/*
 * Shows the state of one bot on a card and refreshes it about four times a second. OnEveryFrame
 * polls the bot, notices when it has entered another game and lets the game's handler call
 * ShowBattle with its replica. ShowBattle writes round and turn and hands the units of both sides
 * to their DummyHeroInfo rows. The card only reads from the bot and doesn't steer it.
 */
using System.Numerics;
using GameContents.Battle.Units;
using GameContents.Live;
using SkiaSharp;
using Vorn.Client.Dummy;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Text;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>One bot: who it is, how long it has been at it, and how its battle stands.</summary>
public sealed class DummyClientDisplayer : Node
{
    public static readonly Vector2 CardSize = new(405, 212);

    private const int HeroesOfSide = 3;
    private const float Radius = 10;
    private const double SecondsBetweenLooks = 0.25;

    private static readonly TextStyle WaitingState = Texts.Body.Right.Coloured(Colours.Team);
    private static readonly TextStyle PlayingState = Texts.Body.Right.Coloured(Colours.Good);
    private static readonly TextStyle FinishedState = Texts.Body.Right.Coloured(Colours.Gold);

    private readonly DummyClient bot;
    /// <summary>
    /// Counts from the making of the card, not from the start of the bot.
    /// </summary>
    private readonly DateTimeOffset started = Now;
    private readonly Label playedTime = new Label(Texts.Caption).At(100, 5, 100, 26);
    private readonly Label gameState = new Label(WaitingState).At(200, 5, 193, 26);
    private readonly Label round = new Label(Texts.Caption).At(12, 37, 110, 24);
    private readonly Label currentHero = new Label(Texts.Caption).At(126, 37, 140, 24);
    private readonly Label elapsedTime = new Label(Texts.Caption.Right).At(280, 37, 113, 24);
    private readonly DummyHeroInfo[] allies = MakeHeroes(6, new SKColor(0x1f, 0x45, 0x5c), "team");
    private readonly DummyHeroInfo[] enemies = MakeHeroes(205, new SKColor(0x5c, 0x22, 0x3f), "enemy");
    private double nextLook;
    /// <summary>
    /// The game seen at the last look; a different one restarts the game's clock.
    /// </summary>
    private DummyCGMessageHandler? shownGame;
    private DateTimeOffset gameStarted = Now;

    public DummyClientDisplayer(DummyClient bot)
    {
        this.bot = bot;
        Size = CardSize;
        Add([
            new ColourBox(Colours.Plum, Radius).At(0, 0, CardSize.X, CardSize.Y), new ColourBox(Colours.Row, Radius).At(0, 0, CardSize.X, 34),
            new Label(Texts.Body) { Text = bot.UserInfo.GetUserName() }.At(12, 4, 90, 28), playedTime, gameState, round, currentHero, elapsedTime, .. allies, .. enemies,
        ]);
    }

    private static DateTimeOffset Now => TimeControl.Clock.GetUtcNow();

    protected override void OnEveryFrame()
    {
        if (Game.Clocks.UnscaledTime < nextLook)
            return;

        // Counted from now, so after a long frame there is one look and no burst to catch up.
        nextLook = Game.Clocks.UnscaledTime + SecondsBetweenLooks;
        // Also true when the game becomes null. Elapsed time is therefore exact to about one look,
        // 0.25 seconds.
        if (bot.Game != shownGame)
            (shownGame, gameStarted) = (bot.Game, Now);

        // Read once, as the bot plays on outside the frame loop: text and colour then describe the
        // same state.
        var state = bot.State;
        playedTime.Text = Write(Now - started);
        elapsedTime.Text = Write(Now - gameStarted);
        gameState.Text = state.ToString();
        gameState.Style = state switch
        {
            DummyClientState.Game => PlayingState,
            DummyClientState.Finished => FinishedState,
            _ => WaitingState,
        };
        // Without a game nothing is read, and the labels and heroes keep what they last showed.
        shownGame?.Read(ShowBattle);
        // Has to follow the read, which would otherwise write its own round and turn over it.
        if (state == DummyClientState.Finished)
            (round.Text, currentHero.Text) = ("Round -", "Finished");
    }

    private bool ShowBattle(GameReplica replica)
    {
        // Before the replica has a game this gives "Round 0".
        round.Text = $"Round {replica.Game?.Round ?? 0}";
        currentHero.Text = replica.Battle is { } battle ? $"Turn {battle.CurrentTurn}" : "Picking...";
        // Without a battle, as during the picking, the lists are empty and all rows of both sides
        // disappear.
        Show(allies, replica.Battle?.GetAllAllyUnits() ?? []);
        Show(enemies, replica.Battle?.GetAllEnemyUnits() ?? []);
        return true;
    }

    private static void Show(DummyHeroInfo[] rows, List<Unit> units)
    {
        // Rows without a unit get null and hide. With two units the third row goes; units beyond
        // the third aren't shown.
        for (var i = 0; i < rows.Length; i++)
            rows[i].Show(i < units.Count ? units[i] : null);
    }

    /// <summary>Minutes and seconds; after an hour they begin anew.</summary>
    private static string Write(TimeSpan time) => time.ToString(@"mm\:ss");

    /// <summary>
    /// Rows start at 65, 113 and 161. The last ends at 161 + 45 = 206, within the card's height of
    /// 212.
    /// </summary>
    private static DummyHeroInfo[] MakeHeroes(float x, SKColor ground, string bar) =>
        [.. Enumerable.Range(0, HeroesOfSide).Select(i => new DummyHeroInfo(ground, bar).At(x, 65 + (i * 48)))];
}
