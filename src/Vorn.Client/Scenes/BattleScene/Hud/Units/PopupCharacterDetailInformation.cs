/*
 * Shows one fighter's portrait, level, experience, power, stats, items and skills, and keeps them
 * current while the fight goes on. Build lays out the fixed parts and creates the stat rows, so it
 * has to run before Init, which takes the unit and fills everything for the first time. From then
 * on OnEveryFrame calls Refresh each frame. To keep that cheap, items, skills and the experience
 * block each remember what they last showed and rebuild only what differs; the stat rows are
 * simply given their values again.
 */
using ClientDataContainer;
using GameContents.Battle.Skills;
using GameContents.Battle.Units;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.UI;
using Vorn.Client.UI.Parts;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;
using ItemContainerType = Vorn.Client.Constants.ItemContainerType;
using StatLabelType = Vorn.Client.UI.StringsHelper.StatLabelType;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>Who a fighter is, how strong, what it wears and what it can do. The fight goes on, and the popup follows it.</summary>
public sealed class PopupCharacterDetailInformation : PopupBase
{
    private const int TitleText = 10082;
    /// <summary>
    /// Twelve rows take 548.4, so from 114 they end at 662.4, inside the well that reaches from 104
    /// to 672.
    /// </summary>
    private const float StatHeight = 45.7f;
    private const float ItemSize = 64;
    private const int ItemsInRow = 4;

    /// <summary>
    /// The order here is the order of the rows. RefreshStats looks up each of these by key, so a
    /// stat taken out here must go there too, or the lookup throws.
    /// </summary>
    private static readonly StatLabelType[] ShownStats =
    [
        StatLabelType.HP, StatLabelType.PAK, StatLabelType.PDI, StatLabelType.PDEF, StatLabelType.CRIR, StatLabelType.CCA, StatLabelType.SPD,
        StatLabelType.MAK, StatLabelType.MDI, StatLabelType.MDEF, StatLabelType.CRID, StatLabelType.CCR,
    ];

    private readonly HeroBust portrait = new(300, 196, 0.68f);
    private readonly Label nickname = new Label(Texts.Ink.Sized(26).Plain).At(64, 332, 200, 36);
    private readonly Label level = new Label(Texts.Ink.Sized(24).Right).At(224, 332, 140, 36);
    private readonly Label characterDesc = new Label(Texts.InkHint.Sized(20)).At(64, 362, 300, 28);
    private readonly ProgressBar expBar = Pieces.Bar("experience", 64, 388, 300, 26);
    private readonly Label expText = new Label(Texts.Outlined.Sized(18).Centred).At(64, 387, 300, 26);
    private readonly Label power = new Label(Texts.Value.Sized(28).Coloured(Colours.Gold).Right).At(200, 612, 152, 44);
    private readonly Button closeButton = new Button(Looks.Close).Named("close");
    private readonly Node itemGrid = new();
    private readonly Column skillColumn = new(8);
    private readonly ScrollArea skillArea = new();
    private readonly Dictionary<StatLabelType, UILabelAndValue> stats = [];
    private readonly List<ItemIcon> itemIcons = [];
    /// <summary>
    /// Each row with the skill, level and additional level it last showed, by which RefreshSkill
    /// decides whether to fill it again.
    /// </summary>
    private readonly List<(SkillDesc Row, Skill Skill, int Level, int Additional)> skillIcons = [];
    private UnitData? unitData;
    /// <summary>
    /// What SetExp last wrote. The level of -1 makes the first comparison fail, so that the texts
    /// are filled at least once.
    /// </summary>
    private (int Level, int Bonus, int Exp, int Power) shown = (-1, 0, -1, -1);

    /// <summary>
    /// Only to be used once Init has set unitData; OnEveryFrame checks for that before it
    /// refreshes.
    /// </summary>
    private Unit Unit => unitData!.Unit;

    protected override Node Build()
    {
        this.At(24, 60, 1232, 636);
        On(closeButton, SoundManager.WithClickLevel2(() => UIManager.ClosePopup(this)));
        var content = new Node
        {
            Pieces.Popup(24, 60, 1232, 636),
            new Ribbon(640, 22) { Title = { Text = StringsHelper.GetMessage(TitleText) } },
            Pieces.LightWell(48, 104, 332, 568),
            portrait.At(64, 120),
            nickname,
            level,
            characterDesc,
            expBar,
            expText,
            itemGrid.At(68, 440),
            new ColourBox(Colours.Violet, 14).At(64, 610, 300, 48),
            new Label(Texts.Caption.Sized(20), StringsTemplate.GetPower()).At(80, 610, 120, 46),
            power,
            Pieces.LightWell(392, 104, 372, 568),
            skillArea.At(776, 104, 440, 568),
            closeButton.At(1208, 40),
        };
        // Every second row has a ground, beginning with the first. The second row stands at 114 +
        // 45.7 = 159.7.
        for (var i = 0; i < ShownStats.Length; i++)
        {
            var row = new UILabelAndValue(ShownStats[i], 356, StatHeight, hasGround: i % 2 == 0);
            stats.Add(ShownStats[i], row);
            content.Add(row.At(400, 114 + i * StatHeight));
        }

        skillArea.Add(skillColumn);
        // Moves the content back by the popup's own position, so that everything above can be
        // given in coordinates of the whole surface.
        return content.At(-24, -60, Game.SurfaceWidth, Game.SurfaceHeight);
    }

