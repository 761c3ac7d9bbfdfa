/*
 * Builds a card that shows what a skill would do at the level it is about to reach, and beside it
 * what it does now if the hero already has it. PopupSkillLevelUp keeps its cards and fills them
 * again through SetSkill at each opening, so SetSkill has to set every part that differs between
 * skills or that the last choice has changed. The popup reads Skill and Priority back to recommend
 * a card and to send the choice, and calls PlaySelectedEffect on the card that is picked.
 */
using ClientDataContainer;
using GameContents.Battle.Skills;
using SkiaSharp;
using Vorn.Client.UI;
using Vorn.Client.UI.Parts;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Text;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>A skill to learn, as a card. It reads upwards: from what the hero can do to what it could do.</summary>
public sealed class SkillCandidateData : Node
{
    public const float CardWidth = 344;
    public const float CardHeight = 476;

    private static readonly TextStyle Description = Texts.Body.Wrapped with { VerticalAlign = VerticalAlign.Top };

    private readonly Picture background = new Picture().Stretched();
    private readonly Picture skillBackground = new Picture().At(12, 16, 320, 152);
    private readonly Picture dragon = new Picture().At(24, -58, 297, 159);
    private readonly SkillPicture skillIcon = new(128);
    private readonly Label skillName = new(Texts.Outlined.Sized(28).Centred);
    private readonly Picture well = Pieces.Well(20, 224, 304, 134);
    private readonly Label nextSkillDescription = new(Description);
    private readonly Label currentSkillDescription = new(Description.Sized(18).Coloured(Colours.Lilac) with { SmallestSize = 16 });
    private readonly Picture climb = Pieces.Icon("arrow-up", 26);
    private readonly Node selectedImage = new SelectedRim().Stretched(-5).Hidden();

    public SkillCandidateData()
    {
        this.Sized(CardWidth, CardHeight);
        well.BlocksPointer = false;
        Add(
        [
            selectedImage, background, skillBackground, dragon, skillIcon.At(108, 34), skillName.At(20, 174, 304, 44), well, nextSkillDescription,
            currentSkillDescription.At(28, 366, 288, 82), climb.At((CardWidth - 26) / 2, 345),
        ]);
    }

    public Skill? Skill { get; private set; }

    /// <summary>
    /// Zero when the hero's record doesn't name the skill; the popup recommends only active cards
    /// above zero.
    /// </summary>
    public int Priority { get; private set; }

    public void SetSkill(Skill skill, int priority)
    {
        (Skill, Priority) = (skill, priority);
        var template = skill.Template;
        // Looks for the hero's own copy of the skill, leaving out move skills. Without a battle or
        // a playing unit nothing is found, and the card shows the skill as new.
        var known = BattleManager.Instance.Battle?.GetPlayingUnit()?.GetAllSkills().Find(own => !own.IsMoveSkill && own.GetTemplateId() == template.Id);
        // The level of the hero's own copy counts before that of the candidate, and nothing goes
        // below 0. A known skill at level 2 shows "Lv.3" now and "Lv.4" next; a new one at level 0
        // shows just "Lv.1".
        var (isKnown, level) = (known is not null, Math.Max(0, known?.level ?? skill.level));
        var kind = (template.Type == SkillType.Passive ? "passive" : "active") + (template.SkillCategory == SkillCategoryType.Ultimate ? "-ultimate" : "");
        this.Named(template.StringId);
        // The popup fades out the cards that weren't picked and lights the rim of the one that
        // was; both are undone here before the card is used again.
        Alpha = 1;
        selectedImage.Active = false;
        background.Sprite = Pieces.Ui(isKnown ? "card-skill-owned" : "card-skill-new");
        skillBackground.Sprite = Pieces.Ui("skill-field-" + kind);
        dragon.Active = template.SkillCategory == SkillCategoryType.Ultimate;
        dragon.Sprite = Pieces.Ui(template.Type == SkillType.Passive ? "skill-dragon-passive" : "skill-dragon-active");
        skillIcon.Show(template);
        skillName.Text = StringsTemplate.GetSkillNameString(template.Id);
        // A new skill has no current description, so the well grows over that space: it ends at
        // 224 + 226 = 450 instead of 224 + 134 = 358.
        well.Size = new(304, isKnown ? 134 : 226);
        nextSkillDescription.At(36, 236, 272, isKnown ? 112 : 202);
        nextSkillDescription.Style = isKnown ? Description.Coloured(Colours.Good) : Description with { VerticalAlign = VerticalAlign.Middle };
        nextSkillDescription.Text = Describe(skill, isKnown ? level + 1 : level);
        currentSkillDescription.Active = climb.Active = isKnown;
        currentSkillDescription.Text = isKnown ? Describe(skill, level) : "";
    }

    private static string Describe(Skill skill, int level) => $"Lv.{level + 1}    {StringsHelper.GetDescription(skill.GetMaster(), skill.Template, level)}";

    public void PlaySelectedEffect()
    {
        selectedImage.Active = true;
        // Takes 0.32 seconds, well within the second that the popup waits before it closes, and
        // runs on unscaled time as that wait does.
        this.Play(Clip.Sequence(this.ScaleTo(1.08f, 0.12f), this.ScaleTo(1, 0.2f, Ease.OutBack)), unscaled: true);
    }

    private sealed class SelectedRim : Node
    {
        private static readonly SKPaint Light = new() { Color = new SKColor(0xff, 0xf0, 0xb8), IsAntialias = true };

        protected override void Draw(SKCanvas canvas) => canvas.DrawRoundRect(0, 0, Width, Height - 6, 29, 29, Light);
    }
}
