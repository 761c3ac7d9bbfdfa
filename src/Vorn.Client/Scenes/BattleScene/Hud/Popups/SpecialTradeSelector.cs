using ClientDataContainer;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>After a won boss round a trader has something for each hero. Who opens it charges them and keeps the promise.</summary>
[View("Prefabs/Battle/Story/StorySpecialTradeSelector")]
public sealed class SpecialTradeSelector : PopupBase
{
    private const int MostTrades = 3;
    private const float CardStep = 348;

    private readonly List<SpecialTrade> trades = [];
    private readonly Ribbon title = new(536, -38);
    private readonly Button done = new Button(Looks.Gold, StringsHelper.GetMessage(StringsHelper.Message.EndTrading)).Named("done");

    protected override Node Build()
    {
        this.At(104, 72, 1072, 608);
        DisableClickClose(); // an offer comes once, and a click beside a card must not send the trader away
        var content = new Node { Pieces.Popup(0, 0, 1072, 608), title, done.At(396, 512, 280, 76) }.Stretched();
        for (var i = 0; i < MostTrades; i++)
        {
            var trade = new SpecialTrade();
            trades.Add(trade);
            content.Add(trade);
        }

        return content;
    }

    public void Setup(List<(CharactersTemplate Hero, StageSpecialTradesTemplate Trade, Action OnClickBuy, int Gold)> tradeDatas)
    {
        title.Title.Text = StringsHelper.GetMessage(StringsHelper.Message.SpecialTrade);
        var left = (1072 - (tradeDatas.Count - 1) * CardStep - SpecialTrade.CardWidth) / 2;
        for (var i = 0; i < trades.Count; i++)
        {
            trades[i].Active = i < tradeDatas.Count;
            if (i >= tradeDatas.Count)
                continue;

            var (hero, trade, onClickBuy, gold) = tradeDatas[i];
            trades[i].Setup(hero, trade, onClickBuy, gold);
            trades[i].Position = new(left + i * CardStep, 60);
        }

        On(done, OnClickDone);
    }

    /// <summary>A trade that was taken brings gold to every hero.</summary>
    public void RefreshSpecialTradeGold(int gold)
    {
        foreach (var trade in trades)
        {
            trade.ModifyOwnGold(gold);
            trade.Refresh();
        }
    }

    /// <summary>It was taken, and went otherwise than its description says.</summary>
    public void Explain(StageSpecialTradesTemplate template, string text) => trades.Find(trade => trade.Template == template)?.Explain(text);

    public void OnClickDone()
    {
        SoundManager.PlayClickLevel2();
        UIManager.ClosePopup(this);
    }

    public override void ReleaseResources()
    {
    }
}
