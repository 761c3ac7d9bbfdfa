/*
 * Leads the fight from StartFight through all rounds to the result. StartRound sets up the
 * battles; for each, GoOn decides whether the next turn is played now, later by a timer, or only
 * once somebody has seen the current one, and PlayTurn plays it and calls GoOn again. When all
 * battles are over, EndRound either finishes the game or reserves StartNextRound. Record keeps
 * each message of the round in roundSoFar, from which SendRoundSoFar brings a returning player up
 * to date. None of this state is locked, so it must be touched on the game's loop only.
 */
using GameContents.Battle;
using GameContents.Battle.AI;
using GameContents.Battle.Items;
using GameContents.Battle.Party;
using GameContents.Data;
using GameContents.Live;
using MorvelCore.Network;
using MorvelUtils.Log;
using Protocol.ClientAndGame;
using Protocol.ClientAndGame.SharedDataModels;
using Protocol.GameWebAndClient;

namespace Vorn.LocalServer.Games;

// The rounds. The server plays a turn as soon as all who watch it have seen the one before, then releases it to them.
internal sealed partial class LiveGame
{
    private const int PurchasesBetweenRounds = 20;

    /// <summary>What the players did and got in this round, as it was sent: whoever comes back needs all of it, in this order.</summary>
    private readonly List<NetworkBuffer> roundSoFar = [];

    // From the first round on
    private GameManager game = null!;
    /// <summary>
    /// Kept because a returning player gets the same start data again, whatever has changed since.
    /// </summary>
    private GCProtocol.StartRound roundStart = null!;
    /// <summary>
    /// Empty before the first round, so FightOf finds nothing until then.
    /// </summary>
    private List<Fight> fights = [];
    private long startTicks;
    /// <summary>
    /// Null while the round is fought. Orders is the number of messages recorded before its end,
    /// which tells a replay where EndRound belongs; Time is when the break began.
    /// </summary>
    private (int Orders, DateTimeOffset Time)? roundEnd;

    /// <summary>One battle of the round, and the people whose machines play it, too.</summary>
    private sealed class Fight(Battle battle, List<GamePlayer> players)
    {
        public Battle Battle { get; } = battle;

        public List<GamePlayer> Players { get; } = players;

        public List<GamePlayer> People { get; } = players.FindAll(static player => player.IsPerson);

        public bool IsOver => Battle.State == BattleState.Ended;

        /// <summary>That the machines of all players must have reached, too.</summary>
        public ulong EndState { get; set; }

        /// <summary>When the last turn was released.</summary>
        public long ReleasedAt { get; set; }

        /// <summary>The next turn comes by itself.</summary>
        public bool IsTimed { get; set; }
    }

    /// <summary>The heroes are settled.</summary>
    public void StartFight()
    {
        // The timer of the draft and PlayOut both lead here; whichever comes second does nothing.
        if (phase != Phase.Draft)
            return;

        phase = Phase.Fight;
        game = new GameManager(
            Mode, random.GetRandom(int.MaxValue), MakeTeam(Consts.TeamType.Blue), MakeTeam(Consts.TeamType.Red), MakeWitness,
            isClientBattle: false, NetworkType.Network, StageNo, stopwatch);
        game.SetGameStartTicks(startTicks = stopwatch.GetLocalNow().Ticks);
        StartRound();
        // Needs the battles, so it follows StartRound. The others learn who is missing, and a
        // fight without anybody to wait for gets going.
        foreach (var absent in People.Where(static person => person.Connection is null))
            GoOnWithout(absent);
    }

    /// <summary>What is played at once takes as long as if somebody had been there: nobody runs through a dungeon faster by leaving it.</summary>
    private void CountTime(TimeSpan time) => game.SetGameStartTicks(startTicks -= time.Ticks);

    private PartyMakingInfo MakeTeam(Consts.TeamType team) =>
        new(team, players.Where(player => player.IsBlue == (team == Consts.TeamType.Blue)).Select(MakeHero));

