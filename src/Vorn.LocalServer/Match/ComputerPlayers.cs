/*
 * Makes computer players for the free places in teams. Fill goes through the teams and calls
 * MakeFor for each free place, which takes its measure from everybody present and builds a deck
 * with MakeHero.
 */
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
        foreach (var team in teams)
        {
            // The list is built anew for each place, across all teams, so a name given a moment
            // ago counts as taken. At least one player must be there already.
            while (team.Count < Consts.MaxCharacterInTeam)
                team.Add(MakeFor([.. teams.SelectMany(static team => team)]));
        }
    }

    /// <param name="others">All who are there so far, a person first.</param>
    public UserGameData MakeFor(IReadOnlyList<UserGameData> others)
    {
        var model = others[0];
        // The average over all cards of all decks, cut to a whole number: levels 7, 8 and 8 give
        // 7.
        var level = (int)others.SelectMany(static player => player.Deck).Average(CharacterStatHelper.Instance.GetExternalLevel);
        var taken = others.Select(static player => player.Nickname).ToHashSet(StringComparer.OrdinalIgnoreCase);
        string nickname;
        // Add fails for a taken name, whatever its case, and another is drawn. This ends only
        // while one of the 24 names is free.
        do
        {
            nickname = Nicknames[random.GetRandom(Nicknames.Length)];
        }
        while (!taken.Add(nickname));

        var deck = RandomPicker.Instance
            .GetSomeOfCandidates(Consts.MaxChoosableCharacter, PlayableCharacterListHolder.Instance.PlayableCharacters, random)
            .ConvertAll(hero => MakeHero(hero.Id, level));
        // Points and story progress are copied from the first player, but the account level
        // follows from the new deck.
        return new UserGameData(
            nickname, "", model.Point, model.HighestPoint, isAIPlayer: true, deck, Consts.DefaultDice,
            AccountLevelHelper.Instance.GetAccountLevel(deck), "", model.StoryProgress);
    }

    private static CharacterUpgradedData MakeHero(int templateId, int level)
    {
        // Turns the level back into the total experience it takes, as the card stores that and not
        // the level.
        var pieces = CharacterStatHelper.Instance.GetTotalIncreasedExp(templateId, level);
        return new CharacterUpgradedData(templateId, pieces, pieces, CharacterStatHelper.Instance.MakeDefaultCharacterSkills(templateId) ?? []);
    }
}
