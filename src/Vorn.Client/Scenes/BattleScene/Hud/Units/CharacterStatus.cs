using System.Globalization;
using System.Numerics;
using GameContents.Battle.ContinuousStates;
using GameContents.Battle.Units;
using SkiaSharp;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>Over a unit's head: its life, when it acts next, its level, what has hold of it, and what its player has to say.</summary>
public sealed class CharacterStatus : Node
{
    public const float FullWidth = BarWidth + 20;
    public const float FullHeight = 30;

    private const float BarWidth = 92;
    private const float LossPerSecond = 0.7f;
    private const float LiftSpeed = 12;
    private const int DefaultMaxIconCount = 6;

    private static readonly SKColor Loss = new(0xff, 0xf3, 0xdc);

    private readonly Picture lost = new(Pieces.Ui("bar-fill-gauge")) { Tint = Loss };
    private readonly Picture hpGage = new();
    private readonly Picture actionGage = new(Pieces.Ui("bar-fill-gauge"));
    private readonly HpLines hpUnitLines = new();
    private readonly Label levelText = new(Texts.Button with { Size = 18, SmallestSize = 14 });
    private readonly PopupEmoticonChat popupEmoticonChat = new();

    /// <summary>Those that have a place, in the order in which they came.</summary>
    private readonly List<ContinuousState> activeContinuousStates = [];

    private readonly List<ContinuousState> waitContinuousStates = [];
    private readonly bool isOwnSide;
    private int shownLevel = -1;
    private float lift;

    public CharacterStatus(UnitData unitData, bool isOwnSide)
    {
        (UnitData, this.isOwnSide) = (unitData, isOwnSide);
        this.Sized(FullWidth, FullHeight);
        Add(
        [
            new Picture(Pieces.Ui("bar-track")).At(16, 14, BarWidth, 15),
            actionGage.At(19, 19, BarWidth - 6, 7),
            new Picture(Pieces.Ui("bar-track")).At(12, 0, BarWidth + 4, 20),
            lost.At(15, 3, BarWidth - 2, 14),
            hpGage.At(15, 3, BarWidth - 2, 14),
            hpUnitLines.At(15, 3, BarWidth - 2, 14),
            new Picture(Pieces.Ui("level")).At(-2, -4, 28, 28),
            levelText.At(-2, -4, 28, 27),
            UIContinuousState.At(14, -2),
            popupEmoticonChat,
        ]);
        UIContinuousState.Init(DefaultMaxIconCount, DefaultMaxIconCount / 2);
        UpdateSide();
        UpdateHpStatus();
        UpdateActionGauge();
        UpdateLevel();
        lost.FillAmount = hpGage.FillAmount;
    }

    public UnitData UnitData { get; }

    public UIContinuousState UIContinuousState { get; } = new();

    /// <summary>Where it belongs while nobody else is near: over the unit's head.</summary>
    public Vector2 Place { get; set; }

    /// <summary>How high it has to stand to leave the bars of others free.</summary>
    public float Top { get; set; }

    /// <summary>It goes up and down softly, and follows its unit at once.</summary>
    public void Reposition()
    {
        lift += (Place.Y - Top - lift) * MathF.Min(1, Game.Clocks.DeltaTime * LiftSpeed);
        Position = new Vector2(MathF.Round(Place.X), MathF.Round(Place.Y - lift));
    }

    private Unit Unit => UnitData.Unit;

    /// <summary>One finds the own hero by the colour of its life.</summary>
    public void UpdateSide() =>
        hpGage.Sprite = Pieces.Ui(UnitData.IsPlayingCharacter ? "bar-fill-player" : isOwnSide ? "bar-fill-team" : "bar-fill-enemy");

    public void UpdateHpStatus()
    {
        hpGage.FillAmount = Share(Unit.GetCurrentHp(), Unit.GetMaxHp());
        hpUnitLines.MaxHp = Unit.GetMaxHp();
    }

    /// <summary>Whoever has just acted shows a full gauge until its turn is over.</summary>
    public void UpdateActionGauge() =>
        actionGage.FillAmount = Unit.IsPreviousTurnTakenUnit() ? 1 : Share(Unit.GetCurrentActionGauge(), Unit.GetMaxActionGauge());

    public void UpdateLevel()
    {
        if (Unit.GetLevel() == shownLevel)
            return;

        shownLevel = Unit.GetLevel();
        levelText.Text = shownLevel.ToString(CultureInfo.InvariantCulture);
    }

    public void UpdateStatus()
    {
        UpdateActionGauge();
        if (UnitData.IsDead())
        {
            activeContinuousStates.Clear();
            waitContinuousStates.Clear();
            UIContinuousState.ClearContinuousState();
            return;
        }

        while (waitContinuousStates.Count > 0 && activeContinuousStates.Count < DefaultMaxIconCount)
        {
            var next = waitContinuousStates[0];
            waitContinuousStates.RemoveAt(0);
            AddContinuousStates(next);
        }

        UIContinuousState.UpdateState();
    }

    public void AddContinuousStates(ContinuousState state)
    {
        if (activeContinuousStates.Count >= DefaultMaxIconCount)
        {
            waitContinuousStates.Add(state);
            return;
        }

        UIContinuousState.AddContinuousState(state);
        activeContinuousStates.Add(state);
    }

    /// <summary>Takes out whatever else has ended by now, too.</summary>
    public void RemoveContinuousStates(ContinuousState state)
    {
        for (var i = activeContinuousStates.Count - 1; i >= 0; i--)
        {
            var held = activeContinuousStates[i];
            if (held != state && held.leftTurn >= 1)
                continue;

            UIContinuousState.RemoveContinuousState(held);
            activeContinuousStates.RemoveAt(i);
        }

        waitContinuousStates.Remove(state);
    }

    public void SetEmoticon(int emoticonIndex, bool isReverse) => popupEmoticonChat.Setting(emoticonIndex, isReverse);

    /// <summary>What was lost goes on glowing for a moment.</summary>
    protected override void OnEveryFrame()
    {
        var next = lost.FillAmount - LossPerSecond * Game.Clocks.DeltaTime;
        lost.FillAmount = MathF.Max(hpGage.FillAmount, next);
    }

    private static float Share(double value, double most) => most > 0 ? (float)Math.Clamp(value / most, 0, 1) : 0;

    /// <summary>The more life a unit has, the closer the lines stand: one sees at once who is tough.</summary>
    private sealed class HpLines : Node
    {
        private static readonly SKPaint Line = new() { Color = Colours.Outline.WithAlpha(0xa0) };
        private static readonly (int MaxHp, float Spacing)[] HpUnitLineSpacings = [(1000, 30), (2000, 22.5f), (4000, 15), (8000, 11.25f), (16000, 9)];

        private float spacing;

        public int MaxHp
        {
            set
            {
                spacing = HpUnitLineSpacings[^1].Spacing;
                for (var i = HpUnitLineSpacings.Length - 1; i >= 0; i--)
                {
                    if (HpUnitLineSpacings[i].MaxHp > value)
                        spacing = HpUnitLineSpacings[i].Spacing;
                }
            }
        }

        protected override void Draw(SKCanvas canvas)
        {
            for (var x = spacing; x < Width - 3; x += spacing)
                canvas.DrawRect(x - 1, 1, 2, 7, Line);
        }
    }
}
