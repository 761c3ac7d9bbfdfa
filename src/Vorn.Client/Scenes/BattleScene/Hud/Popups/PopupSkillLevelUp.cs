using ClientDataContainer;
using GameContents.Battle.Skills;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>The player's hero may learn one of these skills. The battle goes on meanwhile, and doesn't wait for ever.</summary>
public sealed class PopupSkillLevelUp : UntouchPopupLayer
{
    private const int SecondsToChoose = 15;
    private const float CardStep = 368;

    private readonly Node cards = new Node().Stretched();
    private List<Skill> candidates = [];
    private SkillLevelUpController? controller;
    private Action? onCloseCallback;
    private double openTime;

    protected override Node Build() => cards;

    public void Init(SkillLevelUpController skillLevelUpController, List<Skill> candidates, Action onCloseCallback)
    {
        controller = skillLevelUpController;
        this.candidates = candidates;
        this.onCloseCallback = onCloseCallback;
        openTime = Game.Clocks.UnscaledTime;
        var left = (Game.SurfaceWidth - CardStep * candidates.Count + CardStep - 344) / 2;
        foreach (var (index, skill) in candidates.Index())
        {
            var card = MakeCard(skill).At(left + index * CardStep, 140, 344, 476);
            On(card, () => Choose(skill));
            cards.Add(card);
            card.Scale = new(0.8f);
            card.Play(card.ScaleTo(1, 0.25f, Ease.OutBack), unscaled: true);
        }
    }

    protected override void OnEveryFrame()
    {
        if (controller is not null && Game.Clocks.UnscaledTime - openTime > SecondsToChoose)
            Choose(candidates[0]);
    }

    private void Choose(Skill skill)
    {
        if (controller is not { } waiting)
            return;

        controller = null;
        SoundManager.PlayClickLevel2();
        waiting.SetLevelUpSkill(skill.GetTemplateId(), ItemController.GetCurrentTurn());
        onCloseCallback?.Invoke();
        Close();
    }

    private static Node MakeCard(Skill skill)
    {
        var template = skill.Template;
        var kind = (template.Type == SkillType.Passive ? "passive" : "active") + (template.SkillCategory == SkillCategoryType.Ultimate ? "-ultimate" : "");
        var isKnown = skill.level >= 0;
        var card = new Node
        {
            new Picture(Pieces.Ui(isKnown ? "card-skill-owned" : "card-skill-new")).Stretched(),
            new Picture(Pieces.Ui("skill-field-" + kind)).At(12, 16, 320, 152),
            new Picture(AtlasControl.GetSkillIcon(template.Icon)).At(118, 44, 108, 108),
            new Picture(Pieces.Ui("skill-frame-" + kind)).At(108, 34, 128, 128),
            new Label(Texts.Outlined.Sized(28).Centred, StringsTemplate.GetSkillNameString(template.Id)).At(20, 174, 304, 44),
            Pieces.Well(20, 224, 304, isKnown ? 134 : 220),
        }.Named(template.StringId);
        card.Add(MakeDescription(skill, skill.level + 1).At(36, 236, 272, isKnown ? 114 : 192));
        if (isKnown)
            card.Add(MakeDescription(skill, skill.level).At(36, 364, 272, 98));
        return card;
    }

    /// <summary>What the skill will do in green, what it does already in a quiet colour.</summary>
    private static Label MakeDescription(Skill skill, int level)
    {
        var style = Texts.Body.Wrapped with { VerticalAlign = Engine.Text.VerticalAlign.Top };
        style = level == skill.level ? style with { Size = 18, Colour = Colours.Lilac } : skill.level < 0 ? style : style with { Colour = Colours.Good };
        return new Label(style, $"Lv.{level + 1}    {StringsHelper.GetDescription(skill.GetMaster(), skill.Template, level)}");
    }
}
