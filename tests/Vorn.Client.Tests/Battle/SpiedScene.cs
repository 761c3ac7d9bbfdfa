/*
 * Lets tests watch and drive a local battle scene from inside. SpiedScene replaces the scene's HUD
 * with a HudSpy and opens protected parts of the scene to tests, which can show a single event or
 * add timed steps. HudSpy notes the arguments of calls to the HUD and then passes them on to the
 * real one, so the picture stays the same. The notes grow for as long as the scene lives, and a
 * new scene starts with empty ones.
 */
using ClientDataContainer;
using GameContents.Battle.ContinuousStates;
using GameContents.Battle.Effects;
using GameContents.Battle.Events;
using Protocol.GameWebAndClient;
using Vorn.Client.Scenes.BattleScene;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.Scenes.BattleScene.Hud;

namespace Vorn.Client.Tests.Battle;

/// <summary>Tells what it has shown on the player's screen.</summary>
internal sealed class SpiedScene : LocalBattleScene
{
    /// <summary>
    /// The cast relies on MakeHud below, which supplies the HUD of this scene.
    /// </summary>
    public HudSpy Spy => (HudSpy)Hud;

    public UnitData Hero => AllyDatas[0];

    /// <summary>
    /// Hands over an event the battle did not produce, then asks for the next one to be processed,
    /// so that a test need not wait for the queue.
    /// </summary>
    public void ShowOfHero(BattleEvent battleEvent)
    {
        ProcessEvent(Hero, battleEvent);
        Show.NextProcessSkillEvent();
    }

    /// <summary>
    /// The step joins the same timeline the scene uses, so it waits its turn and holds up the
    /// battle as a skill's step would.
    /// </summary>
    public void AddStep(int playTime, Action begin, Action end) => Timeline.AddEventCallback(playTime, begin, end);

    protected override UIManager MakeHud(MainLayer mainLayer) => new HudSpy(mainLayer);
}

/// <summary>
/// Calls are noted when they arrive, before the base shows anything; a delay is kept as a number
/// and not waited for.
/// </summary>
internal sealed class HudSpy(MainLayer mainLayer) : UIManager(mainLayer)
{
    /// <summary>Hits and states.</summary>
    public List<object> Shown { get; } = [];

    /// <summary>
    /// A total, not a list: heals of 30 and 20 leave 50.
    /// </summary>
    public int Healed { get; private set; }

    /// <summary>Over the hero, with their delays.</summary>
    public List<(string Text, float Delay)> ItemTexts { get; } = [];

    /// <summary>
    /// Set is a race or a material, depending on which overload of ShowItemSetEffectDesc was
    /// called.
    /// </summary>
    public List<(object Set, float Delay)> Sets { get; } = [];

    public List<ItemData> Combined { get; } = [];

    public override void ShowDamage(UnitData unitData, DamageSet damageSet, float delay)
    {
        Shown.Add(damageSet);
        base.ShowDamage(unitData, damageSet, delay);
    }

    /// <summary>
    /// Buffs and abnormal states both come through here and share the list with the hits, so their
    /// order of arrival is kept.
    /// </summary>
    public override void AddContinuousStates(UnitData unitData, ContinuousState state)
    {
        Shown.Add(state);
        base.AddContinuousStates(unitData, state);
    }

    public override void ShowHeal(UnitData unitData, int heal, float delay)
    {
        Healed += heal;
        base.ShowHeal(unitData, heal, delay);
    }

    public override void ShowItemEffectText(UnitData unitData, string text, float delay, bool isItemSetEffect)
    {
        ItemTexts.Add((text, delay));
        base.ShowItemEffectText(unitData, text, delay, isItemSetEffect);
    }

    public override void ShowItemSetEffectDesc(string text, RaceType race, float delay)
    {
        Sets.Add((race, delay));
        base.ShowItemSetEffectDesc(text, race, delay);
    }

    public override void ShowItemSetEffectDesc(string text, MaterialType material, float delay)
    {
        Sets.Add((material, delay));
        base.ShowItemSetEffectDesc(text, material, delay);
    }

    public override void CombineItemEffectInvoke(ItemData item)
    {
        Combined.Add(item);
        base.CombineItemEffectInvoke(item);
    }
}
