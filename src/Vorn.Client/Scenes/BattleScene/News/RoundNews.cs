/*
 * Writes the texts that accompany a round: its title and turn count on the panel, passing notices,
 * and the panels shown while waiting or before the next round. A scene calls ShowPanel first,
 * since round and turn texts go to CurrentRoundInformation and are dropped while it is null. Who
 * won comes from IRoundResults, which the scene answers, while mode and round number come from the
 * GameManager. Round numbers count from 0, and for PVP many branches depend on the exact number,
 * so the title, description and score tables must be changed together.
 */
using ClientDataContainer;
using GameContents.Battle;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Units;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Network.Player;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Client.UI;
using Vorn.Engine;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>How the game stands. Each kind of battle learns it in its own way.</summary>
public interface IRoundResults
{
    bool GetPreviousRoundWinnerAtNextRound();

    (bool AllRoundFinished, bool Won, bool WonBefore) GetAllRoundFinishedAndResult();
}

/// <summary>Tells of rounds and turns: on the panel at the upper edge, in notices, and between two rounds.</summary>
public sealed class RoundNews : Node
{
    /// <summary>
    /// The trophy points from which the choice of a start point is offered, with 300 included.
    /// </summary>
    private const int StartColumnPoints = 300;
    /// <summary>
    /// The first number of highest trophy points without guidance: 200 still gets the guided texts,
    /// 201 does not.
    /// </summary>
    private const int GuidedPoints = 201;
    private const int NoticeTime = 2000;
    /// <summary>
    /// This and the following numbers are ids of texts that go to StringsHelper.GetMessage.
    /// </summary>
    private const int DuelTitle = 10042;
    private const int RoundTitle = 30056;
    private const int FinalRoundTitle = 30022;
    private const int GameWon = 10064;
    private const int GameLost = 10065;
    private const int WaitingForOthers = 10066;
    private const int WaitingTip = 30258;

    private readonly BattleManager session;
    private readonly UIManager hud;
    private readonly BattleUnits units;
    private readonly IRoundResults results;
    /// <summary>
    /// One mark for each entry of Consts.DamageUpTurn at the same index, so that a turn is
    /// announced once although ShowDamageUpTurn may be called repeatedly during it.
    /// </summary>
    private readonly bool[] damageUpTurnNoticed = new bool[Consts.DamageUpTurn.Length];
    /// <summary>
    /// Never reset in this class, so the waiting panel is set up once in the life of this object.
    /// </summary>
    private bool refreshedShopForWaitingPlayer;

    public RoundNews(BattleManager session, UIManager hud, BattleUnits units, IRoundResults results)
    {
        (this.session, this.hud, this.units, this.results) = (session, hud, units, results);
        this.Stretched();
        (PveRound, PvpRound) = (new(ToastTimer), new(ToastTimer));
        // The condition is evaluated whenever the printer asks, not now, so it follows the panels
        // as they open and close.
        ToastNotices = new(() => ToastTimer.IsShow() || ToastWaitingPlayer.IsShow() || PvpRound.IsMapOpen);
        Add([ChoiceStartPoint, ToastTimer, ToastWaitingPlayer, PveRound, PvpRound, ClanDungeonRound, ToastNotices]);
    }

    public ToastTimer ToastTimer { get; } = new();

    public ChoiceStartPoint ChoiceStartPoint { get; } = new();

    public ToastWaitngPlayer ToastWaitingPlayer { get; } = new();

    public NoticePrinter ToastNotices { get; }

    public PveRoundInformation PveRound { get; }

    public PvpRoundInformation PvpRound { get; }

    public ClanDungeonRoundInformation ClanDungeonRound { get; } = new();

    /// <summary>The panel in use; none in a single battle.</summary>
    public IRoundInformation? CurrentRoundInformation { get; private set; }

    private GameManager? CurrentGame => session.GameManager;

    /// <param name="round">From 0.</param>
    public void ShowPanel(IRoundInformation panel, int round)
    {
        CurrentRoundInformation = panel;
        panel.Show();
        panel.SetRound(round);
    }

    public void AddNotice(string text) => ToastNotices.AddNotice(new NoticePrinter.Notice(text, NoticeTime));

