/*
 * Explains the hero page in two steps, each a Spotlights layer with named places. Setup starts
 * with the values, the first click turns to the skills and the second closes the lesson through
 * OutGameTutorialControl, which also records it as done. Whether the status layer is active is the
 * only record of the step, and the hero page beneath is switched along with it.
 */
using SkiaSharp;
using Vorn.Client.Framework;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>What is what on the page of a hero: first its values, then its skills.</summary>
[View("Prefabs/Tutorial/OutGameTutorialCharacterUI")]
public sealed class OutGameTutorialCharacterUI : UIItem
{
    /// <summary>
    /// The areas are fixed places on the screen and must follow the layout of the hero page. Along
    /// 0.9 centres the second name at 502 + 0.9 * 740 = 1168.
    /// </summary>
    private readonly Spotlights status = new(
        new LitPlace(SKRect.Create(812, 84, 152, 62), Message.TutorialChangeSkin),
        new LitPlace(SKRect.Create(502, 166, 740, 272), Message.TutorialStatus, IsNameBelow: true, Along: 0.9f),
        new LitPlace(SKRect.Create(498, 478, 596, 98), Message.TutorialSkillSlot),
        new LitPlace(SKRect.Create(494, 584, 398, 84), Message.TutorialCharacterPiece, IsNameBelow: true),
        new LitPlace(SKRect.Create(900, 584, 344, 96), Message.TutorialLevelUp, IsNameBelow: true));

    /// <summary>
    /// The last three areas touch, so their names go below, above and below to keep neighbours
    /// apart.
    /// </summary>
    private readonly Spotlights skills = new(
        new LitPlace(SKRect.Create(1192, 76, 68, 68), Message.TutorialSkillAdvice),
        new LitPlace(SKRect.Create(1072, 176, 172, 60), Message.TutorialChangeSkillLevel),
        new LitPlace(SKRect.Create(980, 342, 70, 38), Message.TutorialTarget, IsNameBelow: true),
        new LitPlace(SKRect.Create(1050, 342, 68, 38), Message.TutorialRange),
        new LitPlace(SKRect.Create(1118, 342, 70, 38), Message.TutorialCooldownTime, IsNameBelow: true));

    private readonly Button close = new Button(Looks.Gold) { Icon = Pieces.Icon("arrow-right", 46) }.At(156, 536, 168, 80).Named("Next");

    public OutGameTutorialCharacterUI() => FadesOut(0.12f);

    protected override Node Build() => new Node { status, skills, close }.Stretched();

    public void Setup()
    {
        // Both layers get their texts now, as turning the page later just changes which is active.
        status.SetTranslation();
        skills.SetTranslation();
        status.Active = true;
        skills.Active = false;
        On(close, OnClickClose);
        On(this, OnClickClose); // a click beside the button means the same
    }

    /// <inheritdoc cref="OutGameTutorialDeckUI.GoBack"/>
    public override void GoBack() => OutGameTutorialControl.CloseTutorialCharacter();

    protected override void OnClickClose()
    {
        SoundManager.PlayClickLevel2();
        // This has to come before the flip below: status.Active is still true on the first click,
        // which brings up the skills, and false on the second, which leaves them again.
        DeckControl.CharacterDetailDataUI.Current?.ShowSkills(status.Active);
        if (status.Active)
        {
            status.Active = false;
            skills.Active = true;
            Game.Pointer.Introduce(this, isUnasked: false);
        }
        else
        {
            OutGameTutorialControl.CloseTutorialCharacter();
        }
    }
}
