/*
 * Shows the fighters of one side in a single row of cards with portrait and name. Adding and
 * removing both end in Place, so the row has no gaps. Whether a unit is dead is read in Refresh
 * alone, which goes over all cards and has to be called after a death.
 */
using GameContents.Battle.Units;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>The faces and names of one side, from its corner of the screen inwards.</summary>
public sealed class TeamPanel(bool isMirrored) : Node
{
    private const float Step = 128;

    /// <summary>
    /// The portrait is kept beside its card, as Refresh greys the one and fades the other.
    /// </summary>
    private readonly List<(UnitData UnitData, Node Card, Picture Face)> cards = [];

    public void AddUnit(UnitData unitData)
    {
        var x = isMirrored ? 58 : 6;
        var face = new Picture(unitData.GetCharacterFacePortrait()).At(x + 5, 11, 46, 46);
        var rim = new Picture(Pieces.Ui(unitData.IsPlayingCharacter ? "portrait-me" : isMirrored ? "portrait-normal" : "portrait-rare")).At(x, 6, 56, 56);
        var name = new Label(Texts.Body.Sized(17).Plain with { Align = isMirrored ? Engine.Text.HorizontalAlign.Right : Engine.Text.HorizontalAlign.Left });
        name.Text = Unit.GetNicknameForUI(unitData.Unit.Nickname);
        var card = new Node { Pieces.Strip(0, 0, 120, 88), rim, face, name.At(8, 61, 104, 24) }.Sized(120, 88);
        cards.Add((unitData, card, face));
        Add(card);
        Place();
    }

    public void RemoveUnit(UnitData unitData)
    {
        // A unit that has no card here is ignored.
        var index = cards.FindIndex(card => card.UnitData == unitData);
        if (index < 0)
            return;

        cards[index].Card.Destroy();
        cards.RemoveAt(index);
        Place();
    }

    /// <summary>The fallen are seen to be.</summary>
    public void Refresh()
    {
        foreach (var (unitData, card, face) in cards)
        {
            face.IsGrey = unitData.Unit.IsDead();
            card.Alpha = face.IsGrey ? 0.7f : 1;
        }
    }

    private void Place()
    {
        // The card at index 2 stands at 8 + 256 = 264 from the left; mirrored, its left edge is
        // 384 from the right one.
        foreach (var (index, (_, card, _)) in cards.Index())
            card.At(isMirrored ? Game.SurfaceWidth - 128 - index * Step : 8 + index * Step, 8);
    }
}