    private CharacterDataForBattle MakeHero(GamePlayer player)
    {
        var (races, materials) = Consts.GetSets(player.Data.HighestPoint, player.Data.StoryProgress);
        var gold = Mode == GameMode.PVEClanDungeon ? Consts.ClanDungeonStartGold : Consts.StartingGold;
        return new CharacterDataForBattle(
            player.Nickname, isNpc: false, new CharacterData(player.Hero), new AIActionController(), player.Orders, new AIItemController(),
            MakeWitness(), new ItemInfo(gold, [], []), races, materials, isAiUser: !player.IsPerson, initialXOffset: 0,
            player.Data.AccountLevel, player.Data.ClanName, externalOtherData: null);
    }

    /// <summary>
    /// Every witness writes to the same feelings and deeds, which ShowFeelings and the results read
    /// for the whole game.
    /// </summary>
    private Witness MakeWitness() => new(feelings, deeds);

    /// <summary>
    /// The old messages are cleared and the new start is sent before anything is recorded, because
    /// each recorded message belongs on top of this start.
    /// </summary>
    private void StartRound()
    {
        game.CreateRound(itemAlreadyAttributed: false, matchedEnemies: []);
        fights = [.. game.GetBattles().Select(battle => new Fight(battle, players.FindAll(player => game.GetRelatedBattle(player.Nickname) == battle)))];
        roundSoFar.Clear();
        roundEnd = null;
        roundStart = new GCProtocol.StartRound(
            Id, Mode, game.Round, game.GetBlueTeamDatasOfInitialRoundInfo(), game.GetRedTeamDatasOfInitialRoundInfo(),
            game.GetInitialBlueFriendShopItems(), game.GetInitialRedFriendShopItems(), FindDuelOpponents(), game.GetRandomSeed(), StageNo,
            game.GetCurrentGameElapsedSecond());
        Reached?.Invoke(game, 0);
        Send(People, roundStart);

        foreach (var player in players)
        {
            player.SeenTurn = GamePlayer.NothingSeen;
            // The delay outlasts the round: whoever was too slow at the end of the last one isn't
            // waited for at the start of this one either.
            player.IsBehind = player.Delay > settings.MostDelay;
            player.OrdersGiven = 0;
            if (FindHero(player) is not { } hero)
                continue;

            Wishes.ForgetFulfilled(hero); // what fell in the fight may have been it
            // A wish still open is told again, as each round starts with an empty record.
            if (Wishes.Of(hero) is not Consts.InvalidItemId and var wish)
                Record(new GCProtocol.DesiredItemBroadcast(player.Nickname, new ItemData(Consts.InvalidItemId, wish), ForRoundStart: true), isWhole: false);
        }

        // Spoils and release time have to be set before GoOn: HandOutSpoils relies on the first,
        // and lateness is measured from the second.
        foreach (var fight in fights)
        {
            fight.Battle.Spoils = new Spoils();
            fight.ReleasedAt = Environment.TickCount64;
            GoOn(fight);
        }
    }

    /// <summary>In a round of duels, whom each of the blue players fights; else nobody.</summary>
    private List<string> FindDuelOpponents() => Mode == GameMode.PVP && fights.Count == Consts.MaxCharacterInTeam
        ? players.FindAll(static player => player.IsBlue).ConvertAll(player => game.GetMatcherName(player.Nickname) ?? "")
        : [];

    /// <summary>
    /// Three cases: an awaited person hasn't seen the current turn, so nothing happens; all awaited
    /// have seen it, so the next is played at once; nobody is awaited, so a timer plays it. It may
    /// be called at any time, as often as needed.
    /// </summary>
    private void GoOn(Fight fight)
    {
        if (fight.IsOver)
            return;

        var isWatched = false;
        foreach (var person in fight.People)
        {
            if (!person.IsAwaited)
                continue;
            // No timer is needed here: CompleteTurn calls again when the person is ready, and
            // LookForLatePlayers when it takes too long.
            if (person.SeenTurn < fight.Battle.CurrentTurn)
                return;
            isWatched = true;
        }

        if (isWatched)
        {
            PlayTurn(fight);
            return;
        }

        // One timer per fight. Without this, each further call would add another, and the
        // unwatched turns would come too fast.
        if (fight.IsTimed)
            return;

        fight.IsTimed = true;
        // A fight of computer players alone, or an abandoned game, doesn't wait at all.
        var wait = fight.People.Count == 0 || IsAbandoned ? TimeSpan.Zero : settings.UnwatchedTurn;
        loop.Reserve(wait, () =>
        {
            // Cleared first, or GoOn couldn't reserve the next timer. Somebody may have caught up
            // during the wait; then GoOn checks again whether that person has seen the turn.
            fight.IsTimed = false;
            if (fight.People.Exists(static person => person.IsAwaited))
                GoOn(fight);
            else
                PlayTurn(fight);
        });
    }

