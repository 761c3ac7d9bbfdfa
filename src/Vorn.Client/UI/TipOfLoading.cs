using ClientDataContainer;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.UI;

/// <summary>The line of advice on a loading screen. It has one from the start.</summary>
public sealed class TipOfLoading : Node
{
    private readonly Label tipText = new Label(Texts.Outlined.Centred.Wrapped).Stretched();

    public TipOfLoading()
    {
        Add(tipText);
        RefreshTip();
    }

    public void RefreshTip()
    {
        tipText.Text = StringsHelper.GetMessage(TipHolder.Instance.GetRandomTip());
        SetActiveTip(true);
    }

    public void SetActiveTip(bool isActive) => tipText.Active = isActive;
}
