using Protocol.GameWebAndClient;
using Vorn.LocalServer.Clans;
using Vorn.LocalServer.Games;
using Vorn.LocalServer.Match;

namespace Runner.Year;

/// <summary>Live games would take too long: these have only an end, which the servers count like any other.</summary>
internal static class Games
{
    public static async Task PlayDungeonAsync(Town town, Person person, bool isWinner)
    {
        var players = town.Servers.Players;
        var (data, floor, chances) = players.Transact(() =>
        {
            var player = players.Find(person.Account)!;
            return (MatchServer.DataOf(player, 0), town.Servers.Get<ClanDungeon>().FloorOf(player), player.Resources.ClanDungeonChance);
        });
        if (chances == 0)
            return;

        data.IsTeamLeader = true;
        var results = town.Servers.Get<GameResults>();
        var game = new LiveGame(
            town.Clock.GetUtcNow().UtcTicks, GameMode.PVEClanDungeon, floor, [data], [], new LiveGameSettings { JoinWait = TimeSpan.Zero }, results, town.Clock, town.Luck, static _ => { });
        results.Write(game, [new GamePlayer(data, isBlue: true)], isWinner, clearedRounds: 0, elapsedSeconds: 60);
        var points = (await person.AskAsync(town, new LoadClanDungeonMyRank())).MyRank.Point;
        Difference.Unless(points > person.DungeonPoints, $"{person.Nickname} has more than {person.DungeonPoints} points after a game", points);
        person.DungeonPoints = points;
    }
}
