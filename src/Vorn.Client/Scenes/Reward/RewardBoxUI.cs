/*
 * Leads the player through a reward in up to three steps: chest, single cards, summary. Setup
 * turns the rewards into presents and starts Begin, which waits for other popups and then shows
 * the chest or goes straight to the cards. Opening the chest starts RewardStart when its animation
 * ends; that coroutine shows card after card and finishes with ShowSummary. Button handlers only
 * set isNext and isSkip, which the coroutine polls. DisposeUI stops what still runs and makes the
 * window ready for its next use.
 */
using System.Collections;
using Protocol.GameWebAndClient;
using SkiaSharp;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;
using TutorialMessage = Vorn.Client.UI.StringsHelper.TutorialMessage;

namespace Vorn.Client;

/// <summary>
/// Shows what the player was granted: a chest to open, if it came in one, then one present at a time, at last all of them.
/// Whoever is in a hurry goes on with each press, or at once to the end.
/// </summary>
[View("Prefabs/Main/Reward/RewardBoxUI")]
public sealed class RewardBoxUI : UIItem
{
    private const float DELAY = 2;
    private const float NEXT_DELAY = 1;
    private const float MiddleY = 357;
    private const float TitleY = 36;
    private const float LineGap = 12;
    private const int MostLines = 2;
    private const float ChestX = 440;
    private const float ChestY = 158;

    private static readonly SKColor GoldLight = new(0xff, 0xc9, 0x4d);

    private readonly Radiance light = new(640, MiddleY, 590);
    private readonly ColourBox flash = new ColourBox(new(0xff, 0xfa, 0xe8)) { IgnoresPointer = true }.Stretched();
    private readonly Ribbon title = new(640, TitleY, isGold: true);

    /// <summary>
    /// This layer, getGO and summaryGO are the three steps, and Show keeps one of them active.
    /// </summary>
    private readonly Node readyGO = new Node().Stretched();
    private readonly TreasureChest chest = new();
    private readonly Button open = new Button(Looks.Gold).At(520, 592, 240, 88).Named("Open");

    private readonly Node getGO = new Node().Stretched();
    private readonly RewardBoxItem card = new RewardBoxItem { HomeY = MiddleY - RewardBoxItem.CardHeight / 2 }.At(640 - RewardBoxItem.CardWidth / 2, 0);
    private readonly Button skip = new Button(Looks.Blue) { Icon = Pieces.Icon("speed", 50) }.At(392, 600, 240, 80).Named("Skip");
    private readonly Button next = new Button(Looks.Gold) { Icon = Pieces.Icon("arrow-right", 46) }.At(648, 600, 240, 80).Named("Next");

    private readonly Node summaryGO = new Node().Stretched();
    private readonly Node presentsGO = new Node().Stretched();
    private readonly Picture panel = Pieces.Popup(136, 0, 1008, 0);
    private readonly Picture well = Pieces.LightWell(168, 0, 944, 0);
    private readonly ScrollList<RewardBoxSummaryLine> contents = new ScrollList<RewardBoxSummaryLine> { Gap = LineGap, FadesInto = new(0xea, 0xd0, 0xa6) }.At(192, 0, 908, 0);
    private readonly Button confirm = new Button(Looks.Gold).At(512, 0, 256, 80).Named("Confirm");

    private List<Present> presents = [];
    /// <summary>
    /// Spare rewards are left out of the presents, so the summary tells of them in a message of its
    /// own.
    /// </summary>
    private bool hasSpareReward;
    private bool isFirstParticipateReward;
    /// <summary>
    /// Ends the wait for the present card only, whereas isSkip ends the whole run and stays set
    /// until the next Setup.
    /// </summary>
    private bool isNext;
    private bool isSkip;
    /// <summary>
    /// Holds Begin at first and RewardStart after the chest, so that DisposeUI can stop whichever
    /// is running.
    /// </summary>
    private JinterCoroutine? reveal;
    /// <summary>
    /// Set from the first press on the chest until DisposeUI, which also makes it the guard against
    /// a second press.
    /// </summary>
    private Tween? opening;

    public RewardBoxUI() => FadesOut();

    protected override Node Build()
    {
        open.Icon = new Picture("common", "ChestRareOpen").Sized(72, 72);
        readyGO.Add([chest, open]);
        getGO.Add([card, skip, next]);
        presentsGO.Add([panel, well, contents]);
        summaryGO.Add([presentsGO, confirm]);
        return new Node { Pieces.Cover(0xf4), light, flash, readyGO, getGO, summaryGO, title }.Stretched();
    }

