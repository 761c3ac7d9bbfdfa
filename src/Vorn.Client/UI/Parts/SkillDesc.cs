/*
 * Lays out one skill as a row with picture, name, level, text and three chips. The public Refresh
 * overloads take either a skill with a master or a bare template, and both end in Show, which
 * fills the parts. The skill field decides what happens later: while it is set, OnEveryFrame keeps
 * the cooldown up to date, and while it is null the template's own cooldown stays. Arrange then
 * derives the height from the wrapped text and puts the chips at the lower right.
 */
using System.Globalization;
using ClientDataContainer;
using ClientDataContainer.Interfaces;
using GameContents.Battle.Skills;
using MorvelUtils.Log;
using SkiaSharp;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Text;
using Vorn.Engine.Widgets;

namespace Vorn.Client.UI.Parts;

/// <summary>
/// A skill in words, as a row on a cream popup: what it does, to how many, how far it reaches and when it can be used again.
/// It is as high as its text needs.
/// </summary>
public sealed class SkillDesc : Node
{
    private const float TextLeft = 90;
    private const float ChipHeight = SkillChip.FullHeight;

    private static readonly SKPaint Edge = new() { Color = new SKColor(0xb9, 0x8d, 0x60), IsAntialias = true };
    private static readonly SKPaint Ground = new() { Color = new SKColor(0xf7, 0xe6, 0xc4), IsAntialias = true };

    private readonly SkillPicture skillIcon = new(68);
    private readonly Label skillName = new(Texts.Ink);
    private readonly Label skillLevel = new(Texts.InkHint.Coloured(Colours.Violet).Right);
    private readonly Label description = new(Texts.InkHint.Wrapped with { LineHeight = 1.22f, VerticalAlign = VerticalAlign.Top });
    private readonly SkillChip target = new("stat-critical-rate");
    private readonly ReachChip reach = new();
    private readonly SkillChip cooltime = new("clock");
    private readonly Row chips;
    private Skill? skill;
    /// <summary>
    /// The count last written to the chip. It starts at -1 so that a first count of 0 still gets
    /// written.
    /// </summary>
    private int shownCooltime = -1;

    public SkillDesc() : this(416)
    {
    }

    public SkillDesc(float width)
    {
        this.Sized(width, 116);
        chips = new Row(4) { target, reach, cooltime };
        Add(
        [
            skillIcon.At(10, 8),
            skillName.At(TextLeft, 6, width - TextLeft - 110, 34),
            skillLevel.At(width - 116, 6, 100, 34),
            description.At(TextLeft, 38, width - TextLeft - 16, 0),
            chips,
        ]);
    }

    /// <summary>As its master can use it now.</summary>
    public void Refresh(Skill skill)
    {
        var level = skill.GetLevel();
        // The additional part is capped at the level itself, so that Show never looks up effects
        // below level 0: level 2 with 3 additional gives 2 - 2 = 0.
        Refresh(skill, level, Math.Min(GetAdditionalLevel(skill), level));
    }

    /// <summary>Given by the set of the angels.</summary>
    public static int GetAdditionalLevel(Skill skill)
    {
        var angels = skill.GetMaster().ItemInfo.GetRaceSetInfo(RaceType.Angel);
        // Only active skills gain from the set; passive ones get 0 even when it is complete.
        return angels.Level > 0 && skill.Template.Type == SkillType.Active ? angels.Value1 : 0;
    }

    /// <param name="skillLevel">From 0, with the additional levels.</param>
    /// <param name="addtionalSkillLevel">What a set adds. Reach and target are those without it.</param>
    public void Refresh(Skill skill, int skillLevel, int addtionalSkillLevel)
    {
        // An invalid template is logged and the row keeps what it showed before, including the
        // skill it follows.
        if (skill.Template.IsInvalid())
        {
            Log.Error($"Skill Template Invalid! {skill.GetTemplateId()}");
            return;
        }

        // Has to come before Show, which asks this field for the turns still to wait.
        this.skill = skill;
        Show(skill.Template, skillLevel, addtionalSkillLevel, StringsHelper.GetDescription(skill.GetMaster(), skill.Template, skillLevel));
    }

    /// <summary>A skill that nobody uses at the moment.</summary>
    public void Refresh(SkillsTemplate template, int skillLevel, string text)
    {
        // Stops the updates in OnEveryFrame and makes Show take the cooldown from the template.
        skill = null;
        Show(template, skillLevel, 0, text);
    }

