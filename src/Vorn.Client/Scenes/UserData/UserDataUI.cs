/*
 * Shows the player's profile: the leading hero, name, clan and account level on the left, the
 * level's bonuses and the battle records on the right. Setup writes the fixed texts, then
 * SetPlayer and SetRecord read UserInfo, and the listeners come last. The figures are read once
 * per Setup, so a later change in UserInfo does not appear by itself. Two buttons lead on through
 * UserDataControl, to the recent battles and to the change of name; the small nested nodes only
 * lay out a caption with its value.
 */
using ClientDataContainer;
using MorvelUtils.Log;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Client.UI.Parts;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using EventType = Vorn.Client.AppsFlyerManager.EventType;
using Message = Vorn.Client.UI.StringsHelper.Message;
using StatLabel = Vorn.Client.UI.StringsHelper.StatLabelType;

namespace Vorn.Client;

/// <summary>The player's profile. The leading hero is the player's face, and gets a stage.</summary>
[View("Prefabs/Main/User/UserDataUI")]
public sealed class UserDataUI : UIItem
{
    private const string SERVER_NAME_TEMP = "GLOBAL";
    private const int CONVERT_VALUE = 100;
    /// <summary>
    /// A tile is 150 wide, so 8 stays free between two. The fifth starts at 456 + 4 * 158 = 1088
    /// and ends at 1238.
    /// </summary>
    private const float BonusStep = 158;

    private readonly MenuFrame frame = new();
    private readonly LobbyHero hero = new("Fighter", 216, 436, 0.64f);
    private readonly Label userName = new Label(Texts.Outlined.Plain.Sized(28)).At(40, 480, 276, 44);
    private readonly Button changeName = new Button(Looks.Blue) { Icon = Pieces.Icon("edit", 36) }.At(324, 472, 68, 64).Named("ChangeName");
    /// <summary>
    /// Icon and name share this node, so a player without a clan has both hidden by one switch.
    /// </summary>
    private readonly Node clan = new Node().At(40, 524, 284, 32);
    private readonly Label clanName = new Label(Texts.Caption.Plain.Sized(20)).At(36, 0, 246, 32);
    private readonly Label level = new Label(Texts.Outlined.Centred.Sized(22)).At(40, 566, 104, 40);
    private readonly ProgressBar experienceBar = Pieces.Bar("experience", 156, 574, 236, 30);
    /// <summary>
    /// Lies over the bar at the same place and size, so it must come after it in Build to stay
    /// readable.
    /// </summary>
    private readonly Label experience = new Label(Texts.Outlined.Centred.Sized(18)).At(156, 573, 236, 30);
    private readonly Button recentRecord = new Button(Looks.Blue) { Icon = Pieces.Icon("battle", 40) }.At(40, 620, 352, 68).Named("RecentRecord");

    private readonly Label bonusLevel = Title(456, 120, 700);
    private readonly Button levelInformation = new Button(Looks.RoundBlue) { Icon = Pieces.Icon("info", 32) }.At(1180, 108, 60, 60).Named("LevelInformation");
    /// <summary>
    /// The order matters: SetPlayer pairs these tiles with values by position alone. A new stat
    /// needs its value at the same place in that list.
    /// </summary>
    private readonly Bonus[] bonuses = [.. new[] { StatLabel.SPD, StatLabel.HP, StatLabel.PAK, StatLabel.MAK, StatLabel.CRID }.Select(static (stat, i) => new Bonus(stat).At(456 + i * BonusStep, 176))];
    private readonly Label record = Title(456, 330, 700);
    private readonly Score win = new Score(Colours.Good).At(456, 372);
    private readonly Score lose = new Score(Colours.Bad).At(720, 372);
    private readonly Score rate = new Score(Colours.Gold).At(984, 372);
    private readonly Label trophy = Title(456, 474, 380);
    private readonly Line currentTrophy = new Line("trophy").At(468, 528);
    private readonly Line highestTrophy = new Line("trophy").At(468, 596);
    private readonly Label etc = Title(852, 474, 380);
    private readonly Line tournament = new Line("tournament").At(864, 528);
    private readonly Line labyrinth = new Line("labyrinth").At(864, 596);
    /// <summary>
    /// Starts at the height of the bonus tiles and covers the right part of their row while open.
    /// It is 136 high, just as they are.
    /// </summary>
    private readonly Node informationGO = new Node().At(848, 176, 392, 136).Hidden();
    private readonly Label informationMessage = new Label(Texts.Body.Wrapped).At(20, 8, 352, 116);

    public UserDataUI() => FadesOut();

    /// <summary>
    /// Static because the field initialisers above call it, and those cannot use instance methods.
    /// </summary>
    private static Label Title(float x, float y, float width) => new Label(Texts.Outlined.Sized(24)).At(x, y, width, 36);

