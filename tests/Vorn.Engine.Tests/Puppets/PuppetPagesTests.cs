/*
 * Renders the figures and motions of the game into two large pages, and checks on the way that
 * something shows in each cell or row. DrawAt places a puppet with its feet at a point of the
 * page, and HasPicture looks for anything that differs from the background there. Two more tests
 * compare the two ways of drawing a puppet and check the animation names used in a data table. The
 * store is synchronous, so pictures are there at the first draw.
 */
using System.Text.RegularExpressions;
using SkiaSharp;
using Vorn.Engine.Pictures;
using Vorn.Engine.Puppets;
using Xunit;

namespace Vorn.Engine.Tests.Puppets;

/// <summary>Draws every figure and every motion of the game, for the eye and to find what is missing.</summary>
public sealed class PuppetPagesTests
{
    private const int Frames = 12;

    private static readonly SKPaint Ink = new() { Color = new SKColor(0xff, 0xf3, 0xdc), IsAntialias = true };
    private static readonly SKPaint Ground = new() { Color = new SKColor(0x9f, 0xb0, 0xc8, 0x99) };
    private static readonly SKPaint HitGround = new() { Color = new SKColor(0xff, 0x7a, 0x3c, 0x40) };
    private static readonly SKFont Font = new(SKTypeface.Default, 13);

    private readonly PuppetStore store = new(Artifacts.Art, PixelCache.Shared, LoadQueue.Shared) { Synchronous = true };

    [Fact]
    public void All_puppets_stand()
    {
        const int columns = 10;
        const int cell = 190;
        // A file name is a figure and perhaps a skin: Doll.blue gives Doll and blue. Sorting by
        // length puts the plain figure before its skins.
        var looks = Directory.GetFiles(Path.Combine(Artifacts.Art, "characters"), "*.svg")
            .Select(file => Path.GetFileNameWithoutExtension(file).Split('.')).OrderBy(look => look[0]).ThenBy(look => look.Length).ToArray();

        // Each row is 20 pixels higher than a cell, for the name below the figure. Rows are
        // rounded up: 11 looks give (11 + 9) / 10 = 2.
        using var page = new SKBitmap(columns * cell, (looks.Length + columns - 1) / columns * (cell + 20));
        using var canvas = new SKCanvas(page);
        canvas.Clear(new SKColor(0x2a, 0x21, 0x40));
        for (var i = 0; i < looks.Length; i++)
        {
            var (name, skin) = (looks[i][0], looks[i].Length > 1 ? looks[i][1] : PuppetStore.DefaultSkin);
            var puppet = new Puppet(name, skin, store);
            puppet.Track.Phase = 0;
            puppet.Play("Stand", loops: true);
            puppet.Step(0.1f);
            var (x, y) = (i % columns * cell + cell / 2, i / columns * (cell + 20) + cell - 8);
            DrawAt(canvas, puppet, x, y, cell / 560f);
            canvas.DrawText(string.Join('.', looks[i]), x, y + 18, SKTextAlign.Center, Font, Ink);
            // The box ends 10 pixels above the feet, so the name written below them cannot pass
            // for a figure.
            Assert.True(HasPicture(page, SKRectI.Create(x - 20, y - 90, 40, 80), page.GetPixel(0, 0)), $"{name} {skin} does not show");
        }

        Artifacts.Save("puppets.png", page);
    }

    [Fact]
    public void Every_animation_plays()
    {
        // Shared motions get a performer who suits them, or one of ten figures in turn by index;
        // motions that belong to one figure are played by that figure.
        var rows = store.Motions.Names.Select((motion, i) => (Motion: motion, Figure: PerformerOf(motion, i)))
            .Concat(store.Motions.OwnMotions.Select(own => (Motion: own.Name, own.Figure))).ToArray();
        const int cell = 130;

        using var page = new SKBitmap(Frames * cell, rows.Length * cell);
        using var canvas = new SKCanvas(page);
        for (var row = 0; row < rows.Length; row++)
        {
            var (name, figure) = rows[row];
            var puppet = new Puppet(figure, store: store);
            var motion = puppet.FindMotion(name)!;
            using var background = new SKPaint { Color = row % 2 == 0 ? new SKColor(0x31, 0x28, 0x4a) : new SKColor(0x2a, 0x21, 0x40) };
            var seen = 0;
            canvas.Save();
            canvas.ClipRect(SKRect.Create(0, row * cell, page.Width, cell)); // one who falls from the sky starts above
            canvas.DrawPaint(background);
            for (var frame = 0; frame < Frames; frame++)
            {
                // A loop is divided by 12, as its end would only repeat its start. Any other
                // motion is divided by 11, so that the last frame shows its end: with length 1.1
                // the frames are 0.1 apart.
                var time = motion.Length * frame / (motion.Loops ? Frames : Frames - 1);
                var next = motion.Length * (frame + 1) / (motion.Loops ? Frames : Frames - 1);
                // A hit between this frame and the next would fall through the grid, so the frame
                // moves to it: with frames at 0.4 and 0.5, a hit at 0.45 is shown in the first and
                // its cell is tinted. As time moves along, a later hit in the same span takes
                // over.
                foreach (var hit in motion.Hits)
                {
                    if (hit < time || hit >= next)
                        continue;
                    time = hit;
                    canvas.DrawRect(frame * cell, row * cell, cell, cell, HitGround);
                }

                puppet.Track.Phase = 0;
                var entry = puppet.Play(name);
                puppet.Step(1); // past the blending from the frame before
                // Set after the step, which would otherwise carry the motion a second past the
                // wanted moment.
                entry.Time = time;
                var (x, y) = (frame * cell + cell / 2, row * cell + cell - 14);
                canvas.DrawLine(frame * cell + 6, y, frame * cell + cell - 6, y, Ground);
                DrawAt(canvas, puppet, x, y, cell / 620f);
                if (HasPicture(page, SKRectI.Create(x - 20, y - 80, 40, 70), background.Color))
                    seen++;
            }

            // At least 7 of the 12 frames must show something; a figure may be out of sight in the
            // others.
            Assert.True(seen > Frames / 2, $"{figure} is hardly to be seen in {name}");
            canvas.DrawText($"{name} ({figure})", 6, row * cell + 14, SKTextAlign.Left, Font, Ink);
            canvas.Restore();
        }

        Artifacts.Save("animations.png", page);
    }

