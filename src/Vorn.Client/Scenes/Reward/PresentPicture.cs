using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>The picture of a present. That of a skill lies between a ground and a frame, and a little smaller than they are.</summary>
public sealed class PresentPicture : Node
{
    private const int SkillLayers = 3;
    private const float IconShare = 0.53f;

    private readonly Picture[] layers = [new(), new(), new()];

    public PresentPicture(float size)
    {
        Size = new(size, size);
        Add(layers);
    }

    public Present Present
    {
        set
        {
            for (var i = 0; i < layers.Length; i++)
            {
                layers[i].Active = i < value.Layers.Length;
                layers[i].Sprite = value.Layers.ElementAtOrDefault(i);
                var size = value.Layers.Length == SkillLayers && i == 1 ? Width * IconShare : Width;
                layers[i].At((Width - size) / 2, (Width - size) / 2, size, size);
            }
        }
    }
}