    /// <param name="box">The chest that it came in, if any: its picture is called like that.</param>
    public void Setup(Rewards rewards, string? box)
    {
        presents = Present.ListOf(rewards);
        hasSpareReward = rewards.CharacterRewardDatas.Exists(static granted => granted.GivenSpareRewardOfSkill);
        RememberFirstSkin(rewards);
        title.Title.Text = StringsHelper.GetMessage(Message.AcquiredReward);
        confirm.Text = StringsHelper.GetMessage(Message.Confirm);
        isNext = isSkip = false;
        flash.Alpha = 0;
        light.Colour = GoldLight;
        // The pictures are prepared in the size that the card uses, before the first card needs
        // them.
        foreach (var layer in presents.SelectMany(static present => present.Layers))
            layer?.Prepare(new(236, 236));

        On(open, OnClickOpen);
        On(chest, OnClickOpen);
        On(next, OnClickNext);
        // The whole layer listens, so a press beside the buttons also goes on to the next card.
        On(getGO, OnClickNext);
        On(skip, OnClickSkip);
        On(confirm, OnClickConfirm);
        On(presentsGO, OnClickConfirm);
        // Stays hidden until Begin finds no popup open.
        Active = false;
        reveal = JinterCoroutiner.StartCoroutine(Begin(box));
    }

    private IEnumerator Begin(string? box)
    {
        while (JinterUIManager.PopupCount > 0)
            yield return null; // the news of a new level comes first, and would cover the best of it

        Active = true;
        Game.Pointer.Introduce(this, isUnasked: false);
        if (box is null)
        {
            // Without a chest the cards run inside this coroutine. With one, this coroutine ends
            // and OnClickOpen starts the next.
            yield return RewardStart();
        }
        else
        {
            chest.At(ChestX, ChestY).Close(box); // the last one has sunk
            Show(readyGO);
        }
    }

    private void Show(Node shown)
    {
        foreach (var one in new[] { readyGO, getGO, summaryGO })
            one.Active = one == shown;
        // FitPanel moves the title for the summary, so each change of step puts it back.
        // ShowSummary therefore calls this before FitPanel.
        title.Y = TitleY;
    }

    // The chest

    private void OnClickOpen()
    {
        // The chest and its button both lead here, and so does GoBack; just the first press
        // counts.
        if (opening is not null || !readyGO.Active)
            return;

        SoundManager.PlayClickLevel2();
        SoundManager.Instance.SoundPlayer.ChestOpen.Play();
        open.Active = false;
        // The chest begins to sink and fade at 0.84 and is gone at 1, the length of NEXT_DELAY.
        // The cards start only when all of these clips have ended.
        opening = this.Play(Clip.Together(
            chest.Open(),
            Clip.Sequence(Clip.Wait(TreasureChest.ShakeSeconds), Clip.Call(BurstOpen)),
            Clip.Sequence(Clip.Wait(NEXT_DELAY - 0.16f), chest.MoveBy(0, 190, 0.16f, Ease.InQuad)),
            Clip.Sequence(Clip.Wait(NEXT_DELAY - 0.16f), chest.FadeTo(0, 0.16f)),
            Clip.Wait(NEXT_DELAY)), () => reveal = JinterCoroutiner.StartCoroutine(RewardStart()));
    }

    /// <summary>The light tells already how good the best of it is.</summary>
    private void BurstOpen()
    {
        // Without any present the best tier is 0, and the light stays gold.
        var best = presents.Select(static present => present.Tier).DefaultIfEmpty().Max();
        light.Colour = best == 0 ? GoldLight : LightOf(best);
        Flash(0.85f);
    }

    private static SKColor LightOf(int tier) => Colours.Rarity[Math.Clamp(tier, 0, Colours.Rarity.Length - 1)];

    /// <summary>
    /// The flash fades while the light shrinks back: a strength of 0.75, that of a legendary card,
    /// starts the light at 1.375 of its size. For tier 0 the strength is zero and nothing flares.
    /// </summary>
    private void Flash(float strength) => this.Play(Clip.Together(
        Clip.Value(strength, 0, 0.35f, alpha => flash.Alpha = alpha),
        Clip.Value(1 + strength * 0.5f, 1, 0.5f, scale => light.Scale = new(scale))));

    // One after the other

    private IEnumerator RewardStart()
    {
        Show(getGO);
        // A skip ends the wait and then this loop. With no presents it doesn't run at all, and the
        // summary follows at once.
        for (var i = 0; i < presents.Count && !isSkip; i++)
        {
            var present = presents[i];
            card.Active = true;
            light.Colour = present.IsCurrency ? GoldLight : LightOf(present.Tier);
            card.Show(present, () => Flash(present.Tier * 0.25f));
            // Each card stays for 2, a currency at the very end for 4, unless the player presses.
            yield return WaitForNext(i == presents.Count - 1 && present.IsCurrency ? DELAY * 2 : DELAY);
        }

        ShowSummary();
    }

    private IEnumerator WaitForNext(float seconds)
    {
        // A press made before this card doesn't count for it.
        isNext = false;
        var end = Game.Clocks.Time + seconds;
        while (!isNext && !isSkip && Game.Clocks.Time < end)
            yield return null;
    }

    private void OnClickNext()
    {
        SoundManager.PlayClickLevel2();
        isNext = true;
    }