    private void PlayTurn(Fight fight)
    {
        var battle = fight.Battle;
        // The fight may have ended since the timer was set, and PlayOut calls this for finished
        // fights, too.
        if (fight.IsOver)
            return;

        // The battles run side by side, so only the first one counts: three fights add one turn's
        // wait, not three.
        if (IsAbandoned && fight == fights[0])
            CountTime(settings.UnwatchedTurn);
        // Taken before the turn is played, because the items that fall belong to this turn, while
        // CurrentTurn moves on.
        var turn = battle.CurrentTurn;
        if (game.IsBattleTimeOut())
            game.TimeOutBattles();
        else
            RaceTurn(fight);
        TurnPlayed?.Invoke(battle, game.Round);

        // Items and gold go out before StartTurn, so clients have them when they are allowed to
        // play on.
        HandOutSpoils(battle, turn);
        fight.ReleasedAt = Environment.TickCount64;
        Send(fight.People, new GCProtocol.StartTurn(battle.CurrentTurn));
        if (fights.Count > 1)
            ShareStatusOfOthers(fight);

        foreach (var player in fight.Players)
            LetComputerAct(player, battle);
        ShowFeelings();
        // The last battle to finish ends the round for all. Otherwise GoOn returns at once if this
        // fight is over.
        if (fights.TrueForAll(static fight => fight.IsOver))
            EndRound();
        else
            GoOn(fight);
    }

    private void RaceTurn(Fight fight)
    {
        // Each call plays one tick; any result other than TickPassed stops the loop. The battle is
        // found through its first player, so a fight needs at least one.
        while (game.RaceTurn(fight.Players[0].Nickname) == ProcessActionResult.TickPassed)
        {
        }
    }

    /// <summary>Items are handed out at the end of the turn in which they fell, gold right after it, by all machines alike.</summary>
    private void HandOutSpoils(Battle battle, int turn)
    {
        var spoils = battle.Spoils!;
        foreach (var (winner, item) in spoils.Items)
            Record(new GCProtocol.ItemDroppedBroadcast(winner.Nickname, turn, item), isWhole: false);

        // Each winner gets a single message for all gains of the turn: with 10 gold and gains of 3
        // and 5, it says 8. The difference is measured on the hero, so it tells what has really
        // arrived. Computer players count here, as they aren't NPCs.
        foreach (var winner in spoils.Gold.Select(static gain => gain.Winner).Where(static winner => !winner.IsNpc).Distinct())
        {
            var before = winner.ItemInfo.GetGold();
            foreach (var (earner, gold) in spoils.Gold)
            {
                if (earner == winner)
                    winner.ItemInfo.IncreaseGold(gold, canIncrease: true);
            }

            Record(new GCProtocol.GoldIncreasedBroadcast(winner.Nickname, battle.CurrentTurn, winner.ItemInfo.GetGold() - before));
        }

        // Otherwise the next turn would pay the same spoils again.
        spoils.Clear();
    }

    private void ShareStatusOfOthers(Fight fight)
    {
        if (!fight.People.Exists(static person => person.Connection is not null))
            return;

        // Not empty, since PlayTurn calls this only with several fights; Max would throw on an
        // empty list.
        var others = fights.FindAll(other => other != fight);
        Send(fight.People, new GCProtocol.ShareBattleStatus(
            others.Max(static other => other.Battle.CurrentTurn), others.ConvertAll(static other => other.Battle.GetCurrentBattleStatus())));
    }

