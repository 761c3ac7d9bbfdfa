/*
 * Keeps an entry for each unit added, lays allies out from the left edge and enemies from the
 * right, and updates the entries in every frame. Calls about a unit are passed on to the entry
 * that Find returns, and do nothing when there is none. It also holds the one popup with a hero's
 * details, which a click on an entry opens, and the SkillTip that all entries share.
 */
using System.Numerics;
using GameContents.Battle.Units;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Engine;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>Everybody in the battle, each side in its corner. A click on an entry tells all about its hero.</summary>
public sealed class UITeamInformationManager : Node
{
    private const int EntriesInRow = 3; // then comes the header of the round
    private const float StepX = 128;
    private const float StepY = 108;

    private readonly List<CharacterInfomation> battleUnitDatas = [];
    private readonly SkillTip skillTip = new();
    private PopupCharacterDetailInformation? popup;
    private bool disabledPopupForTutorial;

    public UITeamInformationManager() => Add(skillTip);

    public void AddUnit(UnitData unitData)
    {
        var entry = new CharacterInfomation(unitData, OnClickCharacterInformation, skillTip);
        battleUnitDatas.Add(entry);
        Add(entry);
        Place();
    }

    public void RemoveUnit(UnitData unitData)
    {
        if (Find(unitData) is not { } entry)
            return;

        battleUnitDatas.Remove(entry);
        entry.Destroy();
        Place();
    }

    private CharacterInfomation? Find(UnitData unitData) => battleUnitDatas.Find(entry => entry.GetUnitData() == unitData);

    private void Place()
    {
        // Each side has its own count, so the order in which allies and enemies were added does
        // not leave gaps.
        var (allies, enemies) = (0, 0);
        foreach (var entry in battleUnitDatas)
        {
            var isAlly = entry.GetUnitData().Unit.IsAlly;
            var index = isAlly ? allies++ : enemies++;
            // Index 4 is column 1 of row 1: x is 8 + 128 = 136 and y is 8 + 108 = 116. For an
            // enemy x is the distance from the right edge to the entry's right side.
            var x = 8 + index % EntriesInRow * StepX;
            var place = new Vector2(isAlly ? x : Game.SurfaceWidth - x - CharacterInfomation.FullWidth, 8 + index / EntriesInRow * StepY);
            // Has to be compared before the position is written; entries that keep their place are
            // not introduced again.
            if (entry.Position != place)
                UIManager.Introduce(entry);
            entry.Position = place;
        }
    }

    protected override void OnEveryFrame()
    {
        // Goes by index, as a foreach would throw if an update added or removed an entry.
        for (var i = 0; i < battleUnitDatas.Count; i++)
            battleUnitDatas[i].UpdateState();
    }

    public void UpdateSide(UnitData unitData) => Find(unitData)?.UpdateSide();

    public void ShowEmoticon(UnitData unitData, int emoticonIndex, bool isEnemy) => Find(unitData)?.Emoticon.Setting(emoticonIndex, isEnemy);

    public void SetActiveSkill(int skillTemplateId, UnitData unitData) => Find(unitData)?.SetUseSkillActivie(skillTemplateId);

    public void RefreshSkills() => battleUnitDatas.ForEach(static entry => entry.RefreshSkills());

    public void OnClickCharacterInformation(Unit? unit)
    {
        if (battleUnitDatas.Find(entry => entry.GetUnitData().Unit == unit) is { } entry)
            OnClickCharacterInformation(entry.GetUnitData());
    }

    public void OnClickCharacterInformation(UnitData unitData)
    {
        if (disabledPopupForTutorial)
            return;

        // The field holds only the latest popup, so the former one has to be closed before it is
        // replaced.
        DestroyPopup();
        SoundManager.PlayClickLevel1();
        popup = new PopupCharacterDetailInformation();
        popup.BuildOnce();
        popup.Init(unitData);
        UIManager.SetPopup(popup);
    }

    /// <summary>
    /// The popup can also be closed from elsewhere, so the reference alone does not tell;
    /// DestroyPopup relies on this to avoid closing it twice.
    /// </summary>
    public bool HavePopup() => popup is { IsAlive: true };

    public void DestroyPopup()
    {
        if (HavePopup())
            UIManager.ClosePopup(popup!);
        popup = null;
    }

    /// <summary>For the rest of the battle.</summary>
    public void DisablePopupupForTutorial() => disabledPopupForTutorial = true;

    public bool IsDisabledPopupForTutorial() => disabledPopupForTutorial;
}
