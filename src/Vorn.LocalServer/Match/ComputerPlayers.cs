using ClientDataContainer;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;

namespace Vorn.LocalServer.Match;

/// <summary>Players for the places that nobody takes, about as strong as the people they play with.</summary>
internal sealed class ComputerPlayers(IRandomGenerator random)
{
    private static readonly string[] Nicknames =
    [
        "Alba", "Bram", "Cleo", "Dario", "Edda", "Falk", "Greta", "Hugo", "Inka", "Jory", "Kira", "Lior",
        "Mira", "Nils", "Odile", "Pavel", "Quinn", "Runa", "Sorin", "Tilda", "Umar", "Vesna", "Wanda", "Yuki",
    ];

    public void Fill(IReadOnlyList<List<UserGameData>> teams)
    {
        var people = teams.SelectMany(team => team).ToArray();
        var level = (int)people.SelectMany(player => player.Deck).Select(CharacterStatHelper.Instance.GetExternalLevel).DefaultIfEmpty(1).Average();
        var taken = people.Select(player => player.Nickname).ToHashSet(StringComparer.OrdinalIgnoreCase);
        foreach (var team in teams)
        {
            while (team.Count < Consts.MaxCharacterInTeam)
                team.Add(Make(people[0], level, taken));
        }
    }

    private UserGameData Make(UserGameData model, int level, HashSet<string> taken)
    {
        string nickname;
        do
        {
            nickname = Nicknames[random.GetRandom(Nicknames.Length)];
        }
        while (!taken.Add(nickname));

        var deck = RandomPicker.Instance
            .GetSomeOfCandidates(Consts.MaxChoosableCharacter, PlayableCharacterListHolder.Instance.PlayableCharacters, random)
            .ConvertAll(hero => MakeHero(hero.Id, level));
        return new UserGameData(
            nickname, "", model.Point, model.HighestPoint, isAIPlayer: true, deck, Consts.DefaultDice,
            AccountLevelHelper.Instance.GetAccountLevel(deck), "", model.StoryProgress);
    }

    private static CharacterUpgradedData MakeHero(int templateId, int level)
    {
        var pieces = CharacterStatHelper.Instance.GetTotalIncreasedExp(templateId, level);
        return new CharacterUpgradedData(templateId, pieces, pieces, CharacterStatHelper.Instance.MakeDefaultCharacterSkills(templateId) ?? []);
    }
}
