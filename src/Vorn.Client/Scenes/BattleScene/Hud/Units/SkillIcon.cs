/*
 * Draws a skill's picture with a pie-shaped shade and a turn count over it while the skill cools
 * down. Refresh binds the skill and has to come first, since UpdateState does nothing without one.
 * From then on UpdateState can be called in every frame, because it writes only when the count has
 * changed. The border is independent of both: SetActive sets a flag that DrawOver reads.
 */
using System.Globalization;
using ClientDataContainer;
using GameContents.Battle.Skills;
using MorvelUtils.Log;
using SkiaSharp;
using Vorn.Client.UI.Parts;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>A skill in a hero's entry: a clock covers it while it cools down, and it lights up while it is used.</summary>
public sealed class SkillIcon : Node
{
    private static readonly SKPaint Light = new() { Color = new SKColor(0xff, 0xc9, 0x4d), IsStroke = true, StrokeWidth = 3.5f, IsAntialias = true };

    private readonly SkillPicture skillIcon;
    private readonly CoolTimeClock coolTimeIcon = new();
    private readonly Label cooltimeText = new(Texts.Outlined.Sized(18).Centred);
    private Skill? skill;
    /// <summary>
    /// Starts at -1 so that a first count of 0 still differs and gets written, which hides clock
    /// and text.
    /// </summary>
    private int shownTurns = -1;
    private bool isBorderShown;

    public SkillIcon(float size = 27)
    {
        this.Sized(size, size);
        skillIcon = new SkillPicture(size);
        Add([skillIcon, coolTimeIcon.Stretched(), cooltimeText.Stretched(-4, -1, -4, 1)]);
    }

    public Skill? GetSkill() => skill;

    public void Refresh(Skill skill)
    {
        this.skill = skill;
        var template = TemplateContainer<SkillsTemplate>.Find(skill.GetTemplateId());
        if (template.IsInvalid())
        {
            Log.Error($"SkillsTemplate Not Found! Skill id {skill.GetTemplateId()}");
            return;
        }

        skillIcon.Show(template);
        UpdateState();
    }

    /// <summary>In every frame.</summary>
    public void UpdateState()
    {
        if (skill is null)
            return;

        // The longer of the two waits counts: 1 turn of cooldown and 3 of initial wait show 3.
        var turns = Math.Max(skill.GetCoolDownTurns(), skill.GetInitialCool());
        if (turns == shownTurns)
            return;

        shownTurns = turns;
        cooltimeText.Active = coolTimeIcon.Active = turns > 0;
        cooltimeText.Text = turns.ToString(CultureInfo.InvariantCulture);
        // With 2 turns left of 4 the shade covers half. A base of 0 divides by 1 instead, and an
        // initial wait longer than the base stops at a full circle.
        coolTimeIcon.FillAmount = Math.Min(1, (float)turns / Math.Max(1, skill.GetBaseCoolDownTurns()));
    }

    public void SetActive(bool isActive) => isBorderShown = isActive;

    protected override void DrawOver(SKCanvas canvas)
    {
        if (isBorderShown)
            canvas.DrawRoundRect(-1, -1, Width + 2, Height + 2, 8, 8, Light);
    }

    private sealed class CoolTimeClock : Node
    {
        private static readonly SKPaint Shadow = new() { Color = Colours.Night.WithAlpha(0xb8), IsAntialias = true };

        public float FillAmount { get; set; }

        protected override void Draw(SKCanvas canvas)
        {
            var inside = SKRect.Inflate(SKRect.Create(Width, Height), -2, -2);
            // Starts at the top and runs counter-clockwise: at 0.25 the shade is the upper left
            // quarter.
            canvas.DrawArc(inside, -90, -360 * FillAmount, true, Shadow);
        }
    }
}
