/*
 * Shows one trophy road at a time as a sideways strip of reward columns, with a tab for each road.
 * Setup wires the tabs and asks for the first road; Load waits for that road's data, and ShowRoad
 * then fills the columns, places the bar and the handle and scrolls to the player's progress. A
 * click on a reward card comes back through Take, which adds to the same taken set that the cards
 * read. Load replaces road and taken together, so the set belongs to the road on the screen.
 */
using MorvelUtils.Log;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>One road at a time: the bar shows how far the player has come, the lines above and below it what each step gives.</summary>
[View("Prefabs/main/Trophy/TrophyUI")]
public sealed class TrophyUI : UIItem
{
    private const float MOVE_DURATION = 0.5f;
    private const int BarMaximum = 4100;
    /// <summary>
    /// 152 / 100 = 1.52, so two steps 100 units apart on the bar stand exactly one column apart.
    /// </summary>
    private const float UnitWidth = TrophyUIStep.StepWidth / 100;
    private const float RoadWidth = 1026;

    /// <summary>Where the first reward stands on the bar, and the middle of its column.</summary>
    private const int FirstStep = 150;
    private const float FirstStepPlace = TrophyUIStep.StepWidth / 2;

    /// <summary>
    /// Lower end of the short first stretch: values under 50 are clamped to it and stand at 46, not
    /// at the bar's left edge.
    /// </summary>
    private const int Start = 50;
    private const float StartPlace = 46;
    /// <summary>
    /// 76 + (4100 - 150) * 1.52 = 6080, or forty columns of 152. PlaceOf(BarMaximum) gives the same
    /// number, so the bar is full exactly at the end of its range.
    /// </summary>
    private const float BarWidth = FirstStepPlace + (BarMaximum - FirstStep) * UnitWidth;


    private readonly MenuFrame frame = new();
    private readonly Tab[] tabs;
    private readonly Badge[] notices;
    private readonly Label premiumLabel = new Label(Texts.Body.Centred.Wrapped.Coloured(Colours.Gold)).At(28, 276, 168, 56);
    private readonly Label basicLabel = new Label(Texts.Body.Centred.Wrapped).At(28, 596, 168, 56);
    private readonly ScrollList<TrophyUIStep> steps = new ScrollList<TrophyUIStep> { IsHorizontal = true }.At(211, 156, RoadWidth, 534);
    private readonly ProgressBar bar = Pieces.Bar("gauge", 0, 248, BarWidth, 32);
    private readonly Handle handle = new();
    /// <summary>
    /// Covers the upper reward line while the road has no pass. It ignores the pointer so that the
    /// cards beneath, with their information buttons, can still be clicked.
    /// </summary>
    private readonly ColourBox premiumRewardsDim = new ColourBox(Colours.Night.WithAlpha(0x5c), 16) { IgnoresPointer = true }.At(208, 164, 1032, 192);
    /// <summary>
    /// Rewards already taken, keyed by the step's point and the line. The columns hold this same
    /// set, so an entry added by Take is seen by a card's next refresh.
    /// </summary>
    private HashSet<(int Point, bool IsPremium)> taken = [];
    /// <summary>
    /// Null from Setup until the first answer arrives; code that can run in that time must check
    /// it.
    /// </summary>
    private TrophyRoad? road;

    public TrophyUI()
    {
        FadesOut();
        var group = new ToggleGroup();
        // Tabs, notices and TrophyRoad.All share one index: tab i and notice i belong to road i.
        tabs = [.. TrophyRoad.All.Select((one, i) => new Tab(group, 40 + i * 176, 88, 168).Named(one.Type.ToString()))];
        notices = [.. tabs.Select(static _ => new Badge(156, 12))];
    }

    protected override Node Build()
    {
        for (var i = 0; i < tabs.Length; i++)
            tabs[i].Add(notices[i]);
        // Bar and handle go inside the list, so they scroll with the columns and can use the same
        // horizontal places.
        steps.Add(bar);
        steps.Add(handle);
        return new Node
        {
            frame, Pieces.Window(16, 144, 1248, 560), tabs, Pieces.Well(208, 164, 1032, 192), Pieces.Well(208, 484, 1032, 192), steps, premiumRewardsDim,
            new Picture("common", "PremiumPass").At(72, 188, 80, 80), premiumLabel, Pieces.Icon("gift", 72).At(76, 520), basicLabel,
        }.Stretched();
    }

    public void Setup()
    {
        AppsFlyerManager.SendEvent(AppsFlyerManager.EventType.Main_Trophy);
        frame.Title = StringsHelper.GetMessage(Message.Reward);
        premiumLabel.Text = StringsHelper.GetMessage(Message.SeasonPass);
        basicLabel.Text = StringsHelper.GetMessage(Message.FreeReward);
        UpdateNotice();
        for (var i = 0; i < tabs.Length; i++)
        {
            var chosen = TrophyRoad.All[i];
            tabs[i].Text = StringsHelper.GetMessage(chosen.Title);
            On(tabs[i], isOn =>
            {
                if (isOn)
                    OnClickTab(chosen);
            });
        }

        On(frame.Back, OnClickClose);
        // Forgetting the old road first means that a failed first load has no tab to go back to,
        // and that RefreshPremiumDim does nothing until data is there.
        road = null;
        steps.Clear();
        // The tab is only marked here; Load is called directly, which also leaves out the click
        // sound of OnClickTab.
        tabs[0].SetSilently(true);
        Load(TrophyRoad.All[0]);
    }