    public void Init(UnitData unitData)
    {
        var template = unitData.Unit.GetCharactersTemplate();
        // Returns before unitData is set, so a popup that had no unit stays without one and
        // OnEveryFrame leaves it alone.
        if (template.IsInvalid())
        {
            Log.Error($"ChacterTemplate is invalid! template id : {template.Id}");
            return;
        }

        // Must come before the lines below, which read the unit through the Unit property and so
        // through this field.
        this.unitData = unitData;
        portrait.Colour = unitData.IsPlayingCharacter ? Colours.Own : Unit.IsAlly ? Colours.Team : Colours.Enemy;
        portrait.Show(template, Unit.IsNpc ? -1 : Unit.GetEquippedSkinTemplateId());
        nickname.Text = Unit.GetNicknameForUI();
        characterDesc.Text = template.NameRef.Get();
        // A fighter whose nickname is just its template's name would otherwise show the same words
        // twice.
        characterDesc.Active = characterDesc.Text != nickname.Text;
        expBar.Active = expText.Active = !Unit.IsNpc; // monsters never learn
        Refresh();
        // Only after Refresh, which has SetExp give the bar its value.
        expBar.Finish();
    }

    protected override void OnEveryFrame()
    {
        if (unitData is not null)
            Refresh();
    }

    private void Refresh()
    {
        RefreshStats();
        RefreshItemInfos();
        RefreshSkillInfos();
        SetExp();
    }

    private void RefreshStats()
    {
        var unit = Unit;
        // With a Light set the first row shows the greatest HP and the set's bonus; without one it
        // shows what is left and the greatest.
        var isLight = BonusOf(MaterialType.Light) > 0;
        if (isLight)
            stats[StatLabelType.HP].Refresh(unit.GetMaxHp(), bonus: BonusOf(MaterialType.Light)); // is part of the most, whatever is left of it
        else
            stats[StatLabelType.HP].Refresh(unit.GetCurrentHp(), unit.GetMaxHp());
        stats[StatLabelType.PAK].Refresh(unit.GetPhysicalAttack());
        stats[StatLabelType.PDI].Refresh(unit.GetPhysicalDefenceIgnorance().Dec);
        stats[StatLabelType.PDEF].Refresh(unit.GetPhysicalDefence());
        stats[StatLabelType.CRIR].Refresh(unit.GetCriticalRate(), bonus: BonusOf(MaterialType.Iron));
        stats[StatLabelType.CCA].Refresh(unit.GetEffectAccuracy(), bonus: BonusOf(MaterialType.Bone) + BonusOf(MaterialType.Mithril));
        // The Gold set gives a percentage, which is turned into points of the speed without sets:
        // 155 at 15 percent makes 23.25, and the cast cuts it to 23.
        stats[StatLabelType.SPD].Refresh(unit.GetSpeed(), bonus: (int)(unit.GetSpeedWithoutItemSetinfo() * (double)BonusOf(MaterialType.Gold) / 100));
        stats[StatLabelType.MAK].Refresh(unit.GetMagicalAttack());
        stats[StatLabelType.MDI].Refresh(unit.GetMagicalDefenceIgnorance().Dec);
        // The bonus is what the defence has beyond its base value, and is shown only while the
        // Light set counts.
        stats[StatLabelType.MDEF].Refresh(unit.GetMagicalDefence(), bonus: isLight ? unit.GetMagicalDefence() - unit.GetBaseUnitStatDefence() : 0);
        stats[StatLabelType.CRID].Refresh(unit.GetCriticalDamage(), bonus: BonusOf(MaterialType.Glass));
        stats[StatLabelType.CCR].Refresh(unit.GetEffectResistance());
    }

    /// <summary>0 while the set has not reached its first step.</summary>
    private int BonusOf(MaterialType material) => Unit.ItemInfo.GetMaterialSetInfo(material) is { Level: > 0 } set ? set.Value1 : 0;

