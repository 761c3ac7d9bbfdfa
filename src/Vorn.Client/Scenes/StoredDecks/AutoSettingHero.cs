/*
 * Shows one hero as a row with portrait, combat power and gold, and hands that hero to a callback
 * when clicked. Setup binds the hero, the fixed texts and the click. After that OnEveryFrame calls
 * Refresh, which reads selection, gold, power and completion from the unit again, so nobody has to
 * tell the row of a change.
 */
using GameContents.Battle.Units;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>One of the three heroes: a click makes the shop and the inventory those of this one.</summary>
internal sealed class AutoSettingHero : Button
{
    private readonly Picture selected = new Picture("ui", "row-selected").Stretched().Hidden();
    private readonly HeroPortrait characterPortrait = new(12, 10, 84, 84);
    private readonly Label currentCombatPowerLabel = new Label(Texts.Value.Coloured(Colours.Lilac)).At(112, 14, 108, 36);
    private readonly NumberLabel currentCombatPowerValue = new NumberLabel(Texts.Outlined.Sized(30).Coloured(Colours.Gold).Right).At(220, 14, 116, 36);
    private readonly NumberLabel ownGold = new NumberLabel(Texts.Outlined.Sized(24).Right).At(180, 54, 156, 36);
    private readonly Picture coin = Pieces.Icon("coin", 34).At(112, 54);
    private readonly Node dim = new Node { new Picture("ui", "tile-cover").Stretched(), Pieces.Icon("check-mark", 40).At(108, 52) }.Stretched().Hidden();
    private readonly Label dimText = new Label(Texts.Outlined.Sized(22).Coloured(Colours.Good)).At(156, 54, 184, 36);
    /// <summary>
    /// Null until Setup. Frames that come earlier find nothing to show, and Refresh returns at
    /// once.
    /// </summary>
    private Unit? hero;

    public AutoSettingHero() : base(new ButtonLook("ui", "row", "row", "row", Texts.Value, 3, 2))
    {
        this.Sized(356, 108);
        dim.Add(dimText);
        Add(new Node { selected, characterPortrait, currentCombatPowerLabel, coin, ownGold, dim, currentCombatPowerValue }.Stretched());
    }

    public void Setup(Unit hero, Action<Unit> select)
    {
        this.hero = hero;
        var template = hero.GetCharactersTemplate();
        characterPortrait.Sprite = AtlasControl.GetCharacterPortrait(template, hero.GetEquippedSkinTemplateId());
        characterPortrait.Tier = template.Tier;
        currentCombatPowerLabel.Text = StringsHelper.GetMessage(Message.CombatPower);
        dimText.Text = StringsHelper.GetMessage(Message.SoloArenaSettingCompleted);
        // Each call of Setup adds one more handler, so a row is set up once. A second call would
        // select the earlier hero as well.
        Clicked += () =>
        {
            SoundManager.PlayClickLevel2();
            select(hero);
        };
        Refresh();
    }

    private void Refresh()
    {
        if (hero is null)
            return;

        // Without a battle the right side is null, which no hero equals here, so the row stays
        // unmarked.
        selected.Active = hero == BattleManager.Instance.Battle?.GetPlayingUnit();
        ownGold.RunTo(hero.ItemInfo.GetGold());
        currentCombatPowerValue.RunTo(hero.GetCurrentTotalPower());
        dim.Active = hero.IsAiFinished();
        // The gold (x 180 to 336) and the text of completion (x 156 to 340) share one strip at y
        // 54, so just one of them may be visible.
        coin.Active = ownGold.Active = !dim.Active; // what it came to counts then
    }

    protected override void OnEveryFrame()
    {
        base.OnEveryFrame();
        Refresh();
    }
}
