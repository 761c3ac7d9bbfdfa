using MorvelUtils.Framework;
using MorvelUtils.Log;
using SkiaSharp;
using Vorn.Client.Framework;
using Vorn.Engine.Particles;
using Vorn.Engine.Pictures;

namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

/// <summary>All effects of the battlefield, by name.</summary>
[ProgramWide]
public sealed class FieldEffects : Singleton<FieldEffects>
{
    private readonly Dictionary<string, EffectMotion?> motions;
    private readonly Dictionary<string, ParticleStyle> styles;
    private readonly Dictionary<(SKColor Colour, bool Glows), SKPaint> paints = [];

    public FieldEffects()
    {
        var data = FieldData.Load<Data>("effects");
        (styles, motions) = (data.Styles, data.Effects);
    }

    public IReadOnlyCollection<string> Names => motions.Keys;

    /// <summary>None when there is no such effect; that is logged once.</summary>
    public EffectMotion? Find(string name)
    {
        if (motions.TryGetValue(name, out var motion))
            return motion;

        Log.Error($"There is no battle effect {name}");
        motions.Add(name, null);
        return null;
    }

    public static Sprite PictureOf(EffectSprite sprite) =>
        sprite.Picture.Split('/') is [var folder, var name] ? Sprites.Get(folder, name) : Sprites.Get("effects", sprite.Picture);

    /// <summary>Loads the pictures ahead. They change their size in every frame, so each is kept small and large, not in every size.</summary>
    public void Prepare()
    {
        foreach (var motion in motions.Values)
        {
            foreach (var sprite in motion?.Sprites ?? [])
            {
                PictureOf(sprite).Prepare(new SKSize(256, 256));
                PictureOf(sprite).Prepare(new SKSize(96, 96));
            }
        }
    }

    public ParticleStyle StyleOf(string name) => styles.TryGetValue(name, out var style) ? style : throw new InvalidDataException($"There are no particles {name}");

    /// <summary>One for each way of drawing; who draws sets the transparency first.</summary>
    internal SKPaint PaintOf(SKColor colour, bool glows)
    {
        if (!paints.TryGetValue((colour, glows), out var paint))
        {
            paints[(colour, glows)] = paint = new SKPaint
            {
                BlendMode = glows ? SKBlendMode.Plus : SKBlendMode.SrcOver,
                ColorFilter = colour == SKColors.White ? null : SKColorFilter.CreateBlendMode(colour, SKBlendMode.Modulate),
            };
        }

        return paint;
    }

    private sealed record Data(Dictionary<string, ParticleStyle> Styles, Dictionary<string, EffectMotion?> Effects);
}
