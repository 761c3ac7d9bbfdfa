using System.Collections.Concurrent;
using ClientDataContainer;
using MorvelCore.Network;
using MorvelUtils.Log;
using MorvelUtils.Math;
using Protocol.ClientAndMatch;
using Protocol.GameWebAndClient;
using Vorn.Client;
using Vorn.LocalServer.Clans;
using Vorn.LocalServer.Games;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Residents;

namespace Vorn.LocalServer.Match;

/// <summary>
/// Brings players together, alone or in parties with a code, and fills the free places with computer players when
/// nobody else comes. What it cannot do for a client it tells by closing the connection: there is no other answer.
/// </summary>
internal sealed class MatchServer(
    LocalServerSettings settings, PlayerStore players, GameRegistry games, ComputerPlayers computerPlayers, IRandomGenerator random, Guesses guesses, Invitations invitations, ClanDungeon dungeon)
    : ConnectionServer("Match server")
{
    private const int LowestCode = 100000;
    private const int HighestCode = 999999;

    private static readonly TimeSpan IdleLimit = TimeSpan.FromSeconds(10);

    // All connections that play a part, and the parties among them that are waiting for a game, in the order of their coming.
    private readonly Dictionary<MatchHandler, Party> parties = [];
    private readonly List<Party> searching = [];

    // By account. Others ask, too.
    private readonly ConcurrentDictionary<string, MatchHandler> waiting = new();

    /// <summary>For a game, or for friends.</summary>
    public bool IsAnybodyWaiting => !waiting.IsEmpty;

    /// <inheritdoc cref="IsAnybodyWaiting"/>
    public bool IsWaiting(Player player) => waiting.ContainsKey(player.AccountName);

    public void Search(MatchHandler connection, CMProtocol.SearchGame request)
    {
        if (FindPlayer(connection, request.Nickname, request.OneTimeToken, request.GameMode, request.DeckIndex) is not { } player)
            return;

        var party = new Party(request.GameMode, code: 0);
        Add(party, connection, player, request.DeckIndex);
        StartSearch(party);
    }

    public void MakeTeam(MatchHandler connection, CMProtocol.MakeTeam request)
    {
        if (FindPlayer(connection, request.Nickname, request.OneTimeToken, request.GameMode, request.DeckIndex) is not { } player)
            return;

        var party = new Party(request.GameMode, MakeCode(), request.GameMode == GameMode.PVEClanDungeon ? players.Transact(() => dungeon.FloorOf(player)) : 0);
        Add(party, connection, player, request.DeckIndex);
        connection.Send(new MCProtocol.MakeTeamResponse(true, party.Code, party.StageNo));
    }

    public void JoinTeam(MatchHandler connection, CMProtocol.JoinTeam request)
    {
        if (FindPlayer(connection, request.Nickname, request.OneTimeToken) is not { } player)
            return;

        var (party, reason) = FindParty(player, request);
        if (party is null)
        {
            JsonLoader.InitializeJsonData(); // as in TryFormGame
            connection.Send(new MCProtocol.JoinMemberFailed(FailReasons.In(player.Language, reason) ?? ""));
            return;
        }

        Add(party, connection, player, request.DeckIndex);
        party.Send(new MCProtocol.BroadcastJoinedNewMember(player.Nickname, party.Nicknames, party.StageNo));
        StartClanDungeonWhenFull(party);
    }

    /// <returns>The party, or why the player can't join it; neither when nobody knows the code.</returns>
    private (Party? Party, string? Reason) FindParty(Player player, CMProtocol.JoinTeam request)
    {
        if (FindRefusal(player, request.GameMode, request.DeckIndex) is { } refusal)
            return (null, refusal);

        var guesser = "team/" + player.AccountName;
        if (!guesses.MayTry(guesser))
            return (null, FailReasons.TryLater);

        var party = parties.Values.FirstOrDefault(party => party.Code != 0 && party.Code == request.TeamCode) ?? MakePartyOfResident(request.TeamCode, request.GameMode);
        if (party is null)
        {
            guesses.AddWrong(guesser);
            return (null, null);
        }

        if (party.Mode != request.GameMode)
            return (null, FindRefusal(player, party.Mode, request.DeckIndex)); // a dungeon of yesterday; else the code was typed in the wrong place
        if (party.Size >= Consts.MaxCharacterInTeam || searching.Contains(party))
            return (null, FailReasons.PartyIsFull);
        return IsOpenTo(player, party) ? (party, null) : (null, FailReasons.PartyOfOtherClan);
    }

    /// <summary>Each clan has made its own way down the dungeon, and others don't profit from it.</summary>
    private static bool IsOpenTo(Player player, Party party) => party.Mode != GameMode.PVEClanDungeon || party.Players.First().ClanName == player.ClanName;

    /// <summary>Residents lead their parties themselves: they wait as long as for others, and start.</summary>
    private Party? MakePartyOfResident(int code, GameMode mode)
    {
        if (invitations.Take(code, mode) is not { } nickname || players.Transact(() => players.FindByNickname(nickname)) is not { } host)
            return null;

        var party = new Party(mode, code);
        var data = DataOf(host, 0);
        data.IsAIPlayer = true;
        party.ComputerPlayers.Add(data);
        Loop.Reserve(settings.MatchWait, () =>
        {
            if (!parties.ContainsValue(party) || searching.Contains(party)) // all have left, or started themselves
                return;

            party.Send(new MCProtocol.StartMatchByCurrentTeamMembersResponse(true));
            StartSearch(party);
        });
        return party;
    }

    /// <summary>The leader decides; others cannot even ask.</summary>
    public void StartTeam(MatchHandler connection)
    {
        if (FindLedParty(connection) is not { } party || party.Mode == GameMode.PVEClanDungeon)
            return;

        party.Send(new MCProtocol.StartMatchByCurrentTeamMembersResponse(true));
        StartSearch(party);
    }

    /// <summary>In the clan dungeon nobody is matched with strangers: the leader fills the party.</summary>
    public void AddComputerPlayer(MatchHandler connection)
    {
        if (FindLedParty(connection) is not { } party || party.Mode != GameMode.PVEClanDungeon || party.Size >= Consts.MaxCharacterInTeam)
            return;

        var added = computerPlayers.MakeFor([.. party.Players]);
        party.ComputerPlayers.Add(added);
        party.Send(new MCProtocol.BroadcastJoinedNewAIMember(added.Nickname, party.Nicknames));
        StartClanDungeonWhenFull(party);
    }

    private Party? FindLedParty(MatchHandler connection) =>
        parties.TryGetValue(connection, out var party) && party.Members[0].Connection == connection && !searching.Contains(party) ? party : null;

    private void StartClanDungeonWhenFull(Party party)
    {
        if (party.Mode == GameMode.PVEClanDungeon && party.Size == Consts.MaxCharacterInTeam)
            Open(party.Mode, party.StageNo, [party], [[.. party.Players], []]);
    }

    /// <summary>Friends want to play together: when one of them leaves the search, the others are back at the table and decide anew.</summary>
    public void Leave(MatchHandler connection)
    {
        if (!parties.Remove(connection, out var party))
            return;

        var left = party.Members.Find(member => member.Connection == connection)!;
        party.Members.Remove(left);
        waiting.TryRemove(left.AccountName, out _);
        searching.Remove(party);
        if (party.Members.Count > 0)
            party.Send(new MCProtocol.BroadcastJoinedNewMember(party.Nicknames[0], party.Nicknames, party.StageNo));
    }

    /// <summary>A client that only measured the way never closes its connection.</summary>
    public void CloseWhenIdle(MatchHandler connection) => Loop.Reserve(IdleLimit, () =>
    {
        if (!parties.ContainsKey(connection))
            connection.Close();
    });

    protected override SessionSerializers MakeSerializers() => JsonSessions.HandledBy(new MatchHandler(this));

    private void Add(Party party, MatchHandler connection, Player player, int deckIndex)
    {
        // Somebody can wait in one place only. Whoever still looks at another one hears that it is over.
        Leave(connection);
        if (waiting.TryGetValue(player.AccountName, out var earlier))
        {
            Leave(earlier);
            earlier.Send(new MCProtocol.JoinMemberFailed());
            earlier.Close();
        }

        var member = new Party.Member(DataOf(player, deckIndex), connection, player.AccountName);
        party.Members.Add(member);
        parties[connection] = party;
        waiting[player.AccountName] = connection;
        member.Player.Nickname = SpendToken(player.AccountName); // only now does nobody change it any more
    }

    /// <summary>From here on the connection stands for the player; the next one needs a new token.</summary>
    /// <returns>The player's name.</returns>
    private string SpendToken(string accountName) => players.Transact(() =>
    {
        var player = players.Find(accountName)!;
        player.MatchToken = null;
        players.Save(player);
        return player.Nickname;
    });

    private void StartSearch(Party party)
    {
        searching.Add(party);
        if (!TryFormGame(party.Mode, withComputerPlayers: false))
        {
            party.Send(new MCProtocol.MatchingStatus(searching.Where(other => other.Mode == party.Mode).Sum(other => other.Members.Count)));
            Loop.Reserve(settings.MatchWait, () =>
            {
                while (searching.Contains(party)) // earlier ones go first, and may leave no room
                    TryFormGame(party.Mode, withComputerPlayers: true);
            });
        }
    }

    private bool TryFormGame(GameMode mode, bool withComputerPlayers)
    {
        JsonLoader.InitializeJsonData(); // after a restart this may be the first who needs the tables
        var taken = new List<Party>();
        List<List<UserGameData>> teams = [];
        foreach (var party in searching.Where(party => party.Mode == mode))
        {
            if (MakeTeams(mode, [.. taken, party]) is not { } larger)
                continue;

            taken.Add(party);
            teams = larger;
        }

        if (!withComputerPlayers && teams.Exists(team => team.Count < Consts.MaxCharacterInTeam))
            return false;

        computerPlayers.Fill(teams);
        Open(mode, stageNo: -1, taken, teams);
        return true;
    }

    /// <summary>
    /// A party stays together and joins the emptier team, so that two who came alone fight each other. The larger parties choose
    /// first: a single player fits anywhere. None when there is no room for all.
    /// </summary>
    private static List<List<UserGameData>>? MakeTeams(GameMode mode, List<Party> together)
    {
        List<List<UserGameData>> teams = mode == GameMode.PVP ? [[], []] : [[]];
        foreach (var party in together.OrderByDescending(static party => party.Size))
        {
            var team = teams.MinBy(static team => team.Count)!;
            if (team.Count + party.Size > Consts.MaxCharacterInTeam)
                return null;

            team.AddRange(party.Players);
        }

        return teams;
    }

    private void Open(GameMode mode, int stageNo, List<Party> taken, List<List<UserGameData>> teams)
    {
        taken.ForEach(static party => party.Members[0].Player.IsTeamLeader = true);
        var game = games.Open(mode, stageNo, teams[0], teams.ElementAtOrDefault(1) ?? []);
        Log.Info($"game {game.Id} of mode {mode} formed for {string.Join(", ", taken.SelectMany(party => party.Nicknames))}");
        foreach (var party in taken)
        {
            searching.Remove(party);
            party.Send(new MCProtocol.FinishedMatch(ServerAddresses.Ip, mode, game.Id));
            foreach (var member in party.Members) // the clients close these connections themselves
            {
                parties.Remove(member.Connection);
                waiting.TryRemove(member.AccountName, out _);
            }
        }
    }

    /// <summary>Closes the connection of strangers, and of players who may not play this.</summary>
    private Player? FindPlayer(MatchHandler connection, string nickname, string token, GameMode mode, int deckIndex)
    {
        if (FindPlayer(connection, nickname, token) is not { } player)
            return null;
        if (FindRefusal(player, mode, deckIndex) is not { } refusal)
            return player;

        Log.Warn($"match server: {player.Nickname} cannot play mode {mode} with deck {deckIndex}: {refusal}");
        connection.Close();
        return null;
    }

    private Player? FindPlayer(MatchHandler connection, string nickname, string token)
    {
        var player = players.Transact(() => players.FindByNickname(nickname));
        if (player?.MatchToken?.Matches(token) == true)
            return player;

        Log.Warn("match server: a stranger was refused");
        connection.Close();
        return null;
    }

    /// <summary>Who is still expected in a game has to finish that one first; the client leads there after the next login.</summary>
    /// <returns>Null when the player may play this.</returns>
    private string? FindRefusal(Player player, GameMode mode, int deckIndex)
    {
        if (!HasDeck(player, deckIndex))
            return FailReasons.InvalidDeck;
        if (games.FindOf(player.Nickname) is not null)
            return FailReasons.StillInGame;

        switch (mode)
        {
            case GameMode.PVP:
                return null;
            case GameMode.PVEClanDungeon when player.ClanName.Length == 0:
                return FailReasons.NeedsClan;
            case GameMode.PVEClanDungeon:
                return dungeon.HasEntry(player) ? null : FailReasons.NoEntries;
            case GameMode.PVE:
                return player.Resources.PveCardChance > 0 ? null : FailReasons.NoLabyrinthEntries;
            case GameMode.PVEScarecrow or GameMode.PVEDragon or GameMode.PVEGolem when mode != ResourceCalculator.GetGameModeOfToday():
                return FailReasons.DungeonIsClosed;
            case GameMode.PVEScarecrow or GameMode.PVEDragon or GameMode.PVEGolem:
                return player.Resources.PveDungeonCardChance > 0 ? null : FailReasons.NoEntries;
            default:
                return FailReasons.NotAllowed;
        }
    }

    private static bool HasDeck(Player player, int index) =>
        index >= 0 && index < player.Decks.Count && player.Decks[index].Characters.Exists(id => player.FindHero(id) is not null);

    public static UserGameData DataOf(Player player, int deckIndex) => new(
        player.Nickname, "", player.Resources.TrophyPoint, player.Resources.HighestTrophyPoint, isAIPlayer: false,
        [.. player.Decks[deckIndex].Characters.Select(player.FindHero).OfType<CharacterUpgradedData>()],
        player.Resources.DiceCount, AccountLevelHelper.Instance.GetAccountLevel(player.Heroes), player.ClanName, StageStars.GetStageProgress(player.Stages));

    private int MakeCode()
    {
        int code;
        do
        {
            code = random.GetRandom(LowestCode, HighestCode + 1);
        }
        while (parties.Values.Any(party => party.Code == code));

        return code;
    }
}
