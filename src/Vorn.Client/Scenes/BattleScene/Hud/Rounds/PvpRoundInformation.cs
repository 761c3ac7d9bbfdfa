using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>The header of an arena game, whose rounds are always the same, with a mark for each round that has begun.</summary>
public sealed class PvpRoundInformation : RoundHeader
{
    private const float BelowHeader = 84;

    private readonly PopupRoundMapInfo popupRoundMapInfo;
    private readonly List<Picture> roundTransforms = [];

    public PvpRoundInformation(ToastTimer timer)
    {
        popupRoundMapInfo = new PopupRoundMapInfo(BelowHeader, timer);
        popupRoundMapInfo.Init();
        var marks = new Node();
        for (var i = 0; i < popupRoundMapInfo.RoundCount; i++)
        {
            var mark = new Picture(Pieces.Ui("round-mark-on")).At(i * 25, 0).Hidden();
            marks.Add([new Picture(Pieces.Ui("round-mark-off")).At(i * 25, 0), mark]);
            roundTransforms.Add(mark);
        }

        AddToPlaque(marks.At(640 - roundTransforms.Count * 12.5f, 44));
        AddMapButton().Clicked += OnRoundMapInfo;
        Add(popupRoundMapInfo);
    }

    public bool IsMapOpen => popupRoundMapInfo.Active;

    public void OnRoundMapInfo()
    {
        SoundManager.PlayClickLevel1();
        popupRoundMapInfo.Active = !popupRoundMapInfo.Active;
    }

    /// <summary>Whoever has left it open has no use for it where something is to be chosen.</summary>
    public void CloseRoundMap() => popupRoundMapInfo.Active = false;

    /// <summary>The final is fought in up to three rounds, and is one mark.</summary>
    public override void SetRound(int round)
    {
        round = Math.Min(round, roundTransforms.Count - 1);
        popupRoundMapInfo.SetRound(round);
        for (var i = 0; i <= round; i++)
            roundTransforms[i].Active = true;
    }
}
