/*
 * Checks that texts, bars and signs over the field can be read when figures crowd together. Each
 * test builds its hud on a Field, adds it to the root itself, shows something and steps frames, so
 * that the nodes have found their places before they are measured. The rectangles of the nodes are
 * then compared in pairs, through AreaOf for texts and with the signs included for bars.
 */
using ClientDataContainer;
using GameContents.Battle.ContinuousStates;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Units;
using SkiaSharp;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Engine;

namespace Vorn.Client.Tests.BattleField;

public sealed class FieldHudTests
{
    [Fact]
    public void In_a_crowd_every_text_can_be_read_and_leaves_its_owners_bar_free()
    {
        using var field = new Field(["Magician", "Knight", "Archer"]);
        foreach (var ally in field.Allies)
            ally.Unit.Position = new Position(1);
        // Unit.Position holds only the cell; this call turns the cells into places of the figures,
        // so it comes after the loop.
        field.Layer.InitializedFormation(field.Allies, field.Enemies);
        field.Layer.SetFocusAction(field.Allies, field.Enemies, null);
        var hud = new FieldHud(field.Layer);
        field.Screen.Game.Root.Add(hud);
        field.Allies.ForEach(hud.AddUnit);
        // Gives the camera time to arrive, since places on the screen depend on it.
        field.Step(60);

        // Damage only builds the event and strikes nobody; one DamageSet serves for all three
        // allies.
        var hit = ((DamageEvent)field.Damage(1).BattleEvent).DamageSet;
        foreach (var ally in field.Allies)
        {
            hud.ShowSkillName(ally, "A Skill of Many Words", isActive: true, SkillCategoryType.Normal, 0);
            hud.ShowDamage(ally, hit, 0);
            hud.ShowHeal(ally, 120, 0);
        }

        field.Step(30);
        var texts = hud.Children.OfType<FloatingText>().ToList();
        // Three allies with a skill name, a damage and a heal each.
        Assert.Equal(9, texts.Count);
        for (var i = 0; i < texts.Count; i++)
        {
            // Looking only at later texts compares each pair once and no text with itself.
            Assert.DoesNotContain(texts.Skip(i + 1), other => AreaOf(other).IntersectsWith(AreaOf(texts[i])));
            // Texts were added owner by owner, three apiece, so i / 3 is the index of the owner:
            // texts 3 to 5 belong to the second ally. This relies on the bars being found in the
            // order of AddUnit.
            Assert.False(AreaOf(texts[i]).IntersectsWith(AreaOf(hud.Descendants().OfType<CharacterStatus>().ElementAt(i / 3))), $"text {i} covers the bar");
        }
    }

    [Fact]
    public void Many_blows_at_a_giant_are_read_on_its_body()
    {
        using var field = new Field();
        var golem = UnitViewFactory.Make("Golem")!;
        // The golem doesn't come from MakeCharacters, so it takes over size and place from the
        // figure it replaces.
        golem.Scale = field.Enemy.ObjectInScene.Scale;
        golem.Position = field.Enemy.ObjectInScene.Position;
        field.Layer.VornLayer.Add(golem);
        // The old figure is put away before SetGameObject gives the unit its new one; otherwise
        // both would be seen.
        field.Enemy.ObjectInScene.Active = false;
        field.Enemy.SetGameObject(golem);
        var hud = new FieldHud(field.Layer);
        field.Screen.Game.Root.Add(hud);
        hud.AddUnit(field.Enemy);
        field.Step(60);

        var hit = ((DamageEvent)field.Damage(1).BattleEvent).DamageSet;
        for (var i = 0; i < 8; i++)
            hud.ShowDamage(field.Enemy, hit, 0);
        field.Step(30);
        field.SavePng("giant");

        var texts = hud.Children.OfType<FloatingText>().Select(AreaOf).ToList();
        var feet = field.Layer.VornLayer.Camera.ToScreen(golem.ScenePosition).Y;
        // Y grows downwards on the screen, so a smaller Bottom means that the text ends above the
        // feet.
        Assert.All(texts, text => Assert.True(text.Bottom < feet));
        for (var i = 0; i < texts.Count; i++)
            Assert.DoesNotContain(texts.Skip(i + 1), other => other.IntersectsWith(texts[i]));
    }