    private void EndRound()
    {
        // Null means that another round follows.
        var result = game.CheckAllRoundFinished();
        if (result is null)
            game.StartWaitingNextRound();
        // Marked before the computer players shop below, so that their purchases count as part of
        // the break. The state hash is taken before them for the same reason.
        roundEnd = (roundSoFar.Count, stopwatch.GetUtcNow());
        fights.ForEach(static fight => fight.EndState = fight.Battle.GetStateHash());
        Reached?.Invoke(game, GameReplica.RoundEnd);

        foreach (var fight in fights)
        {
            foreach (var person in fight.People)
            {
                // Kept for absent people as well: whoever returns is sent the verdicts of earlier
                // rounds to rebuild the score.
                person.Verdicts.Add(fight.Battle.GetUnit(person.Nickname)?.IsAlly == fight.Battle.Winner);
                if (person.Connection is not null)
                    person.SeenRounds.Add(game.Round);
                person.Connection?.Send(new GCProtocol.EndRound(Id, person.Verdicts[^1], fight.Battle.CurrentTurn, 0) { State = fight.EndState });
            }
        }

        if (result is not null)
        {
            Finish(isBlueWinner: result.Item1);
            return;
        }

        // Goes round all fights again and again instead of letting one player finish first; each
        // pass starts from the gold and shops that the one before has left.
        for (var i = 0; i < PurchasesBetweenRounds; i++)
        {
            foreach (var fight in fights)
                fight.Players.ForEach(player => LetComputerAct(player, fight.Battle));
        }

        // Without a set pause, the game's own waiting time applies. An abandoned game skips the
        // pause but still adds it to its time.
        var pause = settings.RoundPause ?? TimeSpan.FromSeconds(game.GetCurrentRoundWaitTime());
        if (IsAbandoned)
            CountTime(pause);
        loop.Reserve(IsAbandoned ? TimeSpan.Zero : pause, StartNextRound);
    }

    private void StartNextRound()
    {
        if (phase != Phase.Fight)
            return; // played to its end meanwhile

        // Asked before the next round is created, so it is about the one just ended. Deeds that
        // aren't cleared go on to the results.
        if (!game.IsRoundOfResult())
            deeds.Clear();
        game.GatherEndedBattleInfosAndRelease();
        StartRound();
    }

    private void LookForLatePlayers(long now)
    {
        foreach (var fight in fights)
        {
            // Time counts from the release or from the end of this machine's last standstill,
            // whichever is later.
            if (fight.IsOver || now - Math.Max(fight.ReleasedAt, awakeSince) <= settings.TurnLimit.TotalMilliseconds)
                continue;

            // All late people are marked first; GoOn below then no longer has to wait for them.
            foreach (var person in fight.People.Where(person => person.IsAwaited && person.SeenTurn < fight.Battle.CurrentTurn))
            {
                CountDelay(person, fight);
                LeaveBehind(person, fight);
            }

            GoOn(fight);
        }
    }

    /// <summary>Who has caught up is waited for again, but nobody holds up the others turn after turn.</summary>
    private void JudgePace(GamePlayer player, Fight fight)
    {
        // Expects that the player has just seen the newest turn. Someone already behind and still
        // too slow stays so silently, without a new message each turn.
        CountDelay(player, fight);
        if (player.Delay <= settings.MostDelay)
            player.IsBehind = false;
        else if (!player.IsBehind)
            LeaveBehind(player, fight);
    }

    private void CountDelay(GamePlayer player, Fight fight)
    {
        var time = TimeSpan.FromMilliseconds(Environment.TickCount64 - Math.Max(fight.ReleasedAt, awakeSince));
        // A running balance that never falls below zero. With a usual turn of 5 seconds, turns of
        // 8, 8 and 2 seconds give delays of 3, 6 and 3. It is zero when no other person is
        // connected, since nobody is held up then.
        var delay = player.Delay + time - settings.UsualTurn;
        player.Delay = delay > TimeSpan.Zero && Others(player).Any(static other => other.Connection is not null) ? delay : TimeSpan.Zero;
    }