    [Fact]
    public void A_puppet_looks_the_same_with_and_without_a_graphics_card()
    {
        // Stepped once and then left alone, so both shots show the same pose.
        var puppet = new Puppet("Magician", store: store);
        puppet.Track.Phase = 0;
        puppet.Play("Spin");
        puppet.Step(0.4f);
        var differences = 0L;
        using var inMemory = Shoot(false);
        using var onCard = Shoot(true);
        // Both bitmaps have the same size and format, so their bytes can be paired.
        foreach (var (one, other) in inMemory.GetPixelSpan().ToArray().Zip(onCard.GetPixelSpan().ToArray()))
            differences += Math.Abs(one - other);

        // Two empty grey pictures would also be equal.
        Assert.True(HasPicture(inMemory, SKRectI.Create(100, 50, 100, 200), SKColors.Gray));
        Assert.InRange((double)differences / inMemory.ByteCount, 0, 0.5); // soft edges may differ by a shade

        // Only the flag differs between the shots; both are drawn into memory, so the test needs
        // no graphics card. The caller owns the bitmap.
        SKBitmap Shoot(bool card)
        {
            puppet.DrawsAsOnGraphicsCard = card;
            var bitmap = new SKBitmap(Rasteriser.Info(300, 300));
            using var canvas = new SKCanvas(bitmap);
            canvas.Clear(SKColors.Gray);
            // Moves the figure by parts of a pixel, so that its edges do not fall on whole ones.
            canvas.Translate(0.3f, 0.6f);
            DrawAt(canvas, puppet, 150, 280, 0.5f);
            return bitmap;
        }
    }

    /// <summary>The table says what a skill looks like; nothing else would notice a name that is misspelt there.</summary>
    [Fact]
    public void The_table_names_only_animations_that_exist()
    {
        var table = Path.Combine(Artifacts.Art, "..", "data", "CharactersSkillAnimation.json");
        var names = Regex.Matches(File.ReadAllText(table), "\"AnimationName\": *\"([^\"]+)\"").Select(match => match.Groups[1].Value).ToHashSet();
        // If the pattern found nothing, the check below would pass without having compared a name.
        Assert.NotEmpty(names);
        Assert.Empty(names.Except(store.Motions.Names));
    }

    /// <summary>Somebody who holds the right thing.</summary>
    private static string PerformerOf(string motion, int i) => motion switch
    {
        "Play" => "Bard",
        "ShootBow" => "Archer",
        "ShootGun" => "Captain",
        "HookPull" => "Captain",
        "Dance" => "Dancer",
        "PunchCombo" => "Fighter",
        "Stab" => "Thief",
        "ShieldUp" => "Knight",
        _ => new[] { "Magician", "Warrior", "Valkyrie", "Priest", "Wukong", "Witch", "Goblin", "Paladin", "Skeleton_archer", "Ninja" }[i % 10],
    };

    /// <summary>
    /// Moved before it is scaled, so x and y are pixels of the page, whatever the scale.
    /// </summary>
    private static void DrawAt(SKCanvas canvas, Puppet puppet, float x, float y, float scale)
    {
        canvas.Save();
        canvas.Translate(x, y);
        canvas.Scale(scale);
        puppet.Draw(canvas);
        canvas.Restore();
    }

    /// <summary>
    /// Looks only at the middle column of the box, from top to bottom, so something beside that
    /// column is not found. One pixel of any other colour is enough.
    /// </summary>
    private static bool HasPicture(SKBitmap page, SKRectI box, SKColor background)
    {
        for (var y = box.Top; y < box.Bottom; y++)
        {
            if (page.GetPixel(box.MidX, y) != background)
                return true;
        }

        return false;
    }
}