    private void Show(SkillsTemplate template, int level, int additionalLevel, string text)
    {
        skillName.Text = template.NameConditionalRef.IsInvalid() ? "" : template.NameConditionalRef.Get();
        // Levels count from 0 but are shown from 1. Level 4 with 2 additional reads "Lv.5 (+2)",
        // while the effects below are looked up for level 2.
        skillLevel.Text = additionalLevel < 1 ? $"Lv.{level + 1}" : $"Lv.{level + 1} (+{additionalLevel})";
        description.Text = text;
        ShowCooltime(skill?.GetCoolDownTurns() ?? template.CoolDown);
        var effects = template.Type == SkillType.Passive ? template.GetPassiveSkillEffects(level - additionalLevel) : template.GetActiveEffects(level - additionalLevel);
        // Without effects there is no reach or target to work out, so the method ends here, after
        // name, level, text and cooldown are set but before the picture and the other two chips.
        if (effects is null)
        {
            Log.Error($"skills Template effects is Null! {template.Id}");
            return;
        }

        var (cells, type) = FindReach(effects);
        skillIcon.Show(template);
        reach.Cells = cells;
        if (NameTarget(type) is { } targets)
            target.Text = targets;
    }

    /// <summary>Of the effect that reaches farthest, whatever the direction. Of equal ones the first counts.</summary>
    public static (int Cells, SkillTarget Target) FindReach(List<ISkillEffect> effects)
    {
        var (cells, target) = (0, SkillTarget.None);
        foreach (var effect in effects)
        {
            var aim = effect.GetTarget();
            if (aim.TargetableMaxRange > cells)
                (cells, target) = (aim.TargetableMaxRange, aim.Type);
            // Ranges may be negative, so the lower end counts by its distance. A range from -2 to
            // 1 first gives 1 and then 2. The comparison is strict, which lets the earlier effect
            // win a tie.
            if (Math.Abs(aim.TargetableMinRange) > cells)
                (cells, target) = (Math.Abs(aim.TargetableMinRange), aim.Type);
        }

        // If no effect reaches beyond 0, the loop picks no target and the last effect's is taken.
        // An empty list gives 0 cells and None, which NameTarget turns into "1".
        return (cells, target == SkillTarget.None && effects.Count > 0 ? effects[^1].GetTarget().Type : target);
    }

    /// <summary>None for what depends on other effects: then the number before it stays.</summary>
    public static string? NameTarget(SkillTarget target) => target switch
    {
        SkillTarget.HighAggroTwo or SkillTarget.AllyAllExceptMe => "2",
        SkillTarget.EnemyAll or SkillTarget.AllyAll or SkillTarget.DeadAllyAll or SkillTarget.DirectiveEnemyAll => StringsHelper.GetMessage(StringsHelper.Message.SkillTargetAll),
        SkillTarget.Me => StringsHelper.GetMessage(StringsHelper.Message.SkillTargetSelf),
        SkillTarget.PreEffectTargets or SkillTarget.EmptyEnemyVorn or SkillTarget.Max => null,
        _ => "1",
    };

    private void ShowCooltime(int turns)
    {
        if (turns == shownCooltime)
            return;

        shownCooltime = turns;
        // Only a skill with a master can be ready; a bare template with no cooldown is written as
        // "0".
        cooltime.Text = turns < 1 && skill is not null ? StringsHelper.GetMessage(StringsHelper.Message.SkillIsReady) : turns.ToString(CultureInfo.InvariantCulture);
    }

    protected override void OnEveryFrame()
    {
        if (skill is not null)
            ShowCooltime(skill.GetCoolDownTurns());
    }

    protected override void Arrange()
    {
        // Text from 38 down, then the chips and 14 of space: text 60 high gives 38 + 60 + 30 + 14
        // = 142, and text 30 high would give 112, so 116 holds. The chips start 39 above the
        // bottom, which leaves at least 5 under the text.
        var height = MathF.Max(116, MathF.Ceiling(description.Y + description.Height + ChipHeight + 14));
        Size = new(Width, height);
        chips.Position = new(Width - chips.Width - 12, height - ChipHeight - 9);
    }

    protected override void Draw(SKCanvas canvas)
    {
        canvas.DrawRoundRect(0, 0, Width, Height - 2.5f, 16, 16, Edge);
        // The ground lies 2.5 inside the edge on all four sides, and its radius is smaller by the
        // same 2.5.
        canvas.DrawRoundRect(2.5f, 2.5f, Width - 5, Height - 7.5f, 13.5f, 13.5f, Ground);
    }
}
