/*
 * Renders one PNG sheet per hero and skill type, with a row for each skill and a column for each
 * moment. Run loads the game data, picks the heroes named in the arguments (or all of them) and
 * calls Draw once for active and once for passive skills. Draw plays each skill on a SkillStage of
 * its own, paints the stage onto a full-size screen surface at five moments and copies a shrunken
 * cut-out of it into the sheet.
 */
using ClientDataContainer;
using MorvelUtils.Framework;
using Protocol.GameWebAndClient;
using SkiaSharp;
using Vorn.Client;
using Vorn.Engine;
using Vorn.Engine.Puppets;

namespace Runner;

/// <summary>Draws how skills look, moment by moment, so that somebody can look at all of them.</summary>
internal sealed class SkillStripsVerb : IVerb
{
    /// <summary>
    /// Pixels above a row's pictures, kept free for its line of text.
    /// </summary>
    private const int Caption = 20;
    private const float Shrunk = 0.4f;

    /// <summary>Moments, in milliseconds: during the wind-up, before the release, and after the damage shows.</summary>
    private static readonly int[] AfterHit = [50, 180, 450];

    public string Name => "skills";

    public string Help => "[HERO...] [--far]: every skill as a strip of pictures, below artifacts/skills; with --far from the enemy's side";

    public int Run(string[] args)
    {
        MorvelUtils.Log.Log.SetNeverExit(true);
        StringsTemplate.SetLanguageType(LanguageType.English);
        JsonLoader.InitializeJsonData();
        PuppetStore.Game.Synchronous = true;

        var isFar = args.Contains("--far");
        // Whatever is not --far counts as a hero's StringId, compared exactly. A name that matches
        // none draws nothing, and the result is still 0.
        var names = args.Where(static arg => arg != "--far").ToArray();
        var folder = Path.Combine(ContentFolder.Root, "..", "artifacts", "skills");
        Directory.CreateDirectory(folder);
        foreach (var character in TemplateContainer<CharactersTemplate>.Values)
        {
            if (names.Length == 0 || names.Contains(character.StringId))
            {
                Draw(character, SkillType.Active, isFar, Path.Combine(folder, character.StringId + (isFar ? "-far.png" : ".png")));
                Draw(character, SkillType.Passive, isFar, Path.Combine(folder, character.StringId + (isFar ? "-passive-far.png" : "-passive.png")));
            }
        }

        return 0;
    }

    private static void Draw(CharactersTemplate character, SkillType type, bool isFar, string file)
    {
        // The part of the screen that is kept, in screen pixels. Near, 780 x 430 shrinks to 312 x
        // 172; far, 1020 x 410 shrinks to 408 x 164.
        var area = isFar ? new SKRectI(130, 200, 1150, 610) : new SKRectI(250, 180, 1030, 610);
        var (width, height) = ((int)(area.Width * Shrunk), (int)(area.Height * Shrunk));
        // Slots count from 1, the Skills list from 0. Filtering keeps the numbers, so a passive
        // skill in third place is still played and captioned as 3.
        var slots = Enumerable.Range(1, character.Skills.Count).Where(slot => !character.Skills[slot - 1].IsInvalid() && character.Skills[slot - 1].Type == type).ToArray();
        if (slots.Length == 0)
            return;

        // Two moments before the hit and three after it make five columns: two skills seen from
        // near give 1560 x 384 pixels.
        using var sheet = SKSurface.Create(new SKImageInfo(width * (2 + AfterHit.Length), (height + Caption) * slots.Length));
        sheet.Canvas.Clear(new SKColor(0x1b, 0x15, 0x30));
        using var font = new SKFont(SKTypeface.Default, 13);
        using var white = new SKPaint { Color = SKColors.White, IsAntialias = true };

        using var screen = SKSurface.Create(new SKImageInfo((int)Game.SurfaceWidth, (int)Game.SurfaceHeight));
        for (var row = 0; row < slots.Length; row++)
        {
            var slot = slots[row];
            // A new stage per row, so that nothing of the previous skill is left in the picture.
            using var stage = new SkillStage(character, isFar);
            var skill = character.Skills[slot - 1];
            var top = (height + Caption) * row;
            var hit = skill.PrepareTime + skill.FireTime;
            // With 300 ms of preparing and 200 ms of firing, the hit is at 500 and the moments are
            // 200, 400, 550, 680 and 950. They must rise, because one playing of the skill is
            // stepped through them all.
            int[] moments = [skill.PrepareTime * 2 / 3, skill.PrepareTime + skill.FireTime / 2, .. AfterHit.Select(after => hit + after)];
            sheet.Canvas.DrawText($"{slot} {skill.StringId} ({skill.Type} {skill.SkillCategory}, {skill.PrepareTime}/{skill.FireTime} ms)", 6, top + 15, SKTextAlign.Left, font, white);
            stage.Play(skill, slot);
            for (var i = 0; i < moments.Length; i++)
            {
                stage.StepTo(moments[i]);
                stage.Draw(screen.Canvas);
                using var picture = screen.Snapshot();
                // Three pixels less than the column's width leave a gap between neighbours.
                sheet.Canvas.DrawImage(picture, area, SKRect.Create(i * width, top + Caption, width - 3, height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            }
        }

        using var image = sheet.Snapshot();
        using var png = image.Encode(SKEncodedImageFormat.Png, 90);
        File.WriteAllBytes(file, png.ToArray());
        Console.WriteLine(Path.GetFullPath(file));
    }
}
