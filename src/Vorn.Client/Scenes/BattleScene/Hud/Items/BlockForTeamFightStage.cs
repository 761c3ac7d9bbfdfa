using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>Closes the shops while a fight runs that everybody has to fight with what they brought.</summary>
public sealed class BlockForTeamFightStage : Node
{
    private const int NoShopping = 30004;

    public BlockForTeamFightStage()
    {
        BlocksPointer = true;
        Add(new ColourBox(Colours.Night.WithAlpha(0xcc), 16).Stretched());
        Add(Pieces.Icon("lock", 52).Centred(0, -36));
        Add(new Label(Texts.Button, StringsHelper.GetMessage(NoShopping)).Stretched(16, 86, 16, 40));
    }
}
