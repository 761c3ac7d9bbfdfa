using GameContents.Battle;
using GameContents.Battle.Units;
using Microsoft.Data.Sqlite;
using MorvelCore.Network;
using MorvelUtils.Log;
using MorvelUtils.Math;
using MorvelUtils.Time;
using Protocol.ClientAndGame;
using Protocol.ClientAndGame.SharedDataModels;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Storage;

namespace Vorn.LocalServer.Games;

/// <summary>
/// One game between people, computer players and monsters, from the gathering of its players to its results. The server plays
/// every battle itself and tells the clients what to repeat, so whatever a client claims changes nothing that the rules don't
/// allow. Everything here runs on the game's own loop.
/// </summary>
internal sealed partial class LiveGame
{
    private static readonly TimeSpan Heartbeat = TimeSpan.FromSeconds(1);
    private static readonly TimeSpan TimeToMakeRoom = TimeSpan.FromSeconds(0.5);

    /// <summary>Clients close their connections themselves, after they have shown the end.</summary>
    private static readonly TimeSpan TimeToLeave = TimeSpan.FromMinutes(3);

    private static readonly JsonMessageSerializer Serializer = new();

    private readonly LiveGameSettings settings;
    private readonly GameResults results;
    private readonly Action<LiveGame> onDecided;
    private readonly TimeProvider clock;
    private readonly SteadyClock stopwatch;
    private readonly IRandomGenerator random;
    private readonly Feelings feelings;
    private readonly Deeds deeds = new();
    private readonly GameLoop loop;
    private readonly List<GamePlayer> players;
    private readonly HeroDraft blueDraft;
    private readonly HeroDraft? redDraft;
    private Phase phase = Phase.Gathering;
    private long draftEnd;
    private long lastSeenSomebody;
    private long lastBeat = Environment.TickCount64;
    private long awakeSince;
    private int pings;
    private bool hasNoReturn;
    private bool isStored;

    public LiveGame(
        long id, GameMode mode, int stageNo, List<UserGameData> blue, List<UserGameData> red, LiveGameSettings settings, GameResults results,
        TimeProvider clock, IRandomGenerator random, Action<LiveGame> onDecided)
    {
        Id = id;
        Mode = mode;
        StageNo = stageNo;
        this.settings = settings;
        this.results = results;
        this.clock = clock;
        stopwatch = new SteadyClock(clock);
        this.random = random;
        this.onDecided = onDecided;
        feelings = new Feelings(random);
        players = [.. blue.Select(static player => new GamePlayer(player, isBlue: true)), .. red.Select(static player => new GamePlayer(player, isBlue: false))];
        People = players.FindAll(static player => player.IsPerson);
        blueDraft = new HeroDraft(players.FindAll(static player => player.IsBlue), random);
        if (red.Count > 0)
            redDraft = new HeroDraft(players.FindAll(static player => !player.IsBlue), random);

        Started = clock.GetUtcNow();
        lastSeenSomebody = Environment.TickCount64;
        loop = new GameLoop(OnFailed);
        loop.Reserve(settings.JoinWait, StartDraft);
        loop.Reserve(Heartbeat, Beat);
    }

    private enum Phase { Gathering, Draft, Fight, Over, Closed }

    public long Id { get; }

    public GameMode Mode { get; }

    /// <summary>The floor of the clan dungeon, -1 elsewhere.</summary>
    public int StageNo { get; }

    public DateTimeOffset Started { get; }

    public IReadOnlyList<GamePlayer> People { get; }

    /// <summary>Set for a match of the tournament, which counts there and nowhere else: told whether blue has won.</summary>
    public Action<bool>? Tournament { get; set; }

    /// <summary>Told about each battle after every turn that the server has played in it: there all machines must be in the same state.</summary>
    public Action<Battle, int>? TurnPlayed { get; set; }

    /// <inheritdoc cref="GameContents.Live.GameReplica.Reached"/>
    public Action<GameManager, int>? Reached { get; set; }

    /// <summary>Somebody sits in front of it, or is on the way.</summary>
    public bool IsPlayed => phase == Phase.Gathering || (phase < Phase.Over && People.Any(static person => person.Connection is not null));

    /// <summary>The player has to finish this game before another one. Nobody has to come to the tournament, but whoever has come is expected back.</summary>
    public bool Expects(string nickname) => FindPerson(nickname) is { } person && (Tournament is null || person.HasCome);

    /// <param name="nickname">The player's own. In the tournament it is longer.</param>
    public GamePlayer? FindPerson(string nickname) =>
        People.FirstOrDefault(person => Unit.GetNicknameForUI(person.Nickname).Equals(nickname, StringComparison.OrdinalIgnoreCase));

    /// <summary>Whoever has left still finds it as it goes on.</summary>
    public bool IsOpen => phase < Phase.Over && !IsAbandoned;

