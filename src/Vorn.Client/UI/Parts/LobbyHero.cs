using Vorn.Client.Network.Player;
using Vorn.Client.Utils;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Puppets;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>A hero who stands about in the lobby. A click gets an answer, each time another one.</summary>
public sealed class LobbyHero : Node
{
    private const float BodyWidth = 250;
    private const float BodyHeight = 430;
    private const float HoveredScale = 1.04f;

    private static readonly string[] Answers = ["Victory", "1", "Roar", "Dance"];

    private readonly PuppetNode figure;
    private int clicks;

    /// <param name="x">Of the feet, as is <paramref name="ground"/>.</param>
    /// <param name="scale">Below 0 the hero looks to the left.</param>
    public LobbyHero(string hero, float x, float ground, float scale)
    {
        var size = Math.Abs(scale);
        this.At(x - BodyWidth * size / 2, ground - BodyHeight * size, BodyWidth * size, BodyHeight * size);
        figure = new PuppetNode(hero) { Scale = new(scale, size) }.At(Width / 2, Height);
        Add(figure);
        Stand();
        Pivot = new(0.5f, 1);
        Pointer.Entered = _ => this.Play(this.ScaleTo(HoveredScale, 0.12f));
        Pointer.Left = _ => this.Play(this.ScaleTo(1, 0.12f));
        Pointer.Clicked = _ => Answer();
    }

    /// <summary>The player's own, in the skin that it wears.</summary>
    public void Show(int heroId) => Show(heroId, UserInfo.Instance.GetCharacterEquipSkinId(heroId));

    public void Show(int heroId, int skinId)
    {
        if (SkinsManager.Instance.GetSkinsTemplate(heroId, skinId) is not { } skin
            || (figure.Puppet.Skeleton == skin.SkeletonName && figure.Puppet.Skin == skin.SkinName))
            return;

        figure.Puppet = new Puppet(skin.SkeletonName);
        figure.Puppet.SetSkin(skin.SkinName);
        Stand();
    }

    public void Cheer()
    {
        figure.Puppet.Play(Answers[clicks++ % Answers.Length]);
        figure.Puppet.Queue("Stand", loops: true);
    }

    private void Stand() => figure.Puppet.Play("Stand", loops: true);

    private void Answer()
    {
        SoundManager.PlayClickLevel1();
        Cheer();
    }
}
