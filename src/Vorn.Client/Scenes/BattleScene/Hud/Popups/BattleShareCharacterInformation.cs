/*
 * Lays out one row for a battle, with a Side for each leader and a plate between them for the
 * result. SetUnitData fills in who is fighting, UpdatePercent moves the bars and marks a beaten
 * side, and the three BattleResult methods set the word and the colour of the plate. These are
 * separate calls: UpdatePercent does not touch the result, so the caller has to decide it.
 */
using GameContents.Battle.Units;
using SkiaSharp;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Text;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>Another battle of the round: the two leaders, what is left of their sides, and how it ended.</summary>
public sealed class BattleShareCharacterInformation : Node
{
    private const int FightingText = 10092;
    private const int LostText = 10093;
    private const int WonText = 10094;
    private const int DrawText = 10097;
    private const float FullWidth = 864;

    private static readonly SKColor Won = new(0x37, 0xa0, 0x4a);
    private static readonly SKColor Lost = new(0xcf, 0x2f, 0x58);

    private readonly Side ally = new(isEnemy: false);
    private readonly Side enemy = new(isEnemy: true);
    private readonly ColourBox plate = new(Colours.Violet, 16);
    /// <summary>
    /// The fighting text stands until the first result is shown, and no method of this class sets
    /// it back.
    /// </summary>
    private readonly Label result = new(Texts.Body.Centred, StringsHelper.GetMessage(FightingText));

    public BattleShareCharacterInformation()
    {
        this.Sized(FullWidth, 128);
        // The enemy half starts at 432. The plate is 132 wide and starts 66 to the left of that,
        // so it sits evenly across the middle.
        Add([Pieces.LightRow(0, 0, FullWidth, 128), ally, enemy.At(FullWidth / 2, 0), plate.At(FullWidth / 2 - 66, 38, 132, 50), result.At(FullWidth / 2 - 58, 38, 116, 48)]);
    }

    public string Result => result.Text;

    /// <summary>Either may be missing.</summary>
    public void SetUnitData(Unit? unit1, Unit? unit2)
    {
        ally.Show(unit1);
        enemy.Show(unit2);
    }

    public void UpdatePercent(float allyPercent, float enemyPercent)
    {
        ally.Gage.Value = allyPercent;
        enemy.Gage.Value = enemyPercent;
        // A side counts as beaten only while the other has something left: 0 against 0.4 marks the
        // ally, 0 against 0 marks neither.
        ally.IsBeaten = allyPercent <= 0 && enemyPercent > 0;
        enemy.IsBeaten = enemyPercent <= 0 && allyPercent > 0;
    }

    public void BattleResultWin() => ShowResult(WonText, Won);

    public void BattleResultDefeat() => ShowResult(LostText, Lost);

    /// <summary>
    /// Passes the plate's present colour back in, so a draw changes the word alone.
    /// </summary>
    public void BattleResultDraw() => ShowResult(DrawText, plate.Colour);

    private void ShowResult(int text, SKColor colour)
    {
        result.Text = StringsHelper.GetMessage(text);
        plate.Colour = colour;
    }

    private sealed class Side : Node
    {
        private readonly Picture portrait = new();
        private readonly ColourBox shade = new(Colours.Night.WithAlpha(0xa0), 9);
        private readonly Label nickname;
        private readonly Label job;

        public Side(bool isEnemy)
        {
            this.Sized(FullWidth / 2, 128);
            var align = isEnemy ? HorizontalAlign.Right : HorizontalAlign.Left;
            // The enemy half mirrors the ally's. Width is 432 by now, so its face starts at 324
            // and its text at 76, against 16 and 124. Sized must come first, as Width is read
            // here.
            var (face, text) = isEnemy ? (Width - 108, Width - 124 - 232) : (16f, 124f);
            nickname = new Label(Texts.Ink.Sized(24).Plain with { Align = align });
            job = new Label(Texts.InkHint with { Align = align });
            shade.Add(Pieces.Icon("skull", 52).Centred());
            Gage = Pieces.Bar(isEnemy ? "enemy" : "team", text, 78, 232, 26);
            Add([new FacePlate(isEnemy ? Colours.Enemy : Colours.Team).At(face, 16, 92, 92), portrait.At(face + 6, 22, 80, 80), shade.At(face + 3, 19, 86, 86).Hidden(), nickname.At(text, 16, 232, 34), job.At(text, 46, 232, 28), Gage]);
        }

        public ProgressBar Gage { get; }

        public bool IsBeaten
        {
            // The skull is a child of the shade, so it comes and goes with it.
            set => shade.Active = portrait.IsGrey = value;
        }

        public void Show(Unit? unit)
        {
            // A missing unit leaves the portrait and the names as they were.
            if (unit is null)
                return;

            portrait.Sprite = AtlasControl.GetCharacterFacePortrait(unit);
            nickname.Text = unit.GetNicknameForUI();
            job.Text = unit.GetCharactersTemplate().NameRef.Get();
            // Hidden when it would only repeat the nickname.
            job.Active = job.Text != nickname.Text;
        }
    }
}
