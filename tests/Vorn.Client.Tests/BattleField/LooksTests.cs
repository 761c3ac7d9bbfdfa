/*
 * Looks up the figures, effects, spray styles and pictures that the templates and the effect
 * library name. A missing figure comes back as null and fails at once, with the id of its
 * template. The other lookups are judged by the log, which may hold no line of level Error or
 * above at the end, so LogCapture has to start before the first of them.
 */
using ClientDataContainer;
using MorvelUtils.Log;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.Scenes.BattleScene.Field.Effects;
using Vorn.Engine.Pictures;

namespace Vorn.Client.Tests.BattleField;

/// <summary>Names in the data that lead nowhere would only be noticed in the middle of a battle.</summary>
public sealed class LooksTests
{
    [Fact]
    public void Every_unit_has_a_figure_with_all_its_effects()
    {
        using var client = new ClientScreen();
        using var log = LogCapture.Start();

        foreach (var character in TemplateContainer<CharactersTemplate>.Values)
            Assert.True(UnitViewFactory.Make(character.SkeletonName) is not null, $"{character.StringId} has no figure");
        foreach (var skin in TemplateContainer<SkinsTemplate>.Values)
            Assert.True(UnitViewFactory.Make(skin.SkeletonName) is not null, $"{skin.StringId} has no figure");
        foreach (var data in TemplateContainer<CharactersSkillEffectAnimationsTemplate>.Values.SelectMany(static shared => shared.AnimationData))
            FieldEffects.Instance.Find(data.AnimationName);

        Assert.DoesNotContain(log.Lines, static line => line.Level >= LogLevel.Error);
    }

    [Fact]
    public void Every_effect_has_its_pictures_and_particles()
    {
        using var client = new ClientScreen();
        using var log = LogCapture.Start();
        var library = FieldEffects.Instance;

        foreach (var motion in library.Names.Select(library.Find))
        {
            Assert.All(motion!.Sprays, spray => library.StyleOf(spray.Style));
        }

        library.Prepare();
        // Pictures are loaded through a queue, so the log may only be judged once the queue is
        // done.
        LoadQueue.Shared.WaitForAll();
        Assert.DoesNotContain(log.Lines, static line => line.Level >= LogLevel.Error);
    }
}
