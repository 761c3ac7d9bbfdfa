using ClientDataContainer;
using GameContents.Battle;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>What only battles of the campaign show: lives, trades in force, missions, and the way to the next round.</summary>
public sealed class CampaignUIManager : Node
{
    private readonly CampaignTopLayer campaignTopLayer = new();
    private readonly ToastCampaignRoundInfo toastRoundInfo = new();
    private readonly Button exitButton = new Button(Looks.RoundRed) { Icon = Pieces.Icon("exit", 40) }.Sized(64, 64).Named("ExitStory");
    private readonly Button battleMissionButton = new Button(Looks.RoundBlue) { Icon = Pieces.Icon("quest", 40) }.Sized(64, 64).Named("Missions");
    private UIInventoryManager? uiInventoryManager;
    private bool finishedJobs;

    public CampaignUIManager()
    {
        this.Stretched();
        Add([campaignTopLayer.Hidden(), toastRoundInfo.Hidden()]);
        exitButton.Clicked += OnExitButtonClick;
        battleMissionButton.Clicked += OnBattleMissionClick;
        toastRoundInfo.Ready.Clicked += OnReadyFinishButtonClick;
    }

    private static GameManager CurrentGame => BattleManager.Instance.GameManager!;

    private static StagesTemplate Stage => TemplateContainer<StagesTemplate>.Find(BattleManager.Instance.GameManager!.StageNo);

    /// <summary>Leaving and missions come first among the buttons of the battle.</summary>
    public void AddToolsTo(Node tools)
    {
        tools.Add([exitButton, battleMissionButton]);
        exitButton.SiblingIndex = 0;
        battleMissionButton.SiblingIndex = 1;
    }

    public void Initialization(UIInventoryManager uiInventoryManager)
    {
        this.uiInventoryManager = uiInventoryManager;
        campaignTopLayer.Initialization();
        toastRoundInfo.SetStage(Stage);
        var trades = BattleManager.Instance.Battle!.GetStageSpecialTradesTemplates();
        if (trades.Find(static trade => trade.Type == SpecialTradeType.ThreeRoundRefreshPriceFree) is { } free)
            uiInventoryManager.GetCurrentShopLayer().GetRefreshButton().SetSpecialTradeFreePriceRound(CurrentGame.GetLeftRoundSpecialTradeData(free));
    }

    public void ReviveRefreshPriceFreeButton(int reviveChance) =>
        uiInventoryManager?.GetCurrentShopLayer().GetRefreshButton().SetSpecialTradeFreePriceTurn(true, reviveChance);

    public void RefreshLifes() => campaignTopLayer.RefreshLifes();

    // The way on

    /// <param name="round">That comes, from 0.</param>
    public void ShowNextRoundPopup(string desc, string tip, int round) => toastRoundInfo.Show(desc, tip, round);

    public bool IsNextRoundPopupShow() => toastRoundInfo.Active;

    private void OnReadyFinishButtonClick()
    {
        SoundManager.PlayClickLevel2();
        toastRoundInfo.Active = false;
        finishedJobs = true;
    }

    /// <summary>The player wants to go on.</summary>
    public bool GetFinishJobs() => finishedJobs;

    // Buttons

    public void DisableBattleMissionButton() => battleMissionButton.Active = false;

    public void DisableExitButton() => exitButton.Active = false;

    public bool IsDisableExitButton() => !exitButton.Active;

    private static void OnBattleMissionClick()
    {
        SoundManager.PlayClickLevel1();
        var popup = new PopupStoryMissionInfo();
        popup.BuildOnce();
        popup.Setting(Stage, TemplateContainer<CharactersTemplate>.Find(StoryProcessor.GetMainHeroId(Stage)));
        UIManager.SetPopup(popup);
    }

    public void OnExitButtonClick()
    {
        var session = BattleManager.Instance;
        if (session.IsPausedOfStoryMode)
            return;

        SoundManager.PlayClickLevel2();
        session.IsPausedOfStoryMode = true;
        UIManager.ShowConfirmAlert(
            StringsHelper.GetMessage(Message.StoryGamePaused), StringsHelper.GetMessage(Message.QuitBattle), PopupConfirmAlert.PopupType.YesOrNo, alert =>
            {
                session.IsPausedOfStoryMode = false;
                if (alert.GetPopupResult() != PopupConfirmAlert.PopupResult.Yes)
                    return;

                StoryProcessor.Instance.End();
                JinterSceneManager.LoadScene(SceneType.StoryScene);
            });
    }
}