    public void UpdateNotice()
    {
        for (var i = 0; i < notices.Length; i++)
            notices[i].IsOn = TrophyControl.HasNotice(TrophyRoad.All[i]);
    }

    private void OnClickTab(TrophyRoad chosen)
    {
        SoundManager.PlayClickLevel1();
        Load(chosen);
    }

    /// <summary>The road on the screen stays as long as the new one is on its way.</summary>
    private async void Load(TrophyRoad chosen)
    {
        var answer = await chosen.LoadAsync();
        Log.Trace($"[TrophyControl] RefreshTrophyData() request : {answer is not null}");
        // The screen may have been closed or replaced during the await, and a late answer must not
        // touch it.
        if (TrophyControl.TrophyUI.Current != this)
            return;

        if (answer is null)
        {
            // The tab has already moved to the road that failed to load, so the mark goes back to
            // the one still shown. Setting it silently avoids another load.
            if (road is not null)
                tabs[TrophyRoad.All.ToList().IndexOf(road)].SetSilently(true);
            return;
        }

        road = chosen;
        taken = [.. answer.TrophyRewardedInfos.Select(static reward => (reward.TrophyPoint, reward.IsPremium))];
        ShowRoad();
    }

    /// <summary>The player has bought a pass while the road was open.</summary>
    public void RefreshPremiumDim()
    {
        if (road is not null)
            ShowRoad();
    }

    /// <summary>
    /// Needs road to be set and taken to match it. Also runs again after a pass is bought, so that
    /// locks, dimming and glow are worked out anew.
    /// </summary>
    private void ShowRoad()
    {
        steps.Fill(road!.Steps(), (column, step) => column.Setup(step, road, taken, this));
        premiumRewardsDim.Active = !road.HasPass;

        // A bar value of 1150 gives 76 + 1000 * 1.52 = 1596. The clamp to 50..4100 keeps the
        // handle on the bar and the bar's share at 1 or less.
        var place = PlaceOf(Math.Clamp(road.BarOf(road.Reached), Start, BarMaximum));
        bar.Value = place / BarWidth;
        bar.Finish();
        handle.Show(road, place);
        handle.SiblingIndex = steps.Content.Children.Count; // steps were added over it
        // Puts the handle in the middle of the view where the ends allow: place 1596 gives 1596 -
        // 513 = 1083, while place 300 gives 0.
        var target = Math.Clamp(place - RoadWidth / 2, 0, steps.MaxOffset);
        steps.Offset = 0;
        this.Play(Clip.Value(0, target, MOVE_DURATION, offset => steps.Offset = offset, Ease.InOutQuad), unscaled: true);
        ClearNoticeWhenDone();
    }

    /// <summary>The way to the first reward is shorter than the others: it has no column of its own.</summary>
    private static float PlaceOf(int value) => value < FirstStep
        ? float.Lerp(StartPlace, FirstStepPlace, (float)(value - Start) / (FirstStep - Start))
        : FirstStepPlace + (value - FirstStep) * UnitWidth;

    /// <summary>
    /// Called by a reward card. On a null answer nothing is recorded and done is not called, so the
    /// card stays as it was.
    /// </summary>
    public async void Take(TrophyStep step, bool isPremium, Action done)
    {
        var from = road!;
        var answer = await from.TakeAsync(step.Point, isPremium);
        Log.Trace($"[TrophyControl] RewardAsync() response : {answer is not null}");
        if (answer is null)
            return;

        // Must come before done: the card's refresh looks in this set to decide whether to show
        // its cover.
        taken.Add((step.Point, isPremium));
        RewardControl.Receive(answer.Rewards);
        done();
        ClearNoticeWhenDone();
        var reward = step.RewardOf(isPremium);
        // A promise with an empty Reward is a box, so its box name goes along; other rewards pass
        // null.
        RewardControl.Reveal(answer.Rewards, reward.Reward.Length == 0 ? reward.Box : null);
    }

    private void ClearNoticeWhenDone()
    {
        // A reached step waits if its free reward is untaken, or its premium one is while the
        // player has the pass. Without a pass, an untaken premium reward does not keep the notice
        // alive.
        var waits = road!.Steps().Any(step => step.Point <= road.Reached
            && (!taken.Contains((step.Point, false)) || (road.HasPass && !taken.Contains((step.Point, true)))));
        if (!waits)
            TrophyControl.UpdateNoticeAsync(road);
    }

    public override void DisposeUI() => steps.Clear();

    /// <summary>Points at how far the player has come.</summary>
    private sealed class Handle : Node
    {
        private const float Top = 202;

        private readonly Picture plate = new(Pieces.Ui("marker-gold"));
        private readonly Picture icon = new();
        private readonly Label record = new(Texts.Outlined.Sized(24));

        public Handle()
        {
            IgnoresPointer = true;
            Add([plate, new Picture("ui", "icon-arrow-down") { Tint = Colours.Gold }.At(-12, 34, 24, 20), icon, record]);
        }

        public void Show(TrophyRoad road, float x)
        {
            Position = new(x, Top);
            record.Text = MainControl.ParseProperty(road.Reached);
            icon.Sprite = Pieces.Ui("icon-" + road.Icon);
            // The plate grows with the number: a text 100 wide gives 166, from -83 to 83 around
            // the handle's place. The icon starts at -73 and the text box at -35.
            var width = MathF.Ceiling(record.FullWidth) + 66;
            plate.At(-width / 2, 0, width, 40);
            icon.At(-width / 2 + 10, 1, 34, 34);
            record.At(-width / 2 + 48, -1, width - 54, 38);
        }
    }
}
