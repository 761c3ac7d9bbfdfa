using System.Globalization;
using ClientDataContainer;
using SkiaSharp;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Pictures;
using Vorn.Engine.Widgets;

namespace Vorn.Client.UI.Parts;

/// <summary>A skill as it looks everywhere: its frame tells the base attack, active and passive skills and the ultimate ones apart.</summary>
public class SkillPicture : Node
{
    private const float DrawnSize = 100;
    private const float PlateSize = 26;

    private static readonly SKPaint Shadow = new() { Color = Colours.Night.WithAlpha(0xb4), IsAntialias = true };

    private readonly Picture plate = new(Pieces.Ui("level"));
    private readonly Label level = new(Texts.Body.Sized(18).Centred);
    private Sprite? icon;
    private Sprite? frame;

    public SkillPicture(float size = DrawnSize)
    {
        this.Sized(size, size);
        IgnoresPointer = true;
        Add(plate.At(size - PlateSize + 3, size - PlateSize + 3, PlateSize, PlateSize).Hidden());
        Add(level.At(size - PlateSize + 3, size - PlateSize + 2, PlateSize, PlateSize).Hidden());
    }

    /// <summary>Null while it shows nothing.</summary>
    public SkillsTemplate? Template { get; private set; }

    /// <summary>Not to be had, or not in use.</summary>
    public bool IsDim { get; set; }

    /// <param name="skillLevel">From 1; 0 for a skill as such, without a number.</param>
    public void Show(SkillsTemplate template, int skillLevel = 0)
    {
        Template = template;
        icon = AtlasControl.GetSkillIcon(template.Icon);
        frame = Pieces.Ui("skill-frame-" + KindOf(template));
        plate.Active = level.Active = skillLevel > 0;
        level.Text = skillLevel.ToString(CultureInfo.InvariantCulture);
    }

    public void Clear()
    {
        Template = null;
        plate.Active = level.Active = false;
    }

    /// <summary>As in the names of the pictures: "basic", "active", "passive-ultimate".</summary>
    public static string KindOf(SkillsTemplate template)
    {
        if (template.SkillCategory is SkillCategoryType.BaseAttack or SkillCategoryType.MoveSkill)
            return "basic";

        var kind = template.Type == SkillType.Passive ? "passive" : "active";
        return template.SkillCategory == SkillCategoryType.Ultimate ? kind + "-ultimate" : kind;
    }

    protected override void Draw(SKCanvas canvas)
    {
        if (Template is null)
            return;

        var unit = Width / DrawnSize;
        var inside = SKRect.Create(8 * unit, 8 * unit, 84 * unit, 84 * unit);
        icon?.Draw(canvas, inside);
        if (IsDim)
            canvas.DrawRoundRect(inside, 12 * unit, 12 * unit, Shadow);
        frame?.Draw(canvas, SKRect.Create(Width, Height));
    }
}