    /// <summary>
    /// Icons and items are matched by index. If the second of four items goes, the second and third
    /// icons are made anew for the items that moved up, and the fourth is destroyed.
    /// </summary>
    private void RefreshItemInfos()
    {
        var items = Unit.ItemInfo.GetItemDatasInInventory();
        for (var i = 0; i < items.Count; i++)
        {
            if (i < itemIcons.Count && itemIcons[i].GetItemData() == items[i])
            {
                // The same item keeps its icon, but its combat power may have changed and is read
                // again.
                itemIcons[i].RefreshCombatPower();
                continue;
            }

            if (i < itemIcons.Count)
                itemIcons[i].Destroy();
            else
                itemIcons.Add(null!);
            // The slot exists by now, either emptied by Destroy or just added as null, and is
            // filled at once so that no later step meets the null.
            itemIcons[i] = new ItemIcon(ItemSize);
            itemIcons[i].Refresh(items[i], null, ItemContainerType.CharacterDetailInformation, Unit);
            // Index 5 is column 1 in row 1, at (76, 86). Icons of 64 leave gaps of 12 across and
            // 22 down.
            itemGrid.Add(itemIcons[i].At(i % ItemsInRow * 76, i / ItemsInRow * 86));
        }

        // From the end, so that removing one does not shift those still to be visited.
        for (var i = itemIcons.Count - 1; i >= items.Count; i--)
        {
            itemIcons[i].Destroy();
            itemIcons.RemoveAt(i);
        }
    }

    private void RefreshSkillInfos()
    {
        var skills = Unit.GetProperSkillSet();
        // Counts rows, not skills: move skills are left out without leaving a gap, and passive
        // skills follow straight after the active ones.
        var index = 0;
        for (var i = 0; i < skills.AllActiveSkills.Count; i++)
        {
            if (!skills.AllActiveSkills[i].IsMoveSkill)
                RefreshSkill(index++, skills.AllActiveSkills[i]);
        }

        for (var i = 0; i < skills.PassiveSkills.Count; i++)
            RefreshSkill(index++, skills.PassiveSkills[i]);
    }

    private void RefreshSkill(int index, Skill skill)
    {
        var additional = SkillDesc.GetAdditionalLevel(skill);
        var level = skill.GetLevel();
        // One new row is enough, since the index grows by one from call to call. It is noted with
        // no skill and level -1, so the comparison below does not match and the row is filled.
        if (index >= skillIcons.Count)
        {
            var row = new SkillDesc();
            skillColumn.Add(row);
            skillIcons.Add((row, null!, -1, 0));
        }

        var (shownRow, shownSkill, shownLevel, shownAdditional) = skillIcons[index];
        // Filling a row is skipped as long as skill, level and additional level are all the same.
        if (shownSkill == skill && shownLevel == level && shownAdditional == additional)
            return;

        shownRow.Refresh(skill);
        skillIcons[index] = (shownRow, skill, level, additional);
    }

    private void SetExp()
    {
        (int Level, int Bonus, int Exp, int Power) now = (Unit.GetLevel(), BonusOf(MaterialType.Leather), Unit.GetCurrentExp(), Unit.GetCurrentTotalPower());
        if (now == shown)
            return;

        // Compared before shown is overwritten, as the old power is lost afterwards.
        if (shown.Power != now.Power)
            itemIcons.ForEach(icon => icon.Refresh(icon.GetItemData()!, null, ItemContainerType.CharacterDetailInformation, Unit)); // what each of them is worth depends on all the others
        shown = now;
        // The first entry above the present experience, which relies on the table rising. With 100
        // and 300 in it, 150 finds 300 and fills the bar by half; 300 finds nothing, which gives
        // 0, and then the bar is full and the number stands alone.
        var next = Array.Find(Consts.ExpPerLevel, needed => needed > shown.Exp);
        level.Text = shown.Bonus > 0 ? $"Lv.{shown.Level} <size=20><color=#2d7a33ff>(+{shown.Bonus})</color></size>" : $"Lv.{shown.Level}";
        var exp = MainControl.ParseProperty(shown.Exp);
        expText.Text = $"{StringsHelper.GetMessage(StringsHelper.Message.SpecialTradeBuffExpIncrease)} {(next > 0 ? $"{exp}/{MainControl.ParseProperty(next)}" : exp)}";
        // The cast keeps the division from being done in whole numbers, which would give 0 all the
        // way to the next level.
        expBar.Value = next > 0 ? (float)shown.Exp / next : 1;
        power.Text = MainControl.ParseProperty(shown.Power);
    }

    public override void ReleaseResources()
    {
    }
}
