/*
 * Replays battles from fixed seeds and compares the hash of each event log with a recorded one.
 * Play draws both teams from a generator made from the seed, runs the battle, writes its log to
 * disk and returns the hash, the split log lines and the templates of the skills the units had.
 * One test checks a single hash per seed; the other joins all battles and looks for skills and
 * effects that none of them shows. The constructor must have loaded the tables and set the
 * language first.
 */
using ClientDataContainer;
using GameContents.Tests.Battle;
using MorvelUtils.Framework;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;
using Runner.Simulation;

namespace GameContents.Tests.Skills;

/// <summary>
/// Battles that together show every skill of every hero and every instant effect. A change of one draw or one rounding
/// changes their hashes. The event log of each battle is left under artifacts/battles: the first line in which it differs
/// from that of another version shows where the two part, and its SHA-256 is the new hash when the change is meant.
/// </summary>
[Collection("The language of the process")]
public class RecordedBattleTests
{
    private const int Bugbear = 10002; // nobody else jumps to a friend

    /// <summary>
    /// The keys feed both tests, so a seed can only go if the remaining battles still cover what it
    /// alone showed.
    /// </summary>
    private static readonly Dictionary<int, string> Hashes = new()
    {
        [1] = "c7db6e3189a8fd2078ff47b0e22d0572e9f144b61844c18e8e93e5be7d383950",
        [69] = "b0eec2d23293a990e875d5566ff10bcd758c7c13d0c52a067f3a106f4f562dc1",
        [1356] = "3597ae3cfb10fd1ee70a9adc4775d7432c67fcad41ecc032cf15e80cf6a9698d",
        [2021] = "f8a8dd98ad31a2d49d8da85f38b4337529227ce30033543effebc5408cbc230e",
        [2834] = "3e66b39c61a3ead9de6a366c17897de27ea1312dadb112a4d7eac8963d0250ae",
        [14125] = "09c1714da99230d136dac7c3f53164788f95167827a07e686bd61d4bba4b9484",
        [14146] = "b5f27d839e364bf6b9e41a407f11601f234a564f9474ecbe95a36133dddb10d3",
        [14473] = "326f16c798e0f335a9589047a22515129ec56a65202a42faa467ff333772fc7b",
        [19039] = "b1e68b49426b7f03feeadacc432d6e24bc2748fceaeefb5011d43548a844963b",
        [19954] = "97f54febaadd01143e482d059d98252a8eae17b3205bd494d1e919341c5dde69",
        [21424] = "db1cc7daa873b94c11b2462a1a877fff3eeccb257dbbde4531b84afe08804506",
        [22820] = "5046cd58eb31ba52698d9593df430f6e449e04b5f5ce6edd9dd091c3cc6a5724",
    };

    public static TheoryData<int> Seeds => [.. Hashes.Keys];

    /// <summary>
    /// xunit builds a new instance for each case, so this runs before each one. The language
    /// outlives the test, and classes of one collection do not run in parallel.
    /// </summary>
    public RecordedBattleTests()
    {
        _ = new TestBattle(new TestBattle.Settings()); // brings the tables into memory
        StringsTemplate.SetLanguageType(LanguageType.English); // summoned creatures go by their localized names
    }

    [Theory]
    [MemberData(nameof(Seeds))]
    public void A_battle_is_what_it_was(int seed) => Assert.Equal(Hashes[seed], Play(seed).Hash);