    public void RefreshRoundString()
    {
        // A single battle is a fight between players.
        BattleResultControl.UIType = CurrentGame?.GameMode switch
        {
            null or GameMode.PVP => BattleResultControl.Type.Arena,
            GameMode.PVEStory => BattleResultControl.Type.Story,
            GameMode.PVEClanDungeon => BattleResultControl.Type.ClanDungeon,
            _ => BattleResultControl.Type.Labyrinth,
        };
        // The type of the result screen is set above even without a game, since a single battle
        // also ends in a result. The texts below need a game.
        if (CurrentGame is not { } game)
            return;

        var round = game.Round;
        if (BattleResultControl.UIType == BattleResultControl.Type.Labyrinth)
            BattleAssetData.Round = round;
        // In PVP round 6 starts the match at 0 to 0, and round 7 adds who won the round before.
        // Story and clan dungeon show the number from 1, hence the added one.
        CurrentRoundInformation?.SetRoundText(game.GameMode switch
        {
            GameMode.PVP when round == 6 => StringsHelper.GetMessage(Message.BattleVersus, 0, 0),
            GameMode.PVP => StringsTemplate.GetRoundString(round, round == 7 ? [results.GetPreviousRoundWinnerAtNextRound()] : []),
            GameMode.PVEStory => StringsHelper.GetMessage(
                game.IsLastRoundOfStory() ? Message.StoryFinalBossRound : game.IsBossRoundOfStory() ? Message.StoryBossRound : Message.StoryNormalRound, round + 1),
            GameMode.PVEClanDungeon => StringsHelper.GetMessage(Message.ClanDungeonRound, TemplateContainer<ClanDungeonStageTemplate>.Find(game.StageNo).Name, round + 1),
            _ => StringsTemplate.GetPveRoundString(round),
        });
    }

    public void SetCurrentTurnText(int currentTurn, int maxTurn)
    {
        switch (CurrentGame?.GameMode)
        {
            case GameMode.PVEClanDungeon:
                return;
            case GameMode.PVEScarecrow or GameMode.PVEGolem:
                // These modes count down to the enemy's own action instead of the last turn: an
                // initial cooldown of 3 is shown as 4. With no living enemy the former text stays.
                if (session.Battle!.GetAllAliveTargetableUnits(false).FirstOrDefault() is { } enemy)
                {
                    var message = CurrentGame.GameMode == GameMode.PVEScarecrow ? Message.AnnihilationAfterTurn : Message.SelfDestructionAfterTurn;
                    CurrentRoundInformation?.SetTurnText(StringsHelper.GetMessage(message, enemy.GetInitialCool() + 1));
                }

                return;
            default:
                CurrentRoundInformation?.SetTurnText(StringsTemplate.GetLeftTurnString(currentTurn, maxTurn));
                return;
        }
    }

    // From some turns on everybody hits harder

    public void InitNoticedDamageUpTurn() => Array.Clear(damageUpTurnNoticed);

    /// <summary>
    /// Announces the turns listed in Consts.DamageUpTurn. An unlisted turn gives index -1 and ends
    /// here, as does one already announced or the last turn of the game, after which the increase
    /// would no longer matter.
    /// </summary>
    public void ShowDamageUpTurn()
    {
        var turn = session.Battle!.CurrentTurn;
        var index = Array.IndexOf(Consts.DamageUpTurn, turn);
        if (index < 0 || damageUpTurnNoticed[index] || CurrentGame?.GetMaxTurn() == turn)
            return;

        damageUpTurnNoticed[index] = true;
        // The texts are chosen by position in the list, not by turn number; any position from the
        // third on shares the last text.
        var text = index switch
        {
            0 => StringsTemplate.Get20TurnDamageIncreasing(),
            1 => StringsTemplate.Get30TurnDamageIncreasing(),
            _ => StringsTemplate.Get40TurnDamageIncreasing(),
        };
        ToastNotices.AddNotice(new NoticePrinter.Notice(text, NoticeTime, session.IsBattleEnded));
    }

