/*
 * Builds a toast of 360 by 120 with a portrait and a title, all under one inner node that
 * GetToastRoot hands out, so that a caller can move or fade the content while this node keeps its
 * place.
 */
using ClientDataContainer;
using Vorn.Client.UI;
using Vorn.Client.UI.Parts;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>The priest has joined the player.</summary>
public sealed class GetPriest : Node
{
    private const string Priest = "Priest";

    private readonly Label title = new(Texts.CardTitle, StringsHelper.GetMessage(StringsHelper.Message.NewHero));
    private readonly Node toastRoot = new Node().Stretched();

    public GetPriest()
    {
        this.Sized(360, 120);
        IgnoresPointer = true;
        var portrait = new HeroBust(96, 96, 0.36f) { Colour = Colours.Own };
        portrait.Show(TemplateContainer<CharactersTemplate>.Find(Priest));
        // The panel is added first so that it lies behind the portrait and the title.
        toastRoot.Add([new Picture(Pieces.Ui("panel-tooltip")).Stretched(), portrait.At(12, 11), title.At(124, 12, 224, 94)]);
        Add(toastRoot);
    }

    /// <summary>What comes up and goes again.</summary>
    public Node GetToastRoot() => toastRoot;
}