    /// <summary>Players shop between two rounds, when a window stands over the hero.</summary>
    [Fact]
    public void What_the_hero_gains_covers_no_window_and_waits_below_no_popup()
    {
        using var field = new Field();
        var hud = new UIManager(field.Layer);
        var next = new ChoiceStartPoint();
        field.Screen.Game.Root.Add([hud, next, hud.GainLayer, hud.PopupCanvas]);
        hud.AddUnit(field.Hero);
        next.Show(isPvpRound: true);
        field.Step(30);

        UIManager.ShowConfirmAlert("", "The game is paused.", PopupConfirmAlert.PopupType.Confirm);
        foreach (var gain in (string[])["Magic + 14", "Health + 120", "Critical rate + 5"])
            hud.ShowItemEffectText(field.Hero, gain, 0, isItemSetEffect: false);
        hud.ShowItemSetEffectDesc("2 of the undead: +15% gold from monsters", RaceType.Undead, 0);
        hud.ShowItemSetEffectDesc("2 of bone: +20 effect accuracy", MaterialType.Bone, 0);
        field.Step(120);
        // The five gains shown above are held back as long as the popup is open, even after 120
        // frames.
        Assert.DoesNotContain(hud.GainLayer.Children, static text => text.Active);

        UIManager.CloseAllPopup();
        // Collects the nodes themselves, so a text that is still there at the next look counts
        // once.
        var told = new HashSet<Node>();
        // Each round steps 60 frames and looks after the first 30 of them.
        for (var second = 0; second < 9; second++)
        {
            field.Step(30);
            field.SavePng("gains-" + second);
            var texts = hud.GainLayer.Children.Where(static text => text.Active && text.Alpha > 0).ToList();
            told.UnionWith(texts);
            // Floors are placed relative to their window, hence next.Y is added. The texts must
            // begin below the lowest floor, with 12 units of overlap let pass.
            Assert.All(texts, text => Assert.True(text.Y > next.Y + next.Children.OfType<ChoiceFloor>().Max(static floor => floor.Y + floor.Height) - 12));
            Assert.All(texts, text => Assert.DoesNotContain(texts, other => other != text && AreaOf(other).IntersectsWith(AreaOf(text))));
            field.Step(30);
        }

        // Three item gains and two set effects: none may be lost while the popup holds them back.
        Assert.Equal(5, told.Count);
    }

    [Theory]
    [InlineData(1, 2)]
    [InlineData(2, 2)] // six on one cell
    public void Bars_and_signs_of_heroes_who_stand_together_leave_each_other_free(int ally, int enemy)
    {
        using var field = new Field(["Magician", "Knight", "Archer"], ["Warrior", "Witch", "Ninja"]);
        field.Allies.ForEach(unit => unit.Unit.Position = new Position(ally));
        field.Enemies.ForEach(unit => unit.Unit.Position = new Position(enemy));
        field.Layer.InitializedFormation(field.Allies, field.Enemies);
        field.Layer.SetFocusAction(field.Allies, field.Enemies, null);
        var hud = new FieldHud(field.Layer);
        field.Screen.Game.Root.Add(hud);
        foreach (var unit in field.Allies.Concat(field.Enemies))
        {
            // Five different states for each unit give every bar a row of signs to find room for.
            hud.AddUnit(unit);
            foreach (var type in (AbnormalStateType[])[AbnormalStateType.Poison, AbnormalStateType.Burning, AbnormalStateType.Bleed, AbnormalStateType.Stun, AbnormalStateType.Sleep])
                hud.AddContinuousStates(unit, new AbnormalState(unit.Unit, (int)type, new SkillsTemplate(), new SkillsEffectsAbnormalStateTemplate { Type = type, Value = 1 }, 3));
        }

        field.Step(60);
        field.SavePng($"crowd-{ally}-{enemy}");

        // The signs stand above the bar, so the rectangle starts Reach higher and is taller by as
        // much: a bar at Y 100 with height 10 and Reach 20 covers 80 to 110.
        var bars = hud.Descendants().OfType<CharacterStatus>().Select(static bar =>
            SKRect.Create(bar.Position.X, bar.Position.Y - bar.UIContinuousState.Reach, bar.Width, bar.Height + bar.UIContinuousState.Reach)).ToList();
        Assert.Equal(6, bars.Count);
        // Each side is drawn in by 2, so two neighbours may overlap by up to 4 before it counts.
        for (var i = 0; i < bars.Count; i++)
            Assert.DoesNotContain(bars.Skip(i + 1), other => SKRect.Inflate(other, -2, -2).IntersectsWith(SKRect.Inflate(bars[i], -2, -2)));
    }

    /// <summary>Edges may touch.</summary>
    private static SKRect AreaOf(Node node) => SKRect.Inflate(SKRect.Create(node.Position.X, node.Position.Y, node.Width, node.Height), -2, -2);
}
