/*
 * Compares what the battle scene shows with what the simulated battle holds, turn by turn. A test
 * prepares a battle with a fixed seed, through BattleLauncher or Start, and Watch then plays it to
 * its end in a WatchedScene. That scene checks places, visibility, the fallen and the traps before
 * each new turn and collects differences as messages, which the tests expect to be empty. Seeds
 * and teams are chosen for the rare situations they lead to, so a change in the order of random
 * draws can make a case lose its point without failing.
 */
using System.Numerics;
using ClientDataContainer;
using GameContents.Battle;
using GameContents.Battle.Items;
using GameContents.Battle.Party;
using GameContents.Data;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;
using Vorn.Client.Scenes.BattleScene;
using Vorn.Client.Scenes.BattleScene.Field;

namespace Vorn.Client.Tests.Battle;

public sealed class FieldFollowsBattleTests : IDisposable
{
    /// <summary>
    /// These are the ids of the heroes' templates. They have gaps, so they can not be counted
    /// through.
    /// </summary>
    private const int Fighter = 1000;
    private const int Magician = 1001;
    private const int Priest = 1002;
    private const int Archer = 1003;
    private const int Thief = 1004;
    private const int Warrior = 1006;
    private const int Bard = 1008;
    private const int Paladin = 1009;
    private const int Captain = 1010;
    private const int Witch = 1011;
    private const int Valkyrie = 1012;
    private const int Clown = 1013;
    private const int Knight = 1014;
    private const int Ninja = 1016;
    private const int Berserker = 1017;
    private const int Incubus = 1018;
    private const int Succubus = 1019;
    private const int Lich = 1020;
    private const int Wukong = 1021;
    private const int Commander = 1022;
    private const int Merchant = 1023;
    private const int Ranger = 1024;

    private readonly BattleScreen screen = new();

    public void Dispose() => screen.Dispose();

    [Theory]
    [InlineData(13, new[] { Incubus, Wukong, Berserker }, new[] { Paladin, Thief, Knight })] // one answers when the Knight swaps places with another
    [InlineData(1490, new[] { Magician, Incubus, Captain }, new[] { Fighter, Ninja, Succubus })] // a charm ends while the charmed one still changes sides
    [InlineData(1975, new[] { Succubus, Ninja, Archer }, new[] { Incubus, Lich, Ranger })]
    [InlineData(1298, new[] { Priest, Thief, Lich }, new[] { Wukong, Commander, Merchant })] // one comes to a cell that is full, but not of the living
    public void Everybody_stands_where_the_battle_has_them(int seed, int[] allies, int[] enemies)
    {
        new BattleLauncher(allies, enemies, seed, IsDoubleSpeed: false, Mode: null).Prepare();

        Assert.Empty(Watch().Misplaced);
    }

    [Fact]
    public void Whoever_hides_is_seen_again_afterwards()
    {
        new BattleLauncher([Ninja, Thief, Paladin], [Fighter, Warrior, Knight], Seed: 1, IsDoubleSpeed: false, Mode: null).Prepare();

        var scene = Watch();

        // Without this the test would also pass if nobody had ever hidden; the traps below are
        // guarded in the same way.
        Assert.True(scene.HasSeenHidden);
        Assert.Empty(scene.Misplaced);
    }

    /// <summary>Whoever is pushed, pulled or charmed into a trap sets it off like one who walks, and skills grow while their traps are laid.</summary>
    [Theory]
    [InlineData(29)]
    [InlineData(53)]
    [InlineData(81)]
    public void The_traps_on_the_field_are_those_of_the_battle(int seed)
    {
        Start(seed, [Valkyrie, Clown, Ranger], [Valkyrie, Magician, Thief]);

        var scene = Watch();

        Assert.True(scene.MostTraps > 0);
        Assert.Empty(scene.Misplaced);
    }

    [Fact]
    public void Those_who_are_charmed_together_stand_beside_each_other()
    {
        Start(seed: 2, [Wukong, Berserker, Bard], [Succubus, Witch, Lich]);

        Assert.Empty(Watch().Misplaced);
    }

    /// <summary>Who comes back to a live game gets into a battle that goes on.</summary>
    [Theory]
    [InlineData(29, new[] { Valkyrie, Clown, Ranger }, new[] { Valkyrie, Magician, Thief })]
    [InlineData(53, new[] { Valkyrie, Clown, Ranger }, new[] { Valkyrie, Magician, Thief })]
    [InlineData(2, new[] { Wukong, Berserker, Bard }, new[] { Succubus, Witch, Lich })]
    public void Who_comes_late_finds_the_battle_as_it_stands(int seed, int[] allies, int[] enemies)
    {
        var seenFallen = 0;
        // Joins at turns 4, 9, 14, 19 and 24, each time in a new battle from the same seed, which
        // first runs up to that turn without a scene.
        for (var turn = 4; turn <= 24; turn += 5)
        {
            Start(seed, allies, enemies);
            var battle = BattleManager.Instance.Battle!;
            while (battle.State != BattleState.Ended && battle.CurrentTurn < turn)
                BattleManager.Instance.RaceTurnOfLocalBattles();
            // Later turns would find the same battle ended too, so there is nothing more to try.
            if (battle.State == BattleState.Ended)
                break;

            // The events of the turns nobody watched are dropped, so the scene has to build the
            // field from the battle's state and can not replay its way there.
            BattleManager.Instance.ClearInvokedEvents();
            seenFallen += battle.GetAllUnitsInBattle().Count(static unit => unit.IsDead());

            var scene = Watch();

            Assert.Empty(scene.Misplaced);
            // Taken away before the next round of the loop adds another scene to the same root.
            scene.Destroy();
        }

        // At least one late arrival must have met somebody fallen, or that case would go untested.
        Assert.True(seenFallen > 0);
    }