/// <summary>Lives, and the trades that are in force.</summary>
public sealed class CampaignTopLayer : Node
{
    private readonly CampaignLife[] lifes = [.. Enumerable.Range(0, Protocol.GameWebAndClient.Consts.MaxStoryLife).Select(static i => new CampaignLife().At(10 + i * 40, 8))];
    private readonly Row gridBuffIcon = new Row(8).At(144, 8);
    private readonly Column verticalBuffIconAndDesc = new Column(4).At(12, 8);
    private readonly Picture details = Pieces.Strip(0, 62, 340, 0);
    private readonly Picture strip = Pieces.Strip(0, 0, 0, 56);

    public CampaignTopLayer()
    {
        this.Sized(0, 56);
        Add(strip);
        Add(lifes);
        Add(gridBuffIcon);
        Add(details.Hidden());
        details.Add(verticalBuffIconAndDesc);
    }

    private static GameManager CurrentGame => BattleManager.Instance.GameManager!;

    public void Initialization()
    {
        RefreshLifes();
        var trades = BattleManager.Instance.Battle!.GetStageSpecialTradesTemplates();
        trades.ForEach(AddSpecialTradeBuff);
        var width = trades.Count == 0 ? 140 : 152 + trades.Count * 48;
        this.At((Game.SurfaceWidth - width) / 2, 74, width, 56);
        strip.Sized(width, 56);
        details.Sized(340, 16 + trades.Count * 40);
        details.X = (width - 340) / 2;
        Active = true;
    }

    public void RefreshLifes()
    {
        for (var i = 0; i < lifes.Length; i++)
            lifes[i].SetDead(i >= CurrentGame.GetCurrentLifes());
    }

    private void AddSpecialTradeBuff(StageSpecialTradesTemplate template)
    {
        var icon = new Picture(GetBuffIcon(template.Type)).Sized(40, 40);
        icon.Pointer.Clicked = _ => details.Active = !details.Active;
        gridBuffIcon.Add(icon);

        var (name, amount) = StringsHelper.GetStageSpecialTradesBuffStrings(template);
        var left = CurrentGame.GetLeftRoundSpecialTradeData(template);
        var text = amount.Length == 0 ? $"{name}({left}R)" : $"{name} {amount}({left}R)";
        verticalBuffIconAndDesc.Add(new Node { new Picture(GetBuffIcon(template.Type)).Sized(34, 34), new Label(Texts.Body, text).At(44, 2, 270, 32) }.Sized(316, 36));
    }

    private static Engine.Pictures.Sprite? GetBuffIcon(SpecialTradeType type) => AtlasControl.GetContinuousState(type switch
    {
        SpecialTradeType.ThreeRoundRefreshPriceFree => "ShopFree",
        SpecialTradeType.ThreeRoundDiscount => "Discount",
        SpecialTradeType.ThreeRoundAdditionalGold => "Gold",
        SpecialTradeType.ThreeRoundDropBy2Level => "DropPercent",
        SpecialTradeType.ThreeRoundPhysicalAttackUp => "PhysicalAttack",
        SpecialTradeType.ThreeRoundMagicalAttackUp => "MagicalAttack",
        SpecialTradeType.ThreeRoundHpUp => "HP",
        SpecialTradeType.ThreeRoundPhysicalDefenceUp => "PhysicalDefence",
        SpecialTradeType.ThreeRoundMagicalDefenceUp => "MagicalDefence",
        SpecialTradeType.ThreeRoundHighCoolFirst => "HighCoolFirst",
        SpecialTradeType.ThreeRoundSpeedUp => "Speed",
        SpecialTradeType.ThreeRoundEffectResistanceUp => "EffectResistance",
        SpecialTradeType.ThreeRoundEffectAccuracyUp => "EffectAccuracy",
        SpecialTradeType.ThreeRoundExpIncrease => "EXP",
        _ => "",
    });
}

