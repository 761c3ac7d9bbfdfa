using GameContents.Battle.Units;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;

namespace Vorn.LocalServer.Games;

/// <summary>Sees the moments in which players of a game would show what they feel. Computer players do so now and then, too.</summary>
internal sealed class Feelings(IRandomGenerator random)
{
    private const int AllChances = 10000;

    private readonly List<(Unit Hero, Consts.EmoticonProbability Moment)> moments = [];

    public void Add(Unit hero, Consts.EmoticonProbability moment) => moments.Add((hero, moment));

    /// <summary>What the heroes felt since the last call; each of them shows one feeling at most.</summary>
    public IEnumerable<(string Nickname, Consts.EmoticonIndex Emoticon)> Take()
    {
        var shown = new List<(string, Consts.EmoticonIndex)>();
        foreach (var (hero, moment) in moments)
        {
            var (chance, emoticons) = Consts.AIEmoticonProbability[moment];
            if (!hero.IsNpc && random.GetRandom(AllChances) < chance && !shown.Exists(other => other.Item1 == hero.Nickname))
                shown.Add((hero.Nickname, Pick(emoticons)));
        }

        moments.Clear();
        return shown;
    }

    private Consts.EmoticonIndex Pick((int Weight, Consts.EmoticonIndex Emoticon)[] emoticons)
    {
        var roll = random.GetRandom(emoticons.Sum(static entry => entry.Weight));
        foreach (var (weight, emoticon) in emoticons)
        {
            roll -= weight;
            if (roll < 0)
                return emoticon;
        }

        return emoticons[^1].Emoticon;
    }
}