    protected override Node Build()
    {
        clan.Add(Pieces.Icon("clan", 28).At(2, 2));
        clan.Add(clanName);
        // Blocks the pointer, so a click on the open panel does not reach what lies beneath.
        informationGO.Add(new Picture("ui", "panel-tooltip") { BlocksPointer = true }.Stretched());
        informationGO.Add(informationMessage);
        // Clips the rays, which are larger than the stage: 520 square at -88, -92 puts their
        // centre at 172, 168, the middle of 344 by 336.
        var stage = new Node { Clips = true }.At(44, 124, 344, 336);
        stage.Add(new Picture("ui", "rays") { Alpha = 0.3f }.At(-88, -92, 520, 520));
        // Later children are drawn over earlier ones: the hero stands on the pedestal, the tags
        // lie over the hero, and the information panel comes last so that it covers the bonuses.
        return new Node
        {
            frame, Pieces.Window(16, 96, 400, 608), new ColourBox(Colours.Outline, 18).At(40, 120, 352, 344), new ColourBox(new(0x2f, 0x62, 0xc8), 16).At(44, 124, 344, 336), stage,
            new Picture("ui", "pedestal").At(66, 386, 300, 78), hero, new Picture("ui", "tag-blue").At(52, 132, 104, 32), new Label(Texts.Outlined.Centred.Sized(18), SERVER_NAME_TEMP).At(52, 130, 104, 32),
            userName, changeName, clan, new Picture("ui", "tag-violet").At(40, 568, 104, 40), level, experienceBar, experience, recentRecord,
            Pieces.Window(432, 96, 832, 608), bonusLevel, bonuses, record, win, lose, rate,
            trophy, Pieces.Well(456, 516, 388, 160), currentTrophy, highestTrophy, etc, Pieces.Well(852, 516, 388, 160), tournament, labyrinth, levelInformation, informationGO,
        }.Stretched();
    }

    public void Setup()
    {
        AppsFlyerManager.SendEvent(EventType.Main_UserInfo);
        SetTranslation();
        SetPlayer();
        SetRecord();
        // The button only toggles the panel, so each Setup starts it closed.
        informationGO.Active = false;
        On(levelInformation, OnClickInformation);
        On(recentRecord, OnClickRecentRecord);
        On(changeName, OnClickChangeName);
        On(frame.Back, OnClickClose);
    }

    private void SetTranslation()
    {
        frame.Title = StringsHelper.GetMessage(Message.Profile);
        bonusLevel.Text = StringsHelper.GetMessage(Message.BonusLevel);
        informationMessage.Text = StringsHelper.GetMessage(Message.charactergradeAllAddResult);
        recentRecord.Text = StringsHelper.GetMessage(Message.UserDataRecentRecord);
        record.Text = StringsHelper.GetMessage(Message.Record);
        trophy.Text = StringsHelper.GetMessage(Message.TrophyScore);
        etc.Text = StringsHelper.GetMessage(Message.UserInfoEtc);
    }

    /// <summary>
    /// Fills the left side and the bonuses. The account level comes from the player's heroes, and
    /// the stats are looked up from that level, so the order of the two calls is fixed.
    /// </summary>
    private void SetPlayer()
    {
        var user = UserInfo.Instance;
        // An empty deck gives -1 in place of a hero's id.
        var leader = user.Deck.FirstOrDefault(-1);
        // The leader is shown only if the player has data for that hero; otherwise the case is
        // logged and the rest of the profile is still filled.
        if (user.GetCharacterUpgradedData(leader) is not null)
            hero.Show(leader);
        else
            Log.Trace($"[UserDataUI] SetPortrait() character id : {leader}");
        userName.Text = user.LocalUserData.NickName;
        clan.Active = user.ClanData is not null;
        // Without a clan the node is hidden, and the empty text replaces a name left from an
        // earlier Setup.
        clanName.Text = user.ClanData?.Name ?? "";

        var (total, threshold, accountLevel) = AccountLevelHelper.Instance.GetExpsAndAccountLevel(user.CharacterUpgradedDatas);
        Log.Trace($"[UserDataUI] SetLevel() Level : {accountLevel}");
        level.Text = $"Lv. {accountLevel}";
        experience.Text = $"{MainControl.ParseProperty(total)} / {MainControl.ParseProperty(threshold)}";
        // Bar and text use the same two numbers, so they tell the same progress.
        experienceBar.Value = MainControl.ParseGraphAmount(total, threshold);
        var stats = AccountLevelHelper.Instance.GetStatByAccountLevel(accountLevel);
        // The values must stand in the order of the bonuses field: speed, health, physical attack,
        // magical attack, critical damage. Zip stops at the shorter side, so an entry added to
        // only one list is dropped without an error.
        foreach (var (bonus, value) in bonuses.Zip([stats.Speed, stats.Hp, stats.PhysicalAttack, stats.MagicalAttack, stats.CriticalDamage]))
            bonus.Show(value);
    }

