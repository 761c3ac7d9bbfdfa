/*
 * Turns the messages of one connection into moves in one live game. A new connection has no game:
 * Lead hands join and reconnect messages to the server, which calls Enter, and from then on Post
 * puts the jobs into that game's loop. The game field is thus set once and then decides where work
 * runs. Moves go through Play, which also needs the seat given by Seat, so a move before that is
 * refused. Dispose tells the game that the connection is gone.
 */
using MorvelCore.Network;
using MorvelUtils.Log;
using Protocol.ClientAndGame;

namespace Vorn.LocalServer.Games;

/// <summary>
/// One client's connection to the game server. Who the player is was settled when the connection joined a game; the names in the
/// messages count for nothing.
/// </summary>
internal sealed class GameHandler(GameServer server) : ConnectionHandler<GameHandler>(server)
{
    /// <summary>
    /// Volatile because Enter, Post and Dispose may touch it on different threads. Null means that
    /// no game has been joined yet.
    /// </summary>
    private volatile LiveGame? game;
    private GamePlayer? player; // belongs to the game's loop
    /// <summary>
    /// Starts at the time of creation, so a connection that has not sent a Pong yet does not look
    /// long silent.
    /// </summary>
    private long lastSign = Environment.TickCount64;

    /// <summary>When the client was last heard of, in milliseconds of the system's clock.</summary>
    public long LastSign => Volatile.Read(ref lastSign);

    public void Process(CGProtocol.JoinGameServer message) => Lead(() => server.Join(this, message));

    public void Process(CGProtocol.JoinGameServerByTournament message) => Lead(() => server.Join(this, message));

    public void Process(CGProtocol.ReadyToPickBan message)
    {
    }

    /// <summary>
    /// Only ends the session; the game hears of it through the job that Dispose posts.
    /// </summary>
    public void Process(CGProtocol.LeaveGame message) => Close();

    public void Process(CGProtocol.ReconnectGame message) => Lead(() => server.Reconnect(this, message));

    public void Process(CGProtocol.CompleteTurn message) => Play((game, player) => game.CompleteTurn(player, message.Turn));

    public void Process(CGProtocol.ItemRequest message) =>
        Play((game, player) => game.RequestItem(player, message.Type, message.RelatedItem1Id, message.RelatedItem2Id));

    public void Process(CGProtocol.SkillLevelUp message) => Play((game, player) => game.LearnSkill(player, message.TemplateId));

    public void Process(CGProtocol.EndRoundResponse message)
    {
    }

    /// <summary>
    /// Counts as having seen turn 0, the start of the round, which lies just above
    /// GamePlayer.NothingSeen (-1).
    /// </summary>
    public void Process(CGProtocol.StartRoundResponse message) => Play(static (game, player) => game.CompleteTurn(player, 0));

    public void Process(CGProtocol.RollDice message) => Play(static (game, player) => game.RollDice(player));

    public void Process(CGProtocol.SelectTombCharacter message) => Play((game, player) => game.TakeFromTomb(player, message.TemplateId));

    public void Process(CGProtocol.ExchangeCharacterRequest message) => Play((game, player) => game.AskToExchange(player, message.ExchangeNickname));

    public void Process(CGProtocol.EmoticonRequest message) => Play((game, player) => game.ShowEmoticon(player, message.EmoticonIndex));

    public void Process(CGProtocol.ExchangeCharacterResponse message) =>
        Play((game, player) => game.AnswerExchange(player, message.ExchangeNickname, message.IsOk));

    public void Process(CGProtocol.DesiredItemRequest message) => Play((game, player) => game.Wish(player, message.TemplateId));

    public void Process(CGProtocol.ChangeInitialX message) => Play(static (game, player) => game.ChangeStart(player));

    [HandledOnSocketThread]
    public void Process(CGProtocol.Pong message) => Volatile.Write(ref lastSign, Environment.TickCount64);

    /// <summary>From here on the messages of this connection are handled where the game runs.</summary>
    public void Enter(LiveGame game) => this.game = game;

    public void Seat(GamePlayer player) => this.player = player;

    public void Send(NetworkBuffer frame) => Session?.Send(frame);

    public void Refuse()
    {
        Log.Warn("game server: a stranger was refused");
        Close();
    }

    public void Close() => Session?.Dispose();

    public override void Dispose()
    {
        // Posted instead of called, because the players' state may only be touched in the game's
        // loop.
        game?.Post(() => game.Leave(this));
        base.Dispose();
    }

    protected override void Post(Action job)
    {
        // The field is read once into a local, so the test and the use see the same game.
        if (game is { } joined)
            joined.Post(job);
        else
            base.Post(job);
    }

    /// <summary>A connection belongs to one game and stays with it.</summary>
    private void Lead(Action toGame)
    {
        // After a join that found no game the field is still null, so the client may try again on
        // the same connection. A second game is only logged, and the connection stays open.
        if (game is null)
            toGame();
        else
            Log.Warn("game server: somebody wants to join another game from his seat");
    }

    private void Play(Action<LiveGame, GamePlayer> move)
    {
        // The last condition matters after a reconnect: the old handler still holds its player,
        // but the player's Connection points elsewhere, so late moves from the old line are
        // refused.
        if (game is { } joined && player is not null && player.Connection == this)
            move(joined, player);
        else
            Refuse();
    }
}
