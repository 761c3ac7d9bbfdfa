/*
 * Lays out a fighter's entry once, in the constructor, and later changes only its side colour, its
 * skill icons and the grey of its portrait. Whether the unit is an enemy is read once and mirrors
 * the layout; whether it is the playing hero is read by UpdateSide, which must be called again
 * after a change. MakeSkillIcons fills the icon list that UpdateState and SetUseSkillActivie go
 * through, and RefreshSkills rebuilds it.
 */
using ClientDataContainer;
using MorvelUtils.Log;
using SkiaSharp;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Text;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>One fighter in the corner of its side: face, names, and the skills with the turns until they are ready.</summary>
public sealed class CharacterInfomation : Node
{
    public const float FullWidth = 120;

    /// <summary>
    /// Fills two columns and two rows.
    /// </summary>
    private const int ConstraintCount = 4;
    private const float SkillStep = 29;

    private readonly UnitData unitData;
    private readonly SkillTip skillTip;
    private readonly bool isEnemy;
    private readonly Node activeSkillLayer = new();
    private readonly FacePlate facePlate = new(default);
    private readonly Picture characterPortrait;
    private readonly List<SkillIcon> activeSkills = [];

    public CharacterInfomation(UnitData unitData, Action<UnitData> onClickCallback, SkillTip skillTip)
    {
        (this.unitData, this.skillTip) = (unitData, skillTip);
        isEnemy = !unitData.Unit.IsAlly;
        var clanName = unitData.Unit.ClanName;
        // A clan name needs a line more, so the entry is 102 high with one and 82 without.
        this.Sized(FullWidth, clanName.Length > 0 ? 102 : 82).Named("entry of " + unitData.Unit.Nickname);
        characterPortrait = new Picture(unitData.GetCharacterFacePortrait());
        // The face stands at the outer edge: at 64 for an enemy, at 6 for the own side, with the
        // skills beside it.
        var faceX = isEnemy ? FullWidth - 56 : 6;
        var align = isEnemy ? HorizontalAlign.Right : HorizontalAlign.Left;
        Add(
        [
            Pieces.Strip(0, 0, FullWidth, Height),
            facePlate.At(faceX - 1, 5, 52, 52),
            characterPortrait.At(faceX + 4.5f, 10.5f, 41, 41),
            activeSkillLayer.At(isEnemy ? 4 : 58, 4),
            new Label(Texts.Body.Sized(18).Plain with { Align = align, SmallestSize = 15 }, unitData.Unit.GetNicknameForUI()).At(8, 56, FullWidth - 16, 25),
            new Label(Texts.Body.Sized(18).Plain with { Align = align, SmallestSize = 14, Colour = isEnemy ? Colours.Bad : new SKColor(0x9a, 0xdc, 0xff) }, clanName).At(8, 77, FullWidth - 14, 23),
            Emoticon.At(2, Height - 2),
        ]);
        UpdateSide();
        MakeSkillIcons();
        Pointer.Clicked = _ => onClickCallback(unitData);
    }

    /// <summary>For the time in which the hero itself has fallen, or a window stands over it.</summary>
    public PopupEmoticonChat Emoticon { get; } = new() { IsBelowFace = true };

    public UnitData GetUnitData() => unitData;

    /// <summary>
    /// The playing hero is asked for first, or it would get the colour of its team.
    /// </summary>
    public void UpdateSide() => facePlate.Side = unitData.IsPlayingCharacter ? Colours.Own : isEnemy ? Colours.Enemy : Colours.Team;

    /// <summary>As many as there is room for. What works by itself has no icon.</summary>
    private void MakeSkillIcons()
    {
        foreach (var skill in unitData.Unit.GetAllSkills())
        {
            // Counts the icons made, not the skills looked at, so skipped skills take no place.
            if (activeSkills.Count >= ConstraintCount)
                return;
            if (skill.IsMoveSkill || skill.Template.Type == SkillType.Passive)
                continue;
            if (skill.Template.IsInvalid())
            {
                Log.Error($"SkillTemplate Invalid! template Id {skill.GetTemplateId()}");
                continue;
            }

            // The third icon, with 2 already there, gets column 0 and row 1, so it stands at (0,
            // 29). For enemies the columns are swapped, and it stands at (29, 29).
            var (column, row) = (activeSkills.Count % 2, activeSkills.Count / 2);
            var icon = new SkillIcon();
            icon.Refresh(skill);
            skillTip.Watch(icon);
            activeSkillLayer.Add(icon.At((isEnemy ? 1 - column : column) * SkillStep, row * SkillStep));
            activeSkills.Add(icon);
        }
    }

    public void RefreshSkills()
    {
        activeSkills.ForEach(static icon => icon.Destroy());
        activeSkills.Clear();
        MakeSkillIcons();
    }

    /// <summary>Lights the skill that is being used, and no other.</summary>
    public void SetUseSkillActivie(int skillTemplateId)
    {
        // An icon without a skill compares null with the id and stays dark; an id that no icon has
        // puts out all of them.
        foreach (var icon in activeSkills)
            icon.SetActive(icon.GetSkill()?.GetTemplateId() == skillTemplateId);
    }

    /// <summary>In every frame.</summary>
    public void UpdateState()
    {
        for (var i = 0; i < activeSkills.Count; i++)
            activeSkills[i].UpdateState();
        // Written only when it changes, and in both directions, so a unit that lives again gets
        // its colours back.
        if (characterPortrait.IsGrey != unitData.IsDead())
            characterPortrait.IsGrey = unitData.IsDead();
    }
}

/// <summary>The ground of a face, in the colour of its side.</summary>
public sealed class FacePlate(SKColor side) : Node
{
    private static readonly SKPaint Edge = new() { Color = Colours.Outline, IsAntialias = true };
    /// <summary>
    /// One paint for each plate, since Side recolours it; the edge is the same for all and is
    /// shared.
    /// </summary>
    private readonly SKPaint ground = new() { Color = side, IsAntialias = true };

    public SKColor Side
    {
        set => ground.Color = value;
    }

    protected override void Draw(SKCanvas canvas)
    {
        canvas.DrawRoundRect(0, 0, Width, Height, 12, 12, Edge);
        // Inset by 3 with the radius smaller by 3 as well, so the edge shows equally wide around
        // the corners.
        canvas.DrawRoundRect(3, 3, Width - 6, Height - 6, 9, 9, ground);
    }
}
