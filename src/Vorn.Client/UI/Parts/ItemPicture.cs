using ClientDataContainer;
using SkiaSharp;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Pictures;

namespace Vorn.Client.UI.Parts;

/// <summary>
/// An item as it looks everywhere: in the frame of its quality, with the stars of its level and the marks of the two sets
/// that it counts for. It draws itself, as a battle shows dozens of them.
/// </summary>
public class ItemPicture : Node
{
    private const float DrawnSize = 96;
    private const float MarkSize = 0.29f;
    private const float LitSize = 1.56f;
    private const float MarkInset = 0.4f;

    private static readonly SKPaint MarkGround = new() { Color = Colours.Outline, IsAntialias = true };

    private Sprite? picture;
    private Sprite? plate;
    private Sprite? rim;
    private Sprite? stars;
    private Sprite? race;
    private Sprite? material;
    private Sprite? litRace;
    private Sprite? litMaterial;
    private int raceStep;
    private int materialStep;

    public ItemPicture(float size = DrawnSize) => this.Sized(size, size);

    /// <summary>Null while it shows nothing.</summary>
    public ItemsTemplate? Template { get; private set; }

    public bool ShowsFrame { get; set; } = true;

    public bool ShowsRace { get; set; }

    public bool ShowsMaterial { get; set; }

    /// <summary>How many items the reached step of the race set needs: its mark gets a light. 0 for none.</summary>
    public int RaceStep
    {
        get => raceStep;
        set => litRace = Light("SetEffectSlotRace_Set_", raceStep = value);
    }

    /// <inheritdoc cref="RaceStep"/>
    public int MaterialStep
    {
        get => materialStep;
        set => litMaterial = Light("SetEffectSlotMaterial_Set_", materialStep = value);
    }

    /// <param name="level">From 1; 0 for an item as such, without stars.</param>
    public void Show(ItemsTemplate template, int level = 0)
    {
        stars = level > 0 ? Pieces.Ui($"Frame_Grade{level}") : null;
        if (Template == template)
            return;

        Template = template;
        picture = AtlasControl.GetItem(template.Icon);
        plate = Pieces.Ui($"Frame_Base_Item_{(int)template.Tier + 1:000}");
        rim = Pieces.Ui($"Frame_Item_{(int)template.Tier + 1:000}s");
        race = AtlasControl.GetSetEffectIcon(template.Race);
        material = AtlasControl.GetSetEffectIcon(template.Material);
    }

    public void Clear() => Template = null;

    private static Sprite? Light(string name, int step) => step > 0 ? AtlasControl.GetFrame(name + step) : null;

    protected override SKRect DrawnBox => SKRect.Create(-Width / 4, -Height / 4, Width * 1.5f, Height * 1.5f);

    protected override void Draw(SKCanvas canvas)
    {
        if (Template is null)
            return;

        var unit = Width / DrawnSize;
        var box = SKRect.Create(Width, Height);
        if (ShowsFrame)
            plate?.Draw(canvas, box);
        picture?.Draw(canvas, SKRect.Create(12 * unit, 10 * unit, 72 * unit, 72 * unit));
        if (ShowsFrame)
            rim?.Draw(canvas, box);

        var mark = MathF.Max(20, Width * MarkSize);
        var inset = mark * MarkInset;
        if (ShowsRace)
            DrawMark(canvas, race, litRace, inset, Height - inset + 2, mark);
        if (ShowsMaterial)
            DrawMark(canvas, material, litMaterial, Width - inset, Height - inset + 2, mark);
        stars?.Draw(canvas, box);
    }

    private static void DrawMark(SKCanvas canvas, Sprite? emblem, Sprite? light, float x, float y, float size)
    {
        canvas.DrawCircle(x, y, size / 2 + 1.5f, MarkGround);
        emblem?.Draw(canvas, Around(x, y, size));
        light?.Draw(canvas, Around(x, y, size * LitSize));
    }

    private static SKRect Around(float x, float y, float size) => SKRect.Create(x - size / 2, y - size / 2, size, size);
}