/// <summary>A heart that can be lost.</summary>
public sealed class CampaignLife : Node
{
    private static readonly SkiaSharp.SKPath Heart = SkiaSharp.SKPath.ParseSvgPathData("M20 36C6 26 2 19 2 12.5C2 7 6.5 3 11.5 3C15 3 18.2 5 20 8C21.8 5 25 3 28.5 3C33.5 3 38 7 38 12.5C38 19 34 26 20 36Z")!;
    private static readonly SkiaSharp.SKPaint Outline = new() { Color = Colours.Outline, IsAntialias = true, IsStroke = true, StrokeWidth = 5, StrokeJoin = SkiaSharp.SKStrokeJoin.Round };
    private static readonly SkiaSharp.SKPaint Alive = new() { Color = new(0xff, 0x4f, 0x66), IsAntialias = true };
    private static readonly SkiaSharp.SKPaint Dead = new() { Color = new(0x6b, 0x2a, 0x48), IsAntialias = true };
    private static readonly SkiaSharp.SKPaint Shine = new() { Color = new(0xff, 0xc0, 0xc8), IsAntialias = true };

    private bool isDead;

    public CampaignLife() => this.Sized(40, 40);

    /// <summary>The moment in which it is lost is seen.</summary>
    public void SetDead(bool isDead)
    {
        if (isDead && !this.isDead && ActiveInTree)
            this.Play(Clip.Sequence(this.ScaleTo(1.4f, 0.12f), this.ScaleTo(1, 0.3f, Ease.OutBack)), unscaled: true);
        this.isDead = isDead;
    }

    protected override void Draw(SkiaSharp.SKCanvas canvas)
    {
        canvas.DrawPath(Heart, Outline);
        canvas.DrawPath(Heart, isDead ? Dead : Alive);
        if (!isDead)
            canvas.DrawOval(11, 11, 3.5f, 2.5f, Shine);
    }
}

/// <summary>Between two rounds: how far it is, what comes next, and the button that goes there. The shop stays open.</summary>
public sealed class ToastCampaignRoundInfo : Node
{
    private readonly Ribbon textDesc = new(464, -34);
    private readonly Label textTip = new Label(Texts.Body.Wrapped.Sized(22)).At(30, 156, 580, 80);
    private readonly RoundRow rounds = new RoundRow(60).At(24, 44, 880, 92);

    public ToastCampaignRoundInfo()
    {
        this.At(176, 178, 928, 252);
        Add([Pieces.Window(0, 0, 928, 252), Pieces.Well(24, 44, 880, 92), rounds, textDesc, textTip, Ready]);
    }

    public Button Ready { get; } = new Button(Looks.Gold, StringsHelper.GetMessage(Message.Ready)).At(632, 148, 272, 80).Named("Ready");

    public void SetStage(StagesTemplate stage) => rounds.Show(stage);

    public void Show(string desc, string tip, int round)
    {
        textDesc.Title.Text = desc;
        textTip.Text = tip;
        rounds.SetCurrentRound(round);
        Active = true;
        Y = 158;
        Alpha = 0;
        this.Play(Clip.Together(this.FadeTo(1, 0.22f), this.MoveTo(X, 178, 0.22f)), unscaled: true);
    }
}

/// <summary>What there is to earn in the stage that is being played.</summary>
public sealed class PopupStoryMissionInfo : PopupBase
{
    private readonly MissionData[] missionDatas = [.. Enumerable.Range(0, 3).Select(static i => new MissionData(656, isOnCream: true).At(24, 44 + i * 102))];
    private readonly Button closeButton = new Button(Looks.Close).At(660, -26).Named("CloseMissions");

    protected override Node Build()
    {
        this.At(288, 150, 704, 380);
        On(closeButton, OnCloseButtonClick);
        var view = new Node { Pieces.Popup(0, 0, 704, 380), new Ribbon(352, -38) { Title = { Text = StringsHelper.GetMessage(Message.MissionList) } } }.Stretched();
        view.Add(missionDatas);
        view.Add(closeButton);
        return view;
    }

    public void Setting(StagesTemplate stage, CharactersTemplate chapterCharacter)
    {
        var earned = UserInfo.Instance.GetStageStars(stage.Id).Stars;
        for (var i = 0; i < missionDatas.Length; i++)
        {
            missionDatas[i].Setting(stage.StarCondition[i], chapterCharacter);
            if (earned[i].Completed)
                missionDatas[i].MissionDone();
        }
    }

    private void OnCloseButtonClick()
    {
        SoundManager.PlayClickLevel2();
        UIManager.ClosePopup(this);
    }

    public override void ReleaseResources()
    {
    }
}