    [Fact]
    public void Together_they_show_everything()
    {
        var battles = Hashes.Keys.Select(Play).ToList();
        var lines = battles.SelectMany(static battle => battle.Lines).ToList();
        // Column 3 holds the event name and column 4 its details: "Skill=123 ..." is cut at the
        // first space and after the equals sign, giving 123.
        var used = lines.Where(static line => line[3] is "StartSkillEvent" or "StartPassiveSkillEvent")
            .Select(static line => int.Parse(line[4].Split(' ')[0]["Skill=".Length..]))
            .Concat(battles.SelectMany(static battle => battle.Known).Where(OnlyRaisesDamage).Select(static skill => skill.Id))
            .ToHashSet();
        // The name stands between "Effect=" and the first bracket, so "Effect=Abc[..." is looked
        // up as "Abc". Names that lead to no valid instant effect drop out.
        var effects = lines.Where(static line => line[3] is "StartSkillEffectEvent" or "StartPassiveSkillEffectEvent")
            .Select(static line => TemplateContainer<SkillsEffectsInstantTemplate>.Find(line[4]["Effect=".Length..line[4].IndexOf('[')]))
            .Where(static effect => !effect.IsInvalid())
            .Select(static effect => effect.Type)
            .ToHashSet();

        Assert.Empty(RecordedHeroes.All.SelectMany(static hero => hero.Skills).Except(used));
        // Except keeps the enum's order, so the expected pair is ordered too. A new InstantType
        // fails here until some battle shows it.
        Assert.Equal([InstantType.Hide, InstantType.Max], Enum.GetValues<InstantType>().Except(effects));

        // Such a skill works without a word.
        static bool OnlyRaisesDamage(SkillsTemplate skill) => skill.PassiveEffectTemplates is [var effects, ..]
            && effects.TrueForAll(static effect => effect.Action is PassiveActionType.DamageUpOnAbnormalState or PassiveActionType.DamageUpOnMyAbnormalState);
    }

    private static (string Hash, List<string[]> Lines, List<SkillsTemplate> Known) Play(int seed)
    {
        using var text = new StringWriter();
        using var log = new Runner.Simulation.EventLog(text, quiet: false, namesBattles: false);
        var random = new RandomGeneratorByFixedSeed(seed);
        // Initializers run in the order written: Blue takes its draws before Red. Swapping them
        // would change both teams and thus the hash.
        var battle = BattleRun.Play(new BattleSettings { Seed = seed, Blue = [.. DrawTeam(random), new PlayerSpec(Bugbear)], Red = DrawTeam(random) }, log);

        var folder = Directory.CreateDirectory(Path.Combine(ContentFolder.Root, "..", "artifacts", "battles"));
        File.WriteAllText(Path.Combine(folder.FullName, $"{seed}.txt"), text.ToString());
        // Only lines with exactly five columns are kept, which makes indexes 3 and 4 valid for the
        // callers and drops the empty piece after a final line break.
        return (
            log.TakeHash(),
            [.. text.ToString().Split('\n').Select(static line => line.Split('\t')).Where(static line => line.Length == 5)],
            [.. battle.GetAllUnitsInBattle().SelectMany(static unit => unit.GetAllSkills()).Select(static skill => skill.Template)]);
    }

    /// <summary>Three heroes at their highest level, with any six skills that a player could choose.</summary>
    private static List<PlayerSpec> DrawTeam(RandomGeneratorByFixedSeed random) =>
    [
        .. Enumerable.Range(0, 3).Select(_ =>
        {
            // Each draw moves the generator on, so the order hero, offset, learned level, skills
            // is part of what the hashes record. Heroes are drawn independently, so a team can
            // hold the same one twice.
            var (hero, skills) = RecordedHeroes.All[random.GetRandom(RecordedHeroes.All.Count)];
            return new PlayerSpec(hero, Exp: 7300, Offset: random.GetRandom(2))
            {
                LearnedLevel = random.GetRandom(4),
                Skills =
                [
                    .. DrawSkills(skills, SkillCategoryType.BaseAttack, 1, random),
                    .. DrawSkills(skills, SkillCategoryType.Ultimate, 1, random),
                    .. DrawSkills(skills, SkillCategoryType.Normal, 4, random),
                ],
            };
        }),
    ];

    private static IEnumerable<CharacterSkill> DrawSkills(List<int> skills, SkillCategoryType category, int count, RandomGeneratorByFixedSeed random) =>
        RandomPicker.Instance.GetSomeOfCandidates(count, skills.FindAll(id => TemplateContainer<SkillsTemplate>.Find(id).SkillCategory == category), random)
            .Select(static id => new CharacterSkill(id, true));
}
