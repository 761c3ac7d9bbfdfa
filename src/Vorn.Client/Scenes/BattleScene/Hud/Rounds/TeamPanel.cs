/*
 * Shows the fighters of one side as cards, four to a row, counted from the left edge or, if
 * mirrored, from the right. The panel keeps the cards in the order of adding and places all of
 * them anew whenever one comes or goes. A card builds its pictures once, in its constructor;
 * Refresh then reads life, death and cooldowns from the unit again. A change in the unit is
 * therefore seen only after Refresh is called for it.
 */
using System.Globalization;
using GameContents.Battle.Skills;
using GameContents.Battle.Units;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Text;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>The fighters of one side, from its corner of the screen inwards.</summary>
public sealed class TeamPanel(bool isMirrored) : Node
{
    private const int CardsInRow = 4; // then comes the panel with the turn
    /// <summary>
    /// A card is 120 by 94, so 8 stay free between columns and 6 between rows.
    /// </summary>
    private const float Step = 128;
    private const float RowStep = 100;

    private readonly List<TeamCard> cards = [];

    public void AddUnit(UnitData unitData)
    {
        var card = new TeamCard(unitData, isMirrored);
        cards.Add(card);
        Add(card);
        Place();
    }

    /// <summary>
    /// A unit without a card is ignored. The cards behind the removed one move up.
    /// </summary>
    public void RemoveUnit(UnitData unitData)
    {
        var index = cards.FindIndex(card => card.UnitData == unitData);
        if (index < 0)
            return;

        cards[index].Destroy();
        cards.RemoveAt(index);
        Place();
    }

    public void Refresh(UnitData unitData) => cards.Find(card => card.UnitData == unitData)?.Refresh();

    private void Place()
    {
        foreach (var (index, card) in cards.Index())
        {
            // The division is one of whole numbers and gives the row. Index 5 is column 1 of row
            // 1: x is 128, and the card stands at 136, 108.
            var x = index % CardsInRow * Step;
            // Mirrored, 128 is the card's width and a margin of 8, so the first card ends 8 before
            // the right edge.
            card.At(isMirrored ? Game.SurfaceWidth - 128 - x : 8 + x, 8 + index / CardsInRow * RowStep);
        }
    }
}

/// <summary>Face, name, life, and the skills with the turns until they are ready.</summary>
public sealed class TeamCard : Node
{
    private const int MostSkills = 4;
    private const float SkillSize = 26;

    private readonly List<(ActiveSkill Skill, Picture Icon, Label Turns)> skills = [];
    private readonly Picture face;
    private readonly Picture life;

    public TeamCard(UnitData unitData, bool isMirrored)
    {
        UnitData = unitData;
        this.Sized(120, 94);
        // The portrait is 56 wide and keeps 6 from the outer side: 58 + 56 = 114 of 120. The
        // skills take the other side.
        var faceX = isMirrored ? 58 : 6;
        face = new Picture(unitData.GetCharacterFacePortrait());
        life = new Picture(Pieces.Ui(unitData.IsPlayingCharacter ? "bar-fill-player" : isMirrored ? "bar-fill-enemy" : "bar-fill-team"));
        var name = new Label(Texts.Body.Sized(17).Plain with { Align = isMirrored ? HorizontalAlign.Right : HorizontalAlign.Left }, Unit.GetNicknameForUI(unitData.Unit.Nickname));
        Add(
        [
            Pieces.Strip(0, 0, 120, 94),
            new Picture(Pieces.Ui(unitData.IsPlayingCharacter ? "portrait-me" : isMirrored ? "portrait-normal" : "portrait-rare")).At(faceX, 6, 56, 56),
            face.At(faceX + 5, 11, 46, 46),
            name.At(8, 60, 104, 22),
            new Picture(Pieces.Ui("bar-track")).At(7, 81, 106, 9),
            life.At(9, 83, 102, 5),
        ]);

        // Moves are left out before four are taken, so they use up no place.
        foreach (var (index, skill) in unitData.Unit.GetActiveSkills().Where(static skill => !skill.IsMoveSkill).Take(MostSkills).Index())
        {
            // Two by two, with a gap of 1. Unmirrored, index 3 stands at 64 + 27 = 91 and 8 + 27 =
            // 35.
            var (x, y) = ((isMirrored ? 4 : 64) + index % 2 * (SkillSize + 1), 8 + index / 2 * (SkillSize + 1));
            var icon = new Picture(AtlasControl.GetSkillIcon(skill.Template.Icon)).At(x, y, SkillSize, SkillSize);
            var turns = new Label(Texts.Outlined.Sized(18).Centred).At(x, y, SkillSize, SkillSize);
            Add([icon, turns]);
            skills.Add((skill, icon, turns));
        }

        // Comes last, as it reads UnitData, both pictures and the list of skills.
        Refresh();
    }

    public UnitData UnitData { get; }

    public void Refresh()
    {
        var unit = UnitData.Unit;
        life.FillAmount = (float)unit.GetCurrentHpRate();
        face.IsGrey = unit.IsDead();
        Alpha = unit.IsDead() ? 0.7f : 1;
        foreach (var (skill, icon, turns) in skills)
        {
            // The longer of the two waits counts: 2 and 0 show a 2 on a grey icon. At 0 the number
            // goes, and the icon has its colours unless the unit is dead.
            var left = Math.Max(skill.GetInitialCool(), skill.GetCoolDownTurns());
            icon.IsGrey = left > 0 || unit.IsDead();
            turns.Text = left > 0 ? left.ToString(CultureInfo.InvariantCulture) : "";
        }
    }
}
