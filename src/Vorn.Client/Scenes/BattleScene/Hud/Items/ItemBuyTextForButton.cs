/*
 * Switches one label between two fixed texts, setting words and style together so that the warning
 * colour can't outlast its words. It ignores the pointer, which leaves the click to the button.
 */
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>What a button says that buys an item, or why it cannot.</summary>
public sealed class ItemBuyTextForButton : Node
{
    private readonly Label text = new Label(Texts.Button).Stretched();

    public ItemBuyTextForButton()
    {
        IgnoresPointer = true;
        Add(text);
    }

    public void SetActive() => Show("구입", Texts.Button);

    public void SetDeactive() => Show("골드 부족", Texts.Button.Coloured(Colours.Bad));

    private void Show(string words, Engine.Text.TextStyle style) => (text.Text, text.Style) = (words, style);
}
