using Vorn.Client.Framework;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>A sheet over a screen, which stays in sight behind it.</summary>
public abstract class Dialog : UIItem
{
    private readonly Ribbon title;
    private readonly Button close;
    private readonly Node behind = new Node { Pieces.Cover() }.Stretched();

    /// <param name="isFeast">Good news come in gold, with light behind them.</param>
    protected Dialog(float width, float height, bool isFeast = false)
    {
        FadesOut(0.12f);
        title = new Ribbon(width / 2, -38, isFeast);
        if (isFeast)
            behind.Add(new Radiance(Game.SurfaceWidth / 2, Game.SurfaceHeight / 2, 640));
        close = new Button(Looks.Close).At(width - 36, -26).Named("Close");
        Sheet = new Node { Pieces.Popup(0, 0, width, height), title, close }.At((Game.SurfaceWidth - width) / 2, (Game.SurfaceHeight - height) / 2 + 12, width, height);
    }

    /// <summary>What the dialog is about stands on it.</summary>
    protected Node Sheet { get; }

    protected string Title
    {
        set => title.Title.Text = value;
    }

    protected override Node Build() => new Node { behind, Sheet }.Stretched();

    protected void Begin(string titleText)
    {
        Title = titleText;
        On(close, OnClickClose);
    }

    protected void OnClick(Button button, Action clicked) => On(button, SoundManager.WithClickLevel2(clicked));
}
