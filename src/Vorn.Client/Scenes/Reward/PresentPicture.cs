using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>
/// The picture of a present. That of a skill lies between a ground and a frame, and a little smaller than they are; in its corner
/// is the face of the hero who has learned it.
/// </summary>
public sealed class PresentPicture : Node
{
    private const int SkillLayers = 3;
    private const float IconShare = 0.53f;
    private const float LearnerShare = 0.36f;

    private readonly Picture[] layers = [new(), new(), new()];
    private readonly Portrait learner;

    public PresentPicture(float size)
    {
        Size = new(size, size);
        Add(layers);
        var place = size * (1 - LearnerShare);
        Add(learner = new Portrait(size * LearnerShare).At(place, place));
    }

    public Present Present
    {
        set
        {
            learner.Active = value.Learner is not null;
            if (value.Learner is { } hero)
                learner.Show(hero);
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