    /// <summary>How the other battles of the round stand.</summary>
    public void ProcessBattleStatus(UnitData unitData, BattleStatusEvent statusEvent)
    {
        if (CurrentGame is not { } game)
            return;

        var isBlue = game.IsBlueTeamPlayer(unitData.Unit.Nickname);
        var statuses = new List<BattleStatusData>();
        foreach (var status in statusEvent.OtherBattleStatuses)
        {
            var (ally, enemy) = (status.AllyParty, status.EnemyParty);
            // Searches by the leader of one party and, failing that, by the other, as either may
            // be unknown to the game. If neither is found, only this battle is left out of the
            // list.
            if ((game.GetRelatedBattle(ally.LeaderNickname) ?? game.GetRelatedBattle(enemy.LeaderNickname)) is not { } battle)
            {
                Log.Error("cannot find battle");
                continue;
            }

            // Monsters may have no leader found by nickname, so outside rounds between players the
            // first enemy stands in. Between players a missing leader stays null.
            var enemyLeader = battle.GetUnit(enemy.LeaderNickname) ?? (game.IsPvpRound() ? null : battle.GetAllEnemyUnits().FirstOrDefault());
            statuses.Add(new BattleStatusData
            {
                AllyPartyStatusData = Make(battle.GetUnit(ally.LeaderNickname), ally.Percentage),
                EnemyPartyStatusData = Make(enemyLeader, enemy.Percentage),
            });
        }

        unitData.SetOtherBattleStatus(statusEvent.OtherBattleTurn, statuses);

        // An ally is judged from the team of the unit whose status is shown: for a red unit a red
        // leader is an ally and a blue one is not. A missing leader counts as no ally.
        PartyStatusData Make(Unit? leader, int percentage) => new()
        {
            PartyLeader = leader,
            Percentage = percentage,
            IsAlly = leader is not null && (isBlue ? game.IsBlueTeamPlayer(leader.Nickname) : game.IsRedTeamPlayer(leader.Nickname)),
        };
    }

    // Between two rounds

    public void RefreshNextRoundString()
    {
        if (session.GetReceivedEndGame())
        {
            ToastTimer.Hide();
            ToastWaitingPlayer.Hide();
            ChoiceStartPoint.Active = false;
            return;
        }

        ToastWaitingPlayer.Active = false;
        if (UserInfo.Instance.UserResourceData.TrophyPoint >= StartColumnPoints)
            PrepareChoiceStartPoint();
        // The title and description are written only when the panel opens, so repeated calls do
        // not start it anew.
        if (!ToastTimer.IsShow())
        {
            ToastTimer.SetRoundText(GetNextRoundTitle());
            ToastTimer.SetNextRoundDesc(GetNextRoundDesc());
            ToastTimer.Show();
        }

        if (hud.IsBlockingShop())
            hud.RefreshMyShop();
        if (CurrentGame?.GameMode != GameMode.PVP)
            return;

        // Stands outside the check above because the final result may arrive while the panel is
        // already open; its text then replaces the description.
        var (allRoundFinished, won, _) = results.GetAllRoundFinishedAndResult();
        if (allRoundFinished)
            ToastTimer.SetNextRoundDesc(StringsHelper.GetMessage(won ? GameWon : GameLost));
        RefreshTopLayerScore();
    }

    /// <summary>
    /// The number is that of the round just played, from 0, so the next one counted from 1 is two
    /// higher: 0 gives 2. In PVP the duel follows round 1 and takes no number, so after it only one
    /// is added: 2 gives 3 and 4 gives 5. Without a game it counts as round 0.
    /// </summary>
    private string GetNextRoundTitle() => (CurrentGame?.GameMode, CurrentGame?.Round ?? 0) switch
    {
        (GameMode.PVP, 1) => StringsHelper.GetMessage(DuelTitle),
        (GameMode.PVP, >= 2 and <= 4 and var round) => StringsHelper.GetMessage(RoundTitle, [round + 1]),
        (GameMode.PVP, >= 5) => StringsHelper.GetMessage(FinalRoundTitle),
        (_, var round) => StringsHelper.GetMessage(RoundTitle, [round + 2]),
    };

    private string GetNextRoundDesc()
    {
        if (CurrentGame is not { GameMode: GameMode.PVP } game)
            return StringsHelper.GetMessage(Message.NextRoundDungeon);

        var (allRoundFinished, won, _) = results.GetAllRoundFinishedAndResult();
        var isGuided = IsNeedGuide();
        // The score follows from the round and the last result: after round 6 it is 1 to 0 or 0 to
        // 1. After round 7 a finished game means 2 to 0 or 0 to 2, and an unfinished one must
        // stand at 1 to 1. Guided players read sentences instead of scores.
        return game.Round switch
        {
            <= 0 or (>= 2 and <= 4) => StringsHelper.GetMessage(isGuided ? Message.GuidedDescNextRound : Message.NextRoundMonster),
            1 => StringsHelper.GetMessage(isGuided ? Message.GuidedDescBeforeRecon : Message.NextRound1vs1),
            5 => isGuided ? StringsHelper.GetMessage(Message.GuidedDescBeforeFinal) : Score(0, 0),
            6 when isGuided => StringsHelper.GetMessage(won ? Message.GuidedDescOneWinNoLose : Message.GuidedDescNoWinOneLose),
            6 => won ? Score(1, 0) : Score(0, 1),
            7 when isGuided => allRoundFinished ? "" : StringsHelper.GetMessage(Message.GuidedDescFinal),
            7 when allRoundFinished => won ? Score(2, 0) : Score(0, 2),
            7 => Score(1, 1),
            _ => "",
        };

        static string Score(int wins, int losses) => StringsHelper.GetMessage(Message.NextRound3vs3, wins, losses);
    }

