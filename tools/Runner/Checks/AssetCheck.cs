/*
 * Compares names in the loaded tables with what lies in the content folder and reports each one
 * that has no counterpart there. Run calls four checks that share nothing but the Faults they add
 * to, so their order only sets the order of the report. Pictures and sounds end in CheckFile,
 * which looks for a file on disk, while motions are looked up by name in sets read from two JSON
 * files. References such as a skin's hero are followed without a test, so ContentChecker runs this
 * only when no fault has been found before.
 */
using System.Text.Json;
using ClientDataContainer;
using MorvelUtils.Framework;

namespace Runner.Checks;

/// <summary>Every picture, sound and motion that the tables name is a file.</summary>
internal static class AssetCheck
{
    public static void Run(Faults faults)
    {
        CheckHeroes(faults);
        CheckIcons(faults);
        CheckSounds(faults);
        CheckMotions(faults);
    }

    private static void CheckHeroes(Faults faults)
    {
        // Both documents must stay open until the loop is done, because RootElement reads from
        // them. A missing or malformed file throws here instead of adding a fault.
        using var motions = JsonDocument.Parse(File.ReadAllBytes(ContentFolder.PathOf("art", "animations", "characters.json")));
        using var looks = JsonDocument.Parse(File.ReadAllBytes(ContentFolder.PathOf("battle", "heroes.json")));
        foreach (var hero in Records.Of<CharactersTemplate>())
        {
            CheckPicture(hero, "SkeletonName", "characters", hero.SkeletonName, faults);
            faults.Unless(motions.RootElement.TryGetProperty(hero.SkeletonName, out _), hero, "SkeletonName", $"art/animations/characters.json has no row {hero.SkeletonName}");
            faults.Unless(looks.RootElement.TryGetProperty(hero.SkeletonName, out _), hero, "SkeletonName", $"battle/heroes.json has no row {hero.SkeletonName}");
            if (hero.IsPlayableCharacter)
            {
                CheckPicture(hero, "StringId", "common", $"Piece_{hero.StringId}", faults);
                CheckPicture(hero, "StringId", "common", $"{hero.StringId}Skill", faults);
            }
        }

        // A default skin needs no pictures of its own here. The others take the portrait name from
        // the hero's skeleton, so a skeleton X needs art/characters/X.alt.svg.
        foreach (var skin in Records.Of<SkinsTemplate>().Where(skin => !skin.IsDefault))
        {
            CheckPicture(skin, "StringId", "characters", $"{skin.CharacterRef.SkeletonName}.alt", faults);
            CheckPicture(skin, "StringId", "common", $"Piece_{skin.StringId}", faults);
        }
    }

    private static void CheckIcons(Faults faults)
    {
        foreach (var skill in Records.Of<SkillsTemplate>())
            CheckPicture(skill, "Icon", "skills", skill.Icon, faults);
        foreach (var item in Records.Of<ItemsTemplate>())
            CheckPicture(item, "Icon", "items", item.Icon, faults);
        foreach (var buff in Records.Of<SkillsEffectsBuffTemplate>())
            CheckPicture(buff, "Icon", "status", buff.Icon, faults);

        foreach (var box in Records.Of<BoxesTemplate>())
        {
            CheckPicture(box, "StringId", "common", box.StringId, faults);
            CheckPicture(box, "StringId", "common", $"{box.StringId}Open", faults);
        }

        // EconomyCheck wants the id of such goods to be a skin's, and CheckHeroes already looks
        // for the pictures of skins that are not the default.
        foreach (var good in Records.Of<GoodsTemplate>().Where(good => good.Category != GoodsCategoryType.SkinGoods))
            CheckPicture(good, "StringId", "common", good.StringId, faults);
        foreach (var good in Records.Of<ClanGoodsTemplate>())
            CheckPicture(good, "StringId", "common", good.StringId, faults);
        foreach (var gift in Records.Of<AchievementsTemplate>().Where(quest => quest.Type == DailyAchievementType.FreeItems))
            CheckPicture(gift, "StringId", "common", gift.StringId, faults);

        foreach (var step in Records.All().OfType<TrophyRoadTemplate>())
        {
            // A step fills either Reward or Box, which EconomyCheck tests, so joining the two
            // strings yields the one that is set.
            foreach (TrophyRoadTemplate.CRewards rewards in new TrophyRoadTemplate.CRewards[] { step.NormalRewards, step.PremiumRewards })
                CheckPicture(step, rewards is TrophyRoadTemplate.CNormalRewards ? "NormalRewards" : "PremiumRewards", "common", rewards.Reward + rewards.Box, faults);
        }
    }

    private static void CheckSounds(Faults faults)
    {
        foreach (var skill in Records.Of<SkillsTemplate>())
        {
            // The file name is the enum name without its prefix: UltimateX is looked up as
            // sounds/ultimates/X.ogg.
            if (skill.PrepareSound != PrepareSound.None)
                CheckFile(skill, "PrepareSound", ["sounds", "ultimates", $"{skill.PrepareSound.ToString().Replace("Ultimate", "")}.ogg"], faults);
            if (skill.HitSound != HitSound.None)
                CheckFile(skill, "HitSound", ["sounds", "effects", $"{skill.HitSound.ToString().Replace("Hit", "")}.ogg"], faults);
        }
    }

    private static void CheckMotions(Faults faults)
    {
        var shared = ReadMotions("humanoid.json");
        var creatures = ReadMotions("creatures.json");
        foreach (var record in Records.Of<CharactersSkillAnimationTemplate>())
        {
            for (var slot = 0; slot < record.Skills.Count; slot++)
            {
                // An empty name means that no motion is asked for. A name found in either of the
                // two sets is enough.
                foreach (var motion in record.Skills[slot].AnimationData.Where(motion => motion.AnimationName.Length > 0))
                    faults.Unless(shared.Contains(motion.AnimationName) || creatures.Contains(motion.AnimationName), record, $"Skills[{slot}]", $"there is no motion {motion.AnimationName}");
            }
        }
    }

    private static HashSet<string> ReadMotions(string file)
    {
        // The set keeps only strings, so it can outlive the document, which is closed on return.
        using var json = JsonDocument.Parse(File.ReadAllBytes(ContentFolder.PathOf("art", "animations", file)));
        var motions = new HashSet<string>();
        Collect(json.RootElement, motions);
        return motions;
    }

    // A motion is an object with a length; creatures have theirs in groups.
    private static void Collect(JsonElement group, HashSet<string> motions)
    {
        foreach (var entry in group.EnumerateObject().Where(entry => entry.Value.ValueKind == JsonValueKind.Object))
        {
            // Group names are dropped: {"a": {"b": {"length": 1}}} yields b, not a. Nothing inside
            // a motion is searched further.
            if (entry.Value.TryGetProperty("length", out _))
                motions.Add(entry.Name);
            else
                Collect(entry.Value, motions);
        }
    }

    /// <summary>
    /// An empty name is not skipped but looked up as ".svg", so a forgotten icon shows up as a
    /// fault.
    /// </summary>
    private static void CheckPicture(TemplateBase record, string column, string folder, string name, Faults faults) =>
        CheckFile(record, column, ["art", folder, name + ".svg"], faults);

    private static void CheckFile(TemplateBase record, string column, string[] path, Faults faults) =>
        faults.Unless(File.Exists(ContentFolder.PathOf(path)), record, column, $"there is no {string.Join('/', path)}");
}