    /// <summary>With skills that nobody has from the start.</summary>
    private static void Start(int seed, int[] allies, int[] enemies)
    {
        // Makes nicknames unique when a hero is on both sides: the two Valkyries become "1012 1"
        // and "1012 4".
        var number = 0;
        // Shared by all heroes for their choice of skills, so the result depends on the order in
        // which they ask, which the seed keeps the same.
        var random = new RandomGeneratorByFixedSeed(seed);
        var (blue, red) = (Array.ConvertAll(allies, Make), Array.ConvertAll(enemies, Make));
        blue[0].SetPlayingCharacter();
        BattleManager.Instance.DeleteGameManager();
        BattleManager.Instance.SkillLevelUpController = null;
        BattleManager.Instance.StartLocalBattle(
            new PartyMakingInfo(Consts.TeamType.Blue, blue), new PartyMakingInfo(Consts.TeamType.Red, red),
            new ItemPool(new RandomGeneratorByFixedSeed(seed), []), TemplateContainer<MapsTemplate>.Find(1000), seed);

        CharacterDataForBattle Make(int heroId)
        {
            var learning = new SkillLevelUpController();
            // Set after construction because the function refers to the controller itself. It
            // picks one of the offered skills by chance.
            learning.AskLevelUpFunc = candidates => learning.SetLevelUpSkill(candidates[random.GetRandom(candidates.Count)].GetTemplateId(), 0);
            var hero = LocalPlayers.Make($"{heroId} {++number}", heroId, gold: 0, learning, new AIItemController(), knowsAllSkills: true);
            var skillCount = TemplateContainer<CharactersTemplate>.Find(heroId).Skills.Count;
            hero.BaseData.Skills.Clear();
            // Replaces the skills with the first and the last five of the hero's list. With 12
            // skills these are the indexes 0 and 7 to 11. The list must have at least five, or the
            // range would start below zero.
            hero.BaseData.Skills.AddRange(CharacterStatHelper.Instance.MakeCustomCharacterSkills(heroId, [0, .. Enumerable.Range(skillCount - 5, 5)])!);
            hero.InitialXOffset = 1;
            return hero;
        }
    }

    /// <summary>
    /// Adds its own scene to the root in place of loading the usual one. Play returns when the end
    /// of the battle is announced, so the records of the returned scene are complete by then.
    /// </summary>
    private WatchedScene Watch()
    {
        var scene = new WatchedScene();
        screen.Play(() => screen.Screen.Game.Root.Add(scene));
        return scene;
    }

    private sealed class WatchedScene : LocalBattleScene
    {
        /// <summary>
        /// Where each unit stood at the last check. Fallen ones stay in it, so they have to be
        /// filtered out when places are compared.
        /// </summary>
        private readonly Dictionary<UnitData, Vector2> places = [];

        public HashSet<string> Misplaced { get; } = [];

        public int MostTraps { get; private set; }

        public bool HasSeenHidden { get; private set; }

        /// <summary>The battle goes on, so all that has happened was shown. Only some may still walk.</summary>
        protected override void ProcessRaceTurn()
        {
            foreach (var unitData in AllyDatas.Concat(EnemyDatas).Where(static unitData => !unitData.Unit.IsDead()))
            {
                var place = unitData.ObjectInScene.ScenePosition;
                var cell = unitData.Unit.Position.GetX();
                // Somebody is misplaced only when standing still since the last check and yet not
                // at the end point of the cell; whoever has moved may still be on the way. On the
                // first check there is nothing to compare with.
                if (places.TryGetValue(unitData, out var before) && before == place && place != Show.Formation.GetEndPoint(cell, unitData.FormationOrder, unitData))
                    Misplaced.Add($"{unitData.Unit.Nickname} at {place} is on cell {cell} in turn {Battle.CurrentTurn}");
                places[unitData] = place;

                var isHidden = unitData.Unit.IsOnAbnormalState(AbnormalStateType.Hide);
                var opacity = unitData.ObjectInScene.Descendants().OfType<UnitFigure>().Single().Opacity;
                // Wrong both ways: hidden but fully opaque, or not hidden but still faint.
                if (isHidden != opacity < 1)
                    Misplaced.Add($"{unitData.Unit.Nickname} is {(isHidden ? "" : "not ")}hidden and seen at {opacity} in turn {Battle.CurrentTurn}");
                HasSeenHidden |= isHidden;
            }

            var standing = places.Where(static unit => !unit.Key.Unit.IsDead()).ToArray();
            // Six living units on five different places mean that two share one.
            if (standing.DistinctBy(static unit => unit.Value).Count() < standing.Length)
                Misplaced.Add($"two in one place in turn {Battle.CurrentTurn}");

            // Catches the fallen who are still shown as well as the living who are not.
            if (AllyDatas.Concat(EnemyDatas).Any(static unitData => unitData.Unit.IsDead() == unitData.ObjectInScene.Active))
                Misplaced.Add($"fallen ones in turn {Battle.CurrentTurn}");

            var traps = Descendants().OfType<BaseFacility>().Select(static trap => trap.FacilityId).ToHashSet();
            // The sets must be equal, so a trap left lying on the field counts as much as one that
            // is not shown.
            if (!traps.SetEquals(Battle.Traps.Select(static trap => trap.Id)))
                Misplaced.Add($"traps in turn {Battle.CurrentTurn}");
            MostTraps = Math.Max(MostTraps, traps.Count);
            // Comes last, so that the checks see the field before the next turn changes the
            // battle.
            base.ProcessRaceTurn();
        }
    }
}