    /// <summary>Beginners are told more.</summary>
    private static bool IsNeedGuide() => UserInfo.Instance.UserResourceData.HighestTrophyPoint < GuidedPoints;

    private void PrepareChoiceStartPoint()
    {
        // The choice needs a hero whose race and material lists have as many entries as the enums
        // have values; in any other case it is hidden.
        if (CurrentGame is not { GameMode: GameMode.PVP } game || session.Battle!.GetPlayingUnit() is not { } hero
            || hero.GetRaces().Count != (int)RaceType.Max || hero.GetMaterials().Count != (int)MaterialType.Max)
        {
            ChoiceStartPoint.Active = false;
            return;
        }

        // Already filled, so a repeated call must not add the teammates a second time.
        if (ChoiceStartPoint.IsInitialize())
            return;

        if (game.Round >= 2)
        {
            foreach (var player in game.IsBlueTeamPlayer(hero.Nickname) ? game.GetBlueTeamDatas() : game.GetRedTeamDatas())
            {
                // The player's team may stand on either side of the field, so both are searched; a
                // teammate who is not in this battle is simply not found.
                AddTeammate(units.Allies, player.Nickname);
                AddTeammate(units.Enemies, player.Nickname);
            }
        }

        PvpRound.CloseRoundMap();
        hud.HideBars();
        // The pattern binds "and" before "or", so it is true for rounds 1, 5, 6 and 7.
        ChoiceStartPoint.Show(game.Round is 1 or >= 5 and <= 7);

        void AddTeammate(List<UnitData> side, string nickname)
        {
            if (side.Find(unitData => unitData.Unit.Nickname == nickname) is { IsPlayingCharacter: false } teammate)
                ChoiceStartPoint.AddUnit(teammate);
        }
    }

    /// <summary>The player's battle is over, others of the round are not.</summary>
    public void ShowWaitingOtherPlayers()
    {
        // The next-round panel takes precedence: once it is open, the round is over and there is
        // nobody left to wait for.
        if (session.GetReceivedEndGame() || ToastTimer.IsShow())
        {
            ToastWaitingPlayer.Hide();
            return;
        }

        ToastTimer.Active = false;
        if (refreshedShopForWaitingPlayer)
            return;

        refreshedShopForWaitingPlayer = true;
        hud.RefreshMyShop();
        ToastWaitingPlayer.SetDescText(StringsHelper.GetMessage(WaitingForOthers));
        ToastWaitingPlayer.SetTipText(StringsHelper.GetMessage(WaitingTip));
        ToastWaitingPlayer.Show();
    }

    public void RefreshTopLayerScore()
    {
        // Only team fights have a score; in other rounds the panel keeps the text of
        // RefreshRoundString.
        if (CurrentGame is not { GameMode: GameMode.PVP } game || !game.IsTeamFightRound())
            return;

        // In an unfinished round 7 the two results are added up: won now and lost before gives 1
        // to 1. A finished round 8 can only be 2 to 1 or 1 to 2, as both teams had won once.
        var (allRoundFinished, won, wonBefore) = results.GetAllRoundFinishedAndResult();
        (int Wins, int Losses)? score = (game.Round, allRoundFinished) switch
        {
            (6, _) => won ? (1, 0) : (0, 1),
            (7, true) => won ? (2, 0) : (0, 2),
            (7, false) => ((won ? 1 : 0) + (wonBefore ? 1 : 0), (won ? 0 : 1) + (wonBefore ? 0 : 1)),
            (8, true) => won ? (2, 1) : (1, 2),
            _ => null,
        };
        // The pattern does not match null, so rounds without an entry above leave the text
        // untouched.
        if (score is var (wins, losses))
            CurrentRoundInformation?.SetRoundText(StringsHelper.GetMessage(Message.BattleVersus, wins, losses));
    }
}
