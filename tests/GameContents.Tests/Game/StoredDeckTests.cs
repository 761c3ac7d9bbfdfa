/*
 * Plays the same thirty seeded matches between two stored decks in Korean and then twice in
 * English, and expects equal results, so that neither the language of the process nor earlier
 * matches may influence StoredDeckMatch.
 */
using ClientDataContainer;
using GameContents.StoredDecks;
using Protocol.GameWebAndClient;
using Vorn.Client;

namespace GameContents.Tests.Game;

[Collection("The language of the process")]
public sealed class StoredDeckTests
{
    /// <summary>The server repeats battles of clients that speak other languages, and its own copies of the decks must not wear out.</summary>
    [Fact]
    public void A_match_ends_alike_wherever_and_however_often_it_is_fought()
    {
        JsonLoader.InitializeJsonData();
        var language = StringsTemplate.GetLanguageType();
        // Both decks are made once, after the tables are loaded, and serve all 90 matches, so a
        // match that changed them could show in a later pass.
        var (ours, theirs) = (MakeDeck(0), MakeDeck(6));
        var results = new List<List<BattleResult>>();
        foreach (var spoken in (LanguageType[])[LanguageType.Korean, LanguageType.English, LanguageType.English])
        {
            StringsTemplate.SetLanguageType(spoken);
            results.Add([.. Enumerable.Range(0, 30).Select(seed => StoredDeckMatch.Play(seed, ours, theirs))]);
        }

        // Put back before the assertions, since a failed one would otherwise leave the process
        // with another language.
        StringsTemplate.SetLanguageType(language);
        Assert.Equal(results[0], results[1]);
        Assert.Equal(results[0], results[2]);
        // If the seeds made no difference, the comparisons above would prove little.
        Assert.Equal(3, results[0].Distinct().Count());
    }

    /// <summary>
    /// Takes heroes in list order from firstHero on. The same number picks the tier three item that
    /// each hero of the deck carries.
    /// </summary>
    private static ClanWarUserData MakeDeck(int firstHero) => new()
    {
        Nickname = "player" + firstHero,
        AccountLevel = 5,
        Deck = PlayableCharacterListHolder.Instance.PlayableCharacters.Skip(firstHero).Take(StoredDeck.Heroes).Select(hero => new AutoSettingCharacterData
        {
            TemplateId = hero.Id,
            Skills = CharacterStatHelper.Instance.MakeDefaultCharacterSkills(hero.Id)!.FindAll(skill => skill.Equipped),
            ItemDatas = [new AutoSettingItemData { ItemData = new ItemData(-1, ItemListCacher.Instance.ItemToTierMap[ItemTier.Three][firstHero].Id) }],
        }).ToList(),
    };
}
