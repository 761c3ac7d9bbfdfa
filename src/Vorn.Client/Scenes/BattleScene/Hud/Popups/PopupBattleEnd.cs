/*
 * Ends a battle with a veil, a banner, a word for the outcome and a sound, then passes the first
 * click on to the caller. Build makes the nodes and sets title, which Init animates, so Build has
 * to run before Init. Init leaves the banner and the text to SetPvpMode or SetDungeon, while
 * OnEveryFrame keeps the rays turning.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>One word that tells how the game has ended. A click anywhere goes on to the results.</summary>
public sealed class PopupBattleEnd : UntouchPopupLayer
{
    private const int ClickToContinue = 10096;
    private const int DefeatText = 10093;
    private const int WinText = 10094;
    private const int DrawText = 10097;
    private const float BannerScale = 1.2f;
    private const byte Veil = 0xb2;

    private readonly Picture rays = new Picture(Pieces.Ui("rays")).Sized(1400, 1400);
    private readonly Glow glow = new(640, 300, 330);
    private readonly Picture banner = new();
    private readonly Label outcome = new(Texts.Outlined.Sized(54).Centred);
    private readonly Label desc = new(Texts.Outlined.Sized(26).Centred);
    private Node title = null!;

    protected override Node Build()
    {
        title = new Node { banner.At(0, -10, 720, 226), outcome.At(125, 92, 470, 74) }.At(280, 186, 720, 216);
        BlocksPointer = true;
        return new Node { new ColourBox(Colours.Night.WithAlpha(Veil)).Stretched(), rays.At(-60, -400), glow, title, desc.At(340, 468, 600, 44) }.Stretched();
    }

    /// <param name="isPvpMode">Somebody won or lost. Else a journey has come to its end, and what counts is how far it went.</param>
    public void Init(BattleResult result, bool isPvpMode, Action onClickCallback)
    {
        desc.Text = StringsHelper.GetMessage(ClickToContinue);
        var isWin = result == BattleResult.Win;
        if (isPvpMode)
            SetPvpMode(result);
        else
            SetDungeon();
        // A win outside PvP still gets the winning sound and movement, but neither rays nor glow.
        rays.Active = glow.Active = isWin && isPvpMode;
        // The handler captures this flag and sets it before the callback runs, so further clicks
        // are dropped, even one that comes while the callback is at work.
        var isLeaving = false;
        On(this, () =>
        {
            if (isLeaving)
                return;

            isLeaving = true;
            onClickCallback();
        });
        // Whatever is not a win, a draw included, plays the sound of defeat.
        var sounds = SoundManager.Instance.SoundPlayer;
        (isWin ? sounds.Victory : sounds.Defeat).Play();
        // A win grows from 0.3 to 1.2. Otherwise the title starts at the size it ends with, so the
        // scaling changes nothing and only the fade is seen.
        title.Scale = new(isWin ? 0.3f : BannerScale);
        title.Alpha = 0;
        title.Play(Clip.Together(title.ScaleTo(BannerScale, 0.35f, Ease.OutBack), title.FadeTo(1, 0.22f)), unscaled: true);
    }

    private void SetPvpMode(BattleResult result)
    {
        // Any result other than Win or Lose falls through to the draw banner, and GetText falls
        // back in the same way, so picture and word agree.
        banner.Sprite = Pieces.Ui(result switch
        {
            BattleResult.Win => "banner-win",
            BattleResult.Lose => "banner-defeat",
            _ => "banner-draw",
        });
        outcome.Text = GetText(result);
    }

    /// <summary>The word for it, wherever a battle is told of.</summary>
    public static string GetText(BattleResult result) => StringsHelper.GetMessage(result switch
    {
        BattleResult.Win => WinText,
        BattleResult.Lose => DefeatText,
        _ => DrawText,
    });

    private void SetDungeon()
    {
        banner.Sprite = Pieces.Ui("banner-end");
        // The text depends on the game mode, not on the result. A missing GameManager matches
        // neither property pattern and reaches the last arm, which then gives the text for round
        // 0.
        outcome.Text = BattleManager.Instance.GameManager switch
        {
            { GameMode: GameMode.PVEStory } => StringsHelper.GetMessage(StringsHelper.Message.StoryStageLost),
            { GameMode: GameMode.PVEClanDungeon } => GetText(BattleResult.Lose),
            var game => StringsTemplate.GetPveRoundString(game?.Round ?? 0),
        };
    }

    /// <summary>
    /// The angle comes from the clock and not from a sum over frames, so the speed is the same at
    /// any frame rate: 9 degrees a second, a full turn in 40 seconds.
    /// </summary>
    protected override void OnEveryFrame() => rays.Rotation = (float)(Game.Clocks.UnscaledTime * 9 % 360);
}
