using GameContents.Battle.Skills;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>
/// The player's hero may learn one of these skills. The battle goes on meanwhile and doesn't wait for ever: after a while a
/// finger points at the best one, and later it is taken.
/// </summary>
public sealed class PopupSkillLevelUp : UntouchPopupLayer
{
    private const float CardStep = 368;
    private const float CardTop = 140;
    private const float SecondsBetweenCards = 0.12f;
    private const float SecondsToStand = 0.6f;
    private const double PointAfter = 5;
    private const double ChooseAfter = 15;
    private const double WaitClosePopupSeconds = 1;

    private readonly SkillCandidateData[] skillCandidateDatas = [new(), new(), new()];
    private readonly Label title = new(Texts.Outlined.Sized(34).Coloured(Colours.Gold).Centred) { Text = StringsHelper.GetMessage(StringsHelper.Message.ChooseSkill) };
    private readonly Picture recommendFinger = Pieces.Icon("finger", 104);
    private readonly Picture rays = new Picture(Pieces.Ui("rays")).Sized(1024, 1024);
    private SkillLevelUpController? skillLevelUpController;
    private Action? onCloseCallback;
    private SkillCandidateData? selected;
    private double currentOpenTime;
    private double cardsTime;
    private double selectedTime;
    private bool hasComplained;

    /// <summary>Before, they take no clicks: whoever clicks then was busy with something else, and the choice can't be taken back.</summary>
    private bool AreCardsStill => !StandsBack && Game.Clocks.UnscaledTime - cardsTime > 2 * SecondsBetweenCards + SecondsToStand;

    /// <summary>Nobody is hurried there.</summary>
    private static bool IsStory => BattleManager.Instance.GameManager is { GameMode: GameMode.PVEStory };

    private double SecondsOpen => Game.Clocks.UnscaledTime - currentOpenTime;

    /// <summary>The player reads something first. Elsewhere than in the story only for a while, as there is a time to choose; but a message lies over the cards anyway.</summary>
    private bool HasToWait => UIManager.IsReading && (IsStory || SecondsOpen <= PointAfter || JinterUIManager.PopupCount > 0);

    protected override Node Build()
    {
        var cards = new Node { new Shade(0, 150, Colours.Night.WithAlpha(0xcc)), new ColourBox(Colours.Night.WithAlpha(0xcc)).At(0, 150, Game.SurfaceWidth, 520), new Shade(720, 670, Colours.Night.WithAlpha(0xcc)), rays.Hidden() }.Stretched();
        foreach (var card in skillCandidateDatas)
        {
            On(card, () => OnCandidateButtonClick(card));
            cards.Add(card);
        }

        cards.Add(title.At(240, 618, 800, 44));
        recommendFinger.IgnoresPointer = true;
        cards.Add(recommendFinger);
        return cards;
    }

    public void Init(SkillLevelUpController skillLevelUpController, List<Skill> candidates, Action onCloseCallback)
    {
        (this.skillLevelUpController, this.onCloseCallback) = (skillLevelUpController, onCloseCallback);
        selected = null;
        recommendFinger.Active = rays.Active = false;
        title.Active = true;
        var count = Math.Min(candidates.Count, skillCandidateDatas.Length);
        var left = (Game.SurfaceWidth - (count - 1) * CardStep - SkillCandidateData.CardWidth) / 2;
        for (var i = 0; i < skillCandidateDatas.Length; i++)
        {
            var card = skillCandidateDatas[i];
            card.Active = i < count;
            if (i >= count)
                continue;

            card.SetSkill(candidates[i], GetPriority(candidates[i]));
            card.At(left + i * CardStep, CardTop, SkillCandidateData.CardWidth, SkillCandidateData.CardHeight);
        }

        currentOpenTime = Game.Clocks.UnscaledTime;
        StandsBack = true;
        ComeForward();
    }

    /// <summary>Not over the place to which the player is carrying an item, or to which loot flies, nor over what is being read.</summary>
    private void ComeForward()
    {
        if (ItemIcon.CurrentDragItemIcon is not null || UIManager.IsLootOnItsWay || HasToWait)
            return;

        StandsBack = false;
        cardsTime = Game.Clocks.UnscaledTime;
        foreach (var (index, card) in skillCandidateDatas.Index())
        {
            card.Scale = new(0.7f);
            card.Play(Clip.Sequence(Clip.Wait(index * SecondsBetweenCards), card.ScaleTo(1, SecondsToStand, Ease.OutBack)), unscaled: true);
        }
    }

    /// <summary>How much the hero's record recommends the skill.</summary>
    private static int GetPriority(Skill skill) =>
        BattleManager.Instance.Battle?.GetPlayingUnit()?.GetCharactersTemplate().Skill.FindLast(entry => entry.Name == skill.GetTemplateStringId())?.Priority ?? 0;

    protected override void OnEveryFrame()
    {
        rays.Rotation = (float)(Game.Clocks.UnscaledTime * 12 % 360);
        foreach (var card in skillCandidateDatas)
            card.IgnoresPointer = !AreCardsStill;
        if (selected is not null)
        {
            if (Game.Clocks.UnscaledTime - selectedTime > WaitClosePopupSeconds)
                Finish();
            return;
        }

        if (StandsBack)
            ComeForward();
        else if (HasToWait)
            StandsBack = true;
        if (skillLevelUpController is not null && !IsStory)
            ProcessRecommendedSkill(SecondsOpen); // also behind a message that nobody answers
    }

    private void ProcessRecommendedSkill(double seconds)
    {
        if (seconds <= PointAfter || BattleManager.Instance.Battle is null)
            return;

        if (Array.FindAll(skillCandidateDatas, static card => card is { Active: true, Priority: > 0 }).MaxBy(static card => card.Priority) is not { } recommended)
        {
            if (!hasComplained)
                Log.Error("What? No Recommended Skills!");
            hasComplained = true;
            return;
        }

        if (seconds > ChooseAfter)
            OnCandidateButtonClick(recommended);
        else if (!recommendFinger.Active)
            PointAt(recommended);
    }

    private void PointAt(SkillCandidateData card)
    {
        recommendFinger.Active = true;
        recommendFinger.Position = card.Position + new System.Numerics.Vector2(244, 388);
        recommendFinger.Play(recommendFinger.MoveBy(-14, -14, 0.4f, Ease.InOutSine), unscaled: true, loops: true, swings: true);
    }

    /// <summary>Counts once. The choice is seen for a moment before it is sent.</summary>
    public void OnCandidateButtonClick(SkillCandidateData skillCandidateData)
    {
        if (selected is not null)
            return;

        selected = skillCandidateData;
        selectedTime = Game.Clocks.UnscaledTime;
        SoundManager.PlayClickLevel2();
        title.Active = recommendFinger.Active = false;
        foreach (var card in skillCandidateDatas)
        {
            if (card != skillCandidateData && card.Active)
                card.Play(card.FadeTo(0, 0.12f), () => card.Active = false, unscaled: true);
        }

        rays.Active = true;
        rays.Position = skillCandidateData.Position + skillCandidateData.Size / 2 - rays.Size / 2;
        skillCandidateData.PlaySelectedEffect();
    }

    private void Finish()
    {
        skillLevelUpController?.SetLevelUpSkill(selected!.Skill!.GetTemplateId(), ItemController.GetCurrentTurn());
        skillLevelUpController = null;
        onCloseCallback?.Invoke();
        Close();
        UIManager.Uncover();
    }
}
