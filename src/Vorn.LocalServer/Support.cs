using Microsoft.Data.Sqlite;
using MorvelUtils.Math;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Storage;

namespace Vorn.LocalServer;

/// <summary>Whoever runs the servers is the players' support. This works beside running servers, too.</summary>
public static class Support
{
    private const int MostNames = 20;

    /// <summary>
    /// Prints a new restore code for the player, with which the account can be opened on another device. A player whose saved
    /// account is gone may not know the nickname any more: when nobody has it, this prints who was here lately.
    /// </summary>
    public static async Task<int> PrintRestoreCodeAsync(string nickname, LocalServerSettings settings, TextWriter output)
    {
        try
        {
            using var folder = await TakeFolderAsync(settings.DataFolder);
            await using var components = new Components(
                (typeof(LocalServerSettings), settings), (typeof(TimeProvider), settings.Clock), (typeof(IRandomGenerator), new RandomGenerator()),
                (typeof(DatabaseFile), new DatabaseFile(settings) { IsShared = folder is null, CanMend = false }));
            var players = components.Get<PlayerStore>();
            var code = players.Transact(() =>
            {
                if (players.FindByNickname(nickname) is not { IsComputer: false } player)
                    return null;

                var code = player.MakeRestoreCode();
                players.Save(player);
                return code;
            });
            if (code is not null)
            {
                output.WriteLine(code);
                return 0;
            }

            if (nickname.Length > 0)
                output.WriteLine($"There is no player called {nickname}.");
            var people = players.Transact(() => players.FindLatestPeople(MostNames)).ToList();
            if (people.Count == 0)
                output.WriteLine("Nobody has played here yet.");
            foreach (var player in people)
            {
                var time = TimeZoneInfo.ConvertTimeFromUtc(new DateTime(player.LastLogin), settings.Clock.LocalTimeZone);
                output.WriteLine($"{player.Nickname} was here on {time:yyyy-MM-dd}");
            }

            return 1;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or SqliteException or InvalidDataException)
        {
            Console.Error.WriteLine($"The players in {settings.DataFolder} cannot be read: {error.Message}");
            return 1;
        }
    }

    /// <summary>Null beside running servers. While they start, they may still put another file in place of the players'.</summary>
    private static async Task<ServerFolder?> TakeFolderAsync(string path)
    {
        ServerFolder? folder;
        while ((folder = ServerFolder.TryTake(path)) is null && ServerFolder.FindAddress(path) is null)
            await Task.Delay(TimeSpan.FromSeconds(0.1));
        return folder;
    }
}
