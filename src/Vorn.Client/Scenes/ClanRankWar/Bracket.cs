using System.Numerics;
using Protocol.GameWebAndClient;

namespace Vorn.Client;

/// <summary>A place in the bracket: round 0 has sixteen of them, and each further round half as many.</summary>
public readonly record struct BracketPlace(int Round, int Slot)
{
    public const int Rounds = 4;

    private static readonly float[] Columns = [388, 456, 524, 592];
    private static readonly (float Top, float Step)[] Lines = [(172, 58), (201, 116), (259, 232), (375, 0)];

    public int Slots => 16 >> Round;

    /// <summary>The one that the winner gets, as it is drawn.</summary>
    public BracketPlace Next => new(Round + 1, Slot / 2);

    /// <summary>On the screen. The first half of the clans stands on the left, and both halves meet in the middle.</summary>
    public Vector2 Position
    {
        get
        {
            var half = Slots / 2;
            var (top, step) = Lines[Round];
            return new(Slot < half ? Columns[Round] : Engine.Game.SurfaceWidth - Columns[Round], top + step * (Slot % half));
        }
    }
}

/// <summary>Each clan where it has come to, and the places that it has left behind.</summary>
public sealed record Bracket(List<(ClanData Clan, BracketPlace Place)> Clans, List<BracketPlace> Ways)
{
    /// <param name="rounds">The clans of each round that has begun, two for each match. Null where there is none. A clan goes by its name.</param>
    public static Bracket Make(params ReadOnlySpan<List<(ClanData, ClanData)>> rounds)
    {
        var clans = new List<(ClanData Clan, BracketPlace Place)>();
        var ways = new List<BracketPlace>();
        for (var round = 0; round < rounds.Length; round++)
        {
            var slots = new BracketPlace(round, 0).Slots;
            foreach (var (slot, clan) in rounds[round].SelectMany(static pair => (ClanData?[])[pair.Item1, pair.Item2]).Take(slots).Index())
            {
                if (clan is null)
                    continue;

                var before = clans.FindIndex(known => known.Clan.Name == clan.Name);
                if (before >= 0)
                {
                    ways.Add(clans[before].Place);
                    clans.RemoveAt(before);
                }

                clans.Add((clan, new BracketPlace(round, slot)));
            }
        }

        return new Bracket(clans, ways);
    }
}