    public void Post(Action job) => loop.Post(job);

    // Coming and going

    public void Join(GameHandler connection, string nickname)
    {
        if (FindPerson(nickname) is { } player && phase < Phase.Over)
            Enter(connection, player);
        else
            SendJoined(connection, false, JoinGameResult.FailedToAdd, []);
    }

    public void Reconnect(GameHandler connection, string nickname)
    {
        if (FindPerson(nickname) is { } player && phase < Phase.Over)
            Enter(connection, player);
        else
            connection.Send(GameServer.RefusedReconnect(Id, Mode));
    }

    /// <summary>In time, late, or back. Players of the tournament never say which.</summary>
    private void Enter(GameHandler connection, GamePlayer player)
    {
        Seat(connection, player);
        if (phase == Phase.Fight)
        {
            Send(Others(player), new GCProtocol.ReconnectPlayer(player.Nickname, Id));
            SendRoundSoFar(player);
        }
        else if (phase == Phase.Draft)
        {
            SendDraft(player);
        }
        else if (People.All(static person => person.Connection is not null))
        {
            StartDraft();
        }
        else
        {
            SendJoined(connection, true, JoinGameResult.WaitingForGame, []);
        }
    }

    public void Leave(GameHandler connection)
    {
        if (People.FirstOrDefault(person => person.Connection == connection) is not { } player)
            return;

        player.Connection = null;
        if (phase == Phase.Over)
        {
            if (isStored && People.All(static person => person.Connection is null))
                Close();
            return;
        }

        Log.Info($"game {Id}: {player.Nickname} is away");
        if (phase == Phase.Fight)
            GoOnWithout(player);
        else if (phase == Phase.Draft)
            DraftOf(player).DeclineAll(player).ForEach(answer => Send(TeamOf(player), answer));
    }

    private void Seat(GameHandler connection, GamePlayer player)
    {
        var earlier = player.Connection; // a lost one, or the player has opened the game a second time
        player.Connection = connection;
        player.HasCome = true;
        lastSeenSomebody = Environment.TickCount64;
        connection.Seat(player);
        if (earlier is not null)
            SendJoined(earlier, false, JoinGameResult.DuplicatedConnection, []);
        earlier?.Close();
        connection.Send(new GCProtocol.Ping(pings)); // clients measure the silence from the first one
    }

    // Before the fight

    private void StartDraft()
    {
        if (phase != Phase.Gathering)
            return;

        if (People.All(static person => person.Connection is null))
        {
            Log.Info($"game {Id}: nobody came");
            onDecided(this);
            Close();
            return;
        }

        phase = Phase.Draft;
        draftEnd = Environment.TickCount64 + (long)settings.HeroPhase.TotalMilliseconds;
        foreach (var person in People)
            SendDraft(person);
        loop.Reserve(settings.HeroPhase, StartFight);
    }

    private void SendDraft(GamePlayer player)
    {
        if (player.Connection is not { } connection)
            return;

        SendJoined(connection, true, JoinGameResult.ReadyToStart, DraftOf(player).Describe(), TimeSpan.FromMilliseconds(draftEnd - Environment.TickCount64));
        foreach (var change in DraftOf(player).DescribeTomb(player))
            connection.Send(change);
    }

    private void SendJoined(GameHandler connection, bool isOk, JoinGameResult result, List<PlayerGameData> playerDatas, TimeSpan left = default)
    {
        var now = clock.GetUtcNow().UtcTicks;
        var endTicks = now + left.Ticks;
        if (Tournament is null)
            connection.Send(new GCProtocol.JoinGameServerResponse(isOk, result, Mode, Id, playerDatas, endTicks, now));
        else
            connection.Send(new GCProtocol.JoinGameServerByTournamentResponse(isOk, result, Mode, Id, playerDatas, endTicks, now));
    }

    private HeroDraft DraftOf(GamePlayer player) => player.IsBlue ? blueDraft : redDraft!;

    public void RollDice(GamePlayer player) => Send(TeamOf(player), phase == Phase.Draft
        ? DraftOf(player).RollDice(player)
        : new GCProtocol.RollDiceResponse(false, player.Nickname, player.Hero.TemplateId, player.Hero.TemplateId, player.DiceLeft));

    public void TakeFromTomb(GamePlayer player, int heroId) => Send(TeamOf(player), phase == Phase.Draft
        ? DraftOf(player).TakeFromTomb(player, heroId)
        : new GCProtocol.SelectAbandonCharacterResponse(false, player.Nickname, heroId, player.Hero.TemplateId));

    public void AskToExchange(GamePlayer player, string nickname)
    {
        if (phase != Phase.Draft || !MayOrder(player) || DraftOf(player).AskToExchange(player, nickname) is not { } request)
            return;

        Send(TeamOf(player), request);
        var asked = players.Find(other => other.Nickname == nickname)!;
        if (asked.Connection is null) // computer players are obliging; nobody decides for a person who is away
            AnswerExchange(asked, player.Nickname, isAgreed: !asked.IsPerson);
    }