    /// <summary>
    /// Fills wins, losses and rate from the resources; the tournament's best rank comes from the
    /// user itself.
    /// </summary>
    private void SetRecord()
    {
        var user = UserInfo.Instance;
        var resources = user.UserResourceData;
        var games = resources.Win + resources.Lose;
        win.Show(Message.Win, resources.Win);
        lose.Show(Message.Lose, resources.Lose);
        // No games gives 0 and avoids dividing zero by zero. Two wins and one loss give 66.67,
        // shown as 67 %. Exact halves round to the even number: one win in eight games is 12.5 and
        // shows 12.
        rate.Show(Message.Rate, games == 0 ? 0 : (int)MathF.Round((float)resources.Win / games * CONVERT_VALUE), " %");
        currentTrophy.Show(StringsHelper.GetMessage(Message.CurrentScore), MainControl.ParseProperty(resources.TrophyPoint));
        highestTrophy.Show(StringsHelper.GetMessage(Message.HighestScore), MainControl.ParseProperty(resources.HighestTrophyPoint));
        tournament.Show(
            StringsHelper.GetMessage(Message.TournamentTitle),
            user.TournamentBestRank < 1 ? StringsHelper.GetMessage(Message.TournamentNoRank) : StringsHelper.GetMessage(Message.TournamentRank, user.TournamentBestRank));
        labyrinth.Show(StringsHelper.GetMessage(Message.Labyrinth), MainControl.ParseProperty(resources.HighestPveRecord));
    }

    private void OnClickInformation()
    {
        SoundManager.PlayClickLevel2();
        informationGO.Active = !informationGO.Active;
    }

    private static void OnClickRecentRecord()
    {
        SoundManager.PlayClickLevel2();
        UserDataControl.RecentRecordAsync();
    }

    private static void OnClickChangeName()
    {
        SoundManager.PlayClickLevel2();
        // The screen is put in its holder first and set up through it, as UserDataControl does
        // with the others.
        UserDataControl.ChangeNicknameUI.Current = JinterUIManager.AddAbsoluteUI<ChangeNicknameUI>();
        UserDataControl.ChangeNicknameUI.Current!.Setup();
    }

    /// <summary>What the account's level gives to every hero.</summary>
    private sealed class Bonus : Node
    {
        private readonly StatLabel stat;
        private readonly Label name = new Label(Texts.Caption.Centred).At(6, 64, 138, 30);
        /// <summary>
        /// The formatter puts the plus sign before the number, so it stays there while the value
        /// counts up.
        /// </summary>
        private readonly NumberLabel value = new NumberLabel(Texts.Value.Centred.Coloured(Colours.Good).Sized(26), static number => "+ " + MainControl.ParseProperty(number)).At(6, 92, 138, 34);

        public Bonus(StatLabel stat)
        {
            this.stat = stat;
            this.Sized(150, 136);
            Add([Pieces.Well(0, 0, 150, 136), StatIcons.Make(stat, 48).At(51, 14), name, value]);
        }

        public void Show(int bonus)
        {
            name.Text = StringsHelper.GetStatLabel(stat);
            // Starts from 0 so that the number runs up to the bonus each time the profile is set
            // up.
            value.Show(0);
            value.RunTo(bonus);
        }
    }

    private sealed class Score : Node
    {
        private readonly Label name = new Label(Texts.Caption.Sized(20)).At(22, 20, 112, 40);
        private readonly Label value;

        public Score(SkiaSharp.SKColor colour)
        {
            this.Sized(256, 80);
            value = new Label(Texts.Value.Right.Coloured(colour).Sized(28)).At(134, 18, 98, 42);
            Add([Pieces.Well(0, 0, 256, 80), name, value]);
        }

        /// <summary>
        /// The unit is joined on as it is, so the caller brings the space: 67 with \" %\" reads 67
        /// %.
        /// </summary>
        public void Show(Message caption, int score, string unit = "")
        {
            name.Text = StringsHelper.GetMessage(caption);
            value.Text = MainControl.ParseProperty(score) + unit;
        }
    }

    private sealed class Line : Node
    {
        private readonly Label name = new Label(Texts.Caption.Sized(20)).At(62, 8, 150, 40);
        private readonly Label value = new Label(Texts.Value.Right).At(206, 8, 140, 40);

        public Line(string icon)
        {
            this.Sized(364, 56);
            Add([new ColourBox(Colours.Plum, 12).Stretched(), Pieces.Icon(icon, 40).At(10, 8), name, value]);
        }

        /// <summary>
        /// Takes finished text, unlike Score, because a line may hold words such as the missing
        /// tournament rank.
        /// </summary>
        public void Show(string caption, string score)
        {
            name.Text = caption;
            value.Text = score;
        }
    }
}
