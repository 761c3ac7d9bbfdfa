/*
 * Shows a skill's picture, name and level, and opens a description panel once the icon has been
 * held for longer than 0.3 seconds. Refresh writes the texts, those of the closed panel included.
 * The pointer handlers record the press and close the panel on release, while OnEveryFrame opens
 * it when the hold has lasted long enough. Arrange then sizes the open panel to its text and keeps
 * it within the sides of the surface.
 */
using System.Numerics;
using ClientDataContainer;
using GameContents.Battle.Skills;
using MorvelUtils.Log;
using Vorn.Client.UI;
using Vorn.Client.UI.Parts;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Text;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>A skill with its name and level. It tells what it does while it is held down.</summary>
public sealed class SkillIconWithLevelAndDesc : Node
{
    private const double DurationHold = 0.3;
    private const float IconSize = 84;
    private const float TextWidth = 140;
    private const float DescWidth = 380;
    private const float Margin = 8;

    private readonly SkillPicture skillIcon = new(IconSize);
    private readonly Label skillName = new(Texts.Body.Sized(18).Centred);
    /// <summary>
    /// Lies in the same place as skillName; Refresh activates one of the two at most.
    /// </summary>
    private readonly Label ultimateSkillName = new(Texts.Body.Sized(18).Centred.Coloured(Colours.Gold));
    private readonly Label skillLevel = new(Texts.Caption.Centred);
    private readonly Label skillDescName = new Label(Texts.Value).At(20, 12, DescWidth - 100, 32);
    private readonly Label skillDescRange = new Label(Texts.Caption.Right).At(DescWidth - 80, 12, 60, 32);
    private readonly Label skillDescDesc = new Label(Texts.Body.Sized(18).Wrapped with { VerticalAlign = VerticalAlign.Top }).At(20, 48, DescWidth - 40, 0);
    private readonly Node descPanel;
    private bool isPress;
    private bool isDescShow;
    private double timePressStarted;
    private Skill? skill;

    public SkillIconWithLevelAndDesc()
    {
        this.Sized(TextWidth, IconSize + 68);
        descPanel = new Node { new Picture(Pieces.Ui("panel-tooltip")).Stretched(), skillDescName, skillDescRange, skillDescDesc }.Hidden();
        descPanel.IgnoresPointer = true;
        Add(
        [
            Pieces.Strip(0, 0, Width, Height), skillIcon.At((TextWidth - IconSize) / 2, 8), skillName.At(6, IconSize + 10, TextWidth - 12, 28),
            ultimateSkillName.At(6, IconSize + 10, TextWidth - 12, 28), skillLevel.At(6, IconSize + 36, TextWidth - 12, 26), descPanel,
        ]);
        // OnEveryFrame measures the hold against this time, so both have to read the same clock.
        Pointer.Pressed = _ => (isPress, timePressStarted) = (true, Game.Clocks.UnscaledTime);
        Pointer.Released = _ =>
        {
            isPress = false;
            SkillDescVisible(false);
        };
    }

    public Skill? GetSkill() => skill;

    /// <param name="skillLevel">From 1; 0 while the hero has not learned it.</param>
    /// <param name="additionalSkillLevel">What a set adds.</param>
    /// <param name="isDescShow">Whether holding it tells more.</param>
    public void Refresh(Skill skill, int skillLevel, int additionalSkillLevel, bool isNameShow, bool isDescShow)
    {
        // Checked before anything is stored, so an invalid template leaves the former skill and
        // its texts in place.
        var template = skill.Template;
        if (template.IsInvalid())
        {
            Log.Error("Skill Template Invalid!");
            return;
        }

        (this.skill, this.isDescShow) = (skill, isDescShow);
        var isUltimate = template.SkillCategory == SkillCategoryType.Ultimate;
        ultimateSkillName.Active = isNameShow && isUltimate;
        skillName.Active = isNameShow && !isUltimate;
        skillName.Text = ultimateSkillName.Text = StringsTemplate.GetSkillNameString(template.Id);
        skillIcon.Show(template);
        // Level 0 reads as not learned, whatever the bonus. Level 3 gives "Lv.3", and with a bonus
        // of 2 "Lv.3(+2)".
        this.skillLevel.Text = skillLevel == 0 ? "미습득" : additionalSkillLevel < 1 ? $"Lv.{skillLevel}" : $"Lv.{skillLevel}(+{additionalSkillLevel})";
        Describe(skill, template, skillLevel);
        // If the icon is still held, OnEveryFrame opens the panel again with the new texts, as the
        // press itself is not forgotten.
        SkillDescVisible(false);
    }

    /// <summary>
    /// Has to run after the name is written, because the heading of the panel is built from
    /// skillName.Text.
    /// </summary>
    private void Describe(Skill skill, SkillsTemplate template, int skillLevel)
    {
        // Effects are looked up from 0, so level 3 becomes 2. An unlearned skill also gets 0 and
        // is described as at level 1.
        var level = Math.Max(0, skillLevel - 1);
        var effects = template.Type == SkillType.Passive ? template.GetPassiveSkillEffects(level) : template.GetActiveEffects(level);
        if (effects is null)
            Log.Error($"skills Template effects is Null! {template.Id}");
        // The farthest reach among the effects. Missing or empty effects, and negative ranges,
        // count as 0.
        var reach = effects is { Count: > 0 } ? Math.Max(0, effects.Max(static effect => effect.GetTarget().TargetableMaxRange)) : 0;
        skillDescName.Text = $"{skillName.Text} <size=16><color=#c0c0c0ff>(Lv.{skillLevel})</color></size>";
        skillDescRange.Text = $"{reach}칸";
        skillDescDesc.Text = StringsHelper.GetDescription(skill.GetMaster(), template, level);
    }

    public void SkillDescVisible(bool isVisible) => descPanel.Active = isVisible;

    protected override void OnEveryFrame()
    {
        if (isDescShow && isPress && !descPanel.Active && Game.Clocks.UnscaledTime - timePressStarted > DurationHold)
            SkillDescVisible(true);
    }

    /// <summary>Above the icon, or below it where there is no room; as high as its text.</summary>
    protected override void Arrange()
    {
        if (!descPanel.Active)
            return;

        // A text that starts at 48 and is 61.3 high ends at 109.3, which makes the panel 110 + 20
        // = 130 high.
        descPanel.Sized(DescWidth, MathF.Ceiling(skillDescDesc.Y + skillDescDesc.Height) + 20);
        var icon = ToWorld(new Vector2(Width / 2, 0));
        // Worked out in world coordinates, where the edges of the surface are known: an icon
        // centred at 100 would put the panel at -90, so it is moved to 8. The next line turns that
        // back into this node's coordinates, 8 - 100 + 70 = -22.
        var left = Math.Clamp(icon.X - DescWidth / 2, Margin, Game.SurfaceWidth - DescWidth - Margin);
        descPanel.Position = new(left - icon.X + Width / 2, icon.Y - descPanel.Height < Margin ? Height : -descPanel.Height);
    }
}
