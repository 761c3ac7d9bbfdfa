/*
 * Builds a real battle from template names, wraps its units and puts them on a MainLayer, so that
 * tests can place figures and step frames by hand. The constructor keeps a fixed order: the client
 * screen, the prepared battle, the wrapped units, then the layer with its map and characters. Hero
 * and Enemy are the first unit of each team, and the helpers for events and places work on these
 * two. Dispose passes on to the client screen.
 */
using System.Numerics;
using ClientDataContainer;
using GameContents.Battle.Effects;
using GameContents.Battle.Events;
using GameContents.Battle.Events.UnitEvents;
using Vorn.Client.Scenes.BattleScene;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Engine.Testing;

namespace Vorn.Client.Tests.BattleField;

/// <summary>A battlefield without the battle scene that moves things on it.</summary>
public sealed class Field : IDisposable
{
    private readonly ClientScreen client;

    public Field(string[]? allies = null, string[]? enemies = null, string language = "English")
    {
        client = new ClientScreen(language);
        // Prepare must run before BattleManager.Instance.Battle is read below, and the constant
        // seed keeps chance the same for each test.
        new BattleLauncher(IdsOf(allies ?? ["Fighter"]), IdsOf(enemies ?? ["Warrior"]), Seed: 1, IsDoubleSpeed: false, Mode: null).Prepare();
        var battle = BattleManager.Instance.Battle!;
        Allies = battle.GetAllAllyUnits().ConvertAll(static unit => new UnitData(unit, false, 0));
        Enemies = battle.GetAllEnemyUnits().ConvertAll(static unit => new UnitData(unit, false, 0));
        Layer = new MainLayer();
        Screen.Game.Root.Add(Layer);
        Layer.MakeMap();
        Layer.MakeCharacters(Allies, Enemies);
        Step();
    }

    public Headless Screen => client.Screen;

    public MainLayer Layer { get; }

    public List<UnitData> Allies { get; }

    public List<UnitData> Enemies { get; }

    public UnitData Hero => Allies[0];

    public UnitData Enemy => Enemies[0];

    /// <summary>Without pictures.</summary>
    public void Step(int frames = 1) => Screen.StepUnseen(frames);

    /// <summary>A blow of the hero at its enemy.</summary>
    public SkillEvent Damage(int slot, DamageType type = DamageType.Physical, SkillDamageType source = SkillDamageType.ActiveAttackSkill)
    {
        // Slots count from 1 and the list from 0, so slot 1 takes Skills[0].
        var skill = Hero.Unit.GetCharactersTemplate().Skills[slot - 1];
        var damage = new DamageSet(10, 0, source, type, skill, false, DamageEffect.AdditionalHitType.None);
        return Record(new DamageEvent(Hero.Unit.GetUnitInfo(), Enemy.Unit.GetUnitInfo(), damage, 0, GameContents.Battle.Units.UnitStats.ShieldDamagedResult.NoShield, 0, 0));
    }

    public SkillEvent Record(BattleEvent battleEvent) => new(Enemy, battleEvent, Enemy);

    /// <summary>
    /// Moves the figure only: the cell in Unit.Position stays as it was.
    /// </summary>
    public void PutHero(float x) => Hero.ObjectInScene.ScenePosition = new Vector2(x, 1);

    public void PutEnemy(float x) => Enemy.ObjectInScene.ScenePosition = new Vector2(x, 1);

    public void SavePng(string name) => client.SavePng("field/" + name);

    public void ExpectError(string part) => client.ExpectError(part);

    public void Dispose() => client.Dispose();

    private static int[] IdsOf(string[] names) => Array.ConvertAll(names, static name => TemplateContainer<CharactersTemplate>.Find(name).Id);
}