    private void OnClickSkip()
    {
        SoundManager.PlayClickLevel2();
        isSkip = true;
    }

    /// <summary>Goes on: what was granted can't be given back.</summary>
    public override void GoBack()
    {
        // While the chest is opening this does nothing, because OnClickOpen turns the second call
        // away.
        if (readyGO.Active)
            OnClickOpen();
        else if (summaryGO.Active)
            OnClickConfirm();
        else
            isSkip = true;
    }

    // All of them

    private void ShowSummary()
    {
        light.Colour = GoldLight;
        Show(summaryGO);
        Game.Pointer.Introduce(presentsGO, isUnasked: true);
        // Five presents need two lines. Nine would need three, but the panel stops at two and the
        // list scrolls. With none it still keeps the height of one.
        FitPanel(Math.Clamp((presents.Count + RewardBoxSummaryLine.Places - 1) / RewardBoxSummaryLine.Places, 1, MostLines));
        contents.Offset = 0;
        contents.Fill(presents.Chunk(RewardBoxSummaryLine.Places), static (line, shown) => line.Setup(shown));
        var delay = 0f;
        // The delay grows before it is passed on: 0.06 for the first, 0.12 for the second. Only
        // rows in view pop up; the others are simply there when scrolled to.
        foreach (var item in contents.VisibleRows.SelectMany(static line => line.Shown))
            item.PopUp(delay += 0.06f);
        if (hasSpareReward && !UserInfo.Instance.LocalUserData.SpareItemsMessageIgnored)
            TellSpareReward();
    }

    /// <summary>The panel is as high as its lines, in the middle of the screen.</summary>
    private void FitPanel(int lines)
    {
        // Two lines make 2 * 180 - 12 = 348, as no gap follows the last, and the panel around them
        // is 576 high.
        var height = lines * (RewardBoxSummaryItem.CellHeight + LineGap) - LineGap;
        var top = (Game.SurfaceHeight - height - 228) / 2 + 22;
        panel.At(136, top, 1008, height + 228);
        well.At(168, top + 64, 944, height + 32);
        contents.At(192, top + 80, 908, height);
        confirm.Y = top + height + 120;
        title.Y = top - 40;
    }

    private static void TellSpareReward() => JinterUIManager.ShowConfirm(
        StringsHelper.GetMessage(Message.Notice), StringsHelper.GetMessage(Message.AcquiredSpareReward), StringsHelper.GetMessage(Message.Confirm),
        StringsHelper.GetMessage(Message.DoNotShow), null, static () => UserInfo.Instance.SetSpareItemMessageIgnored(true));

    private void OnClickConfirm()
    {
        SoundManager.PlayClickLevel2();
        RewardControl.RewardBoxUI.Close();
        Game.Pointer.Introduce(Game.Root, isUnasked: false); // who has clicked their way through may click once more
        // Comes after Close, so that the explanation doesn't compete with this window.
        if (isFirstParticipateReward)
            ShowFirstParticipateTutorial();
        // Cleared so that a later confirmation doesn't explain it again.
        isFirstParticipateReward = false;
    }

    public override void DisposeUI()
    {
        ClearListeners();
        // Without this, a coroutine still waiting would go on to show cards or the summary in a
        // closed window.
        reveal?.Dispose();
        reveal = null;
        opening?.Stop();
        // Lets the next chest be opened, as OnClickOpen refuses while this is set.
        opening = null;
        // OnClickOpen has hidden the button, and the next chest needs it again.
        open.Active = true;
    }

    // The first skin

    private void RememberFirstSkin(Rewards rewards)
    {
        // Has to be read before the flag is set below, or it would be false even for the first
        // skin. The answer is kept until the player confirms.
        isFirstParticipateReward = !UserInfo.Instance.LocalUserData.FirstPostExplanation
            && rewards.CharacterRewardDatas.Exists(static granted => granted.AcquiredSkin > 0);
        if (isFirstParticipateReward)
            UserInfo.Instance.SetFirstPostExplanation(true);
    }

    /// <summary>Most get it by mail at the beginning of the story, and are led back there.</summary>
    private static void ShowFirstParticipateTutorial()
    {
        // The second message depends on whether the first entry of the second stage is completed.
        var hasGoneOn = UserInfo.Instance.GetStageStars(Consts.SecondStageId).Stars[0].Completed;
        Prompts.Explain(
            TutorialMessage.FirstPostExplanation1, hasGoneOn ? TutorialMessage.FirstPostExplanation2 : TutorialMessage.FirstPostExplanation4,
            onClosed: static () =>
            {
                // The finger points into the mail window, so without an open one the explanation
                // ends here.
                if (MailControl.MailUI.Current is not { } mail)
                    return;

                JinterUIManager.CurrentFingerPoint.Setup(PointIndicationStaticTransform.PostClose);
                mail.SetShowingFinger();
            });
    }
}