    private void LeaveBehind(GamePlayer player, Fight fight)
    {
        // Doesn't move the fight on; callers do that with GoOn afterwards.
        player.IsBehind = true;
        player.TimesLate++;
        Log.Info($"game {Id}: {player.Nickname} is late in turn {fight.Battle.CurrentTurn} of round {game.Round}");
        Send(Others(player), new GCProtocol.BroadcastPlayerIsTooLate(player.Nickname, player.TimesLate));
    }

    private void GoOnWithout(GamePlayer player)
    {
        Send(Others(player), new GCProtocol.LeavePlayer(player.Nickname, Id));
        // This player may have been the only one the fight was waiting for. The connection has to
        // be null by now.
        if (FightOf(player) is { } fight)
            GoOn(fight);
    }

    private Fight? FightOf(GamePlayer player) => fights.Find(fight => fight.Players.Contains(player));

    /// <summary>Lets the player's machine play the round again from its start, up to where the others are.</summary>
    private void SendRoundSoFar(GamePlayer player)
    {
        // The machine starts the round afresh, so its earlier reports no longer count. The others
        // don't wait meanwhile; JudgePace lifts this once the current turn is reached, if the
        // delay allows it.
        player.SeenTurn = GamePlayer.NothingSeen;
        player.IsBehind = true;
        var connection = player.Connection!;
        var (start, fight) = (roundStart, FightOf(player)!);
        if (roundEnd is not null)
            player.SeenRounds.Add(game.Round); // the machine plays it again to its end

        // The score is made of the earlier rounds, and in the break everybody shops.
        player.Verdicts.Take(game.Round).ToList().ForEach(verdict => connection.Send(new GCProtocol.EndRound(Id, verdict, 0, 0)));
        // Seconds of the break that are already gone; 0 while the round is still fought.
        var elapsed = roundEnd is { } end ? (int)(stopwatch.GetUtcNow() - end.Time).TotalSeconds : 0;
        connection.Send(new GCProtocol.ReconnectGameResponse(
            true, Id, Mode, start.Round, fight.Battle.CurrentTurn, start.AllyDatas, start.EnemyDatas, start.BlueFriendShopItems,
            start.RedFriendShopItems, start.MatchedEnemyNicknames, start.RandomSeed, RoundEnded: false, 0, ImmediateParticipation: true,
            new RoundHistoryData(), StageNo, game.GetCurrentGameElapsedSecond()) { HistoryFollows = true });
        foreach (var (index, frame) in roundSoFar.Index())
        {
            // With Orders 7 and 9 messages, EndRound goes out between the seventh and the eighth,
            // as it did live. While the round is fought this is never true.
            if (index == roundEnd?.Orders)
                SendRoundEnd();
            connection.Send(frame);
        }

        // Nothing was recorded since the end, so the loop never reached that index and EndRound is
        // still to be sent.
        if (roundSoFar.Count == roundEnd?.Orders)
            SendRoundEnd();
        connection.Send(new GCProtocol.StartTurn(fight.Battle.CurrentTurn));
        // Changed start positions aren't in the record, so the current ones are compared with
        // those of the start. As in ChangeStart, only the player's own team is told.
        foreach (var (nickname, before) in start.AllyDatas.Concat(start.EnemyDatas).Select(static hero => (hero.Nickname, hero.InitialXOffset)))
        {
            if (game.IsBlueTeamPlayer(nickname) == player.IsBlue && game.GetPlayer(nickname)!.InitialXOffset is var offset && offset != before)
                connection.Send(new GCProtocol.BroadcastChangedInitiaiX(nickname, offset));
        }

        void SendRoundEnd() => connection.Send(new GCProtocol.EndRound(Id, player.Verdicts[^1], fight.Battle.CurrentTurn, elapsed) { State = fight.EndState });
    }

    /// <summary>Tells everybody, and later those who come back.</summary>
    /// <param name="isWhole">The clients have all that has happened here so far.</param>
    private void Record<T>(T message, bool isWhole = true) where T : class
    {
        var frame = MakeFrame(message);
        // Added before Reached is called, so the count includes this message. The same frame is
        // sent now and replayed later.
        roundSoFar.Add(frame);
        if (isWhole)
            Reached?.Invoke(game, roundSoFar.Count);
        Send(People, frame);
    }
}
