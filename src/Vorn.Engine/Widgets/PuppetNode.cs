using SkiaSharp;
using Vorn.Engine.Puppets;

namespace Vorn.Engine.Widgets;

/// <summary>A puppet in the picture. The node's position is the ground point between its feet.</summary>
public class PuppetNode : Node
{
    public PuppetNode(string skeleton, string skin = PuppetStore.DefaultSkin) => Puppet = new Puppet(skeleton, skin);

    public Puppet Puppet { get; set; }

    /// <summary>Goes on while the game stands still.</summary>
    public bool IsUnscaled { get; set; }

    protected override void OnEveryFrame() => Puppet.Step(IsUnscaled ? Game.Clocks.UnscaledDeltaTime : Game.Clocks.DeltaTime);

    protected override SKRect DrawnBox => Puppet.Reach;

    protected override void Draw(SKCanvas canvas) => Puppet.Draw(canvas);
}