    public void AnswerExchange(GamePlayer player, string nickname, bool isAgreed)
    {
        if (phase == Phase.Draft && DraftOf(player).AnswerExchange(player, nickname, isAgreed) is { } answer)
            Send(TeamOf(player), answer);
    }

    // The end

    private void Finish(bool isBlueWinner)
    {
        phase = Phase.Over;
        Store(isBlueWinner, game.GetCurrentGameElapsedSecond());
    }

    /// <summary>
    /// What was won on a full disk counts as soon as there is room. Nobody has to wait for that in the game: the next login tells what is
    /// wrong.
    /// </summary>
    private void Store(bool isBlueWinner, int elapsedSeconds, bool isTold = false)
    {
        List<(GamePlayer Player, GCProtocol.EndGame End)> ends;
        try
        {
            Tournament?.Invoke(isBlueWinner);
            ends = results.Write(this, players, deeds, isBlueWinner, game.Round, elapsedSeconds);
        }
        catch (SqliteException error) when (Database.IsOfDisk(error))
        {
            if (!isTold)
            {
                Log.Error($"the result of game {Id} cannot be stored yet: {error.Message}");
                Send(People, new GCProtocol.GameCanceled(0));
            }

            loop.Reserve(TimeToMakeRoom, () => Store(isBlueWinner, elapsedSeconds, isTold: true));
            return;
        }

        isStored = true;
        onDecided(this); // whoever hears of the end may begin the next game at once
        foreach (var (player, end) in ends)
            player.Connection?.Send(end);
        if (People.All(static person => person.Connection is null))
            Close();
        else
            loop.Reserve(TimeToLeave, Close);
    }

    /// <summary>A game in which something went wrong is over: nobody waits for it for ever.</summary>
    private void OnFailed(Exception error)
    {
        Log.Error($"game {Id} of mode {Mode} failed in round {game?.Round}: {error}");
        if (phase == Phase.Closed)
            return;

        Send(People, new GCProtocol.GameCanceled(0));
        if (!isStored)
            onDecided(this);
        Close();
    }

    private void Close()
    {
        if (phase == Phase.Closed)
            return;

        phase = Phase.Closed;
        foreach (var person in People)
            person.Connection?.Close();
        loop.Stop();
    }

    private void Beat()
    {
        if (phase == Phase.Closed)
            return;

        loop.Reserve(Heartbeat, Beat);
        pings++;
        Send(People, new GCProtocol.Ping(pings));
        var now = Environment.TickCount64;
        if (now - lastBeat > 2 * Heartbeat.TotalMilliseconds)
            awakeSince = now; // this machine stood still, perhaps for a night: nobody else was silent or late
        lastBeat = now;
        foreach (var person in People)
        {
            if (person.Connection is not { } connection)
                continue;

            lastSeenSomebody = now;
            if (now - Math.Max(connection.LastSign, awakeSince) > settings.SilenceLimit.TotalMilliseconds)
                connection.Close();
        }

        if (phase == Phase.Fight)
            LookForLatePlayers(now);
    }

    /// <summary>The servers stop: the computer plays a game to its end at once in which only people are left who are away.</summary>
    public Task PlayOutAsync()
    {
        var isDone = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        loop.Post(() =>
        {
            try
            {
                PlayOut();
            }
            finally
            {
                isDone.SetResult();
            }
        });
        return Task.WhenAny(isDone.Task, loop.Ended);
    }

    private void PlayOut()
    {
        if (People.Any(static person => person.Connection is not null))
            return;

        hasNoReturn = true;
        StartDraft();
        StartFight();
        while (phase == Phase.Fight)
        {
            if (fights.TrueForAll(static fight => fight.IsOver))
                StartNextRound();
            fights.ForEach(PlayTurn);
        }
    }

    private bool IsAbandoned => hasNoReturn || Environment.TickCount64 - lastSeenSomebody > settings.AbandonedAfter.TotalMilliseconds;

    // Sending

    private IEnumerable<GamePlayer> Others(GamePlayer player) => People.Where(other => other != player);

    private IEnumerable<GamePlayer> TeamOf(GamePlayer player) => People.Where(other => other.IsBlue == player.IsBlue);

    private static void Send<T>(IEnumerable<GamePlayer> receivers, T message) where T : class => Send(receivers, MakeFrame(message));

    /// <summary>All receivers share it.</summary>
    private static NetworkBuffer MakeFrame<T>(T message) where T : class => Serializer.MakeSendBuffer(JsonMessage.MakeJsonMessage(message));

    private static void Send(IEnumerable<GamePlayer> receivers, NetworkBuffer frame)
    {
        foreach (var receiver in receivers)
            receiver.Connection?.Send(frame);
    }
}
