/*
 * Creates the computer players and their clans, and later moves their scores on as if they had
 * played. MoveIn saves the clans before the residents, because MakeResident looks up a clan by its
 * name; it passes over what exists, so it can run again. Play takes a third of the residents for
 * each day and makes up for the days between. A resident is known by its index: account, starting
 * strength and clan role follow from the position in Nicknames. Neither MoveIn nor Play opens a
 * transaction, so the caller has to run them inside PlayerStore.Transact.
 */
using ClientDataContainer;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Clans;
using Vorn.LocalServer.Players;

namespace Vorn.LocalServer.Residents;

/// <summary>
/// The residents: computer players who are stored like all others and may do what others may. So every feature that
/// lives from other people works for somebody who plays alone, and real players take their places beside them.
/// </summary>
internal sealed class Population(PlayerStore players, ClanStore clans, ClanRegister register, IRandomGenerator random, TimeProvider clock, LocalServerSettings settings)
{
    /// <summary>
    /// The nickname from the table follows, so Find needs no stored list of residents. Renaming an
    /// entry of Nicknames therefore makes a new resident, and Play no longer visits the old one.
    /// </summary>
    private const string AccountPrefix = "computer/";
    private const int MembersOfClan = 5;
    /// <summary>
    /// Reached at strength 1, before the random extra, and only when a resident is made: PlayDay
    /// can carry trophies on up to Consts.MaxTrophyPoint.
    /// </summary>
    private const int StrongestTrophies = 3600;
    private const int StrongestPveRecord = 45;
    private const int StrongestDungeonRecord = 14;
    /// <summary>
    /// Splits the residents into so many groups and is also the number of days each plays at a
    /// visit, so changing it leaves the pace per day as it is.
    /// </summary>
    private const int DaysBetweenVisits = 3;
    private const int MostTrophiesADay = 40;
    private const int TrophiesPerWin = 20;
    private const int MostClanPointsADay = 60;
    private const int MostDungeonPointsADay = 250;
    private const int LeastTournamentPointsADay = 5;
    private const int MostTournamentPointsADay = 28;

    /// <summary>
    /// All 16 clans need 16 * (5 + 1) = 96 residents, exactly as many as there are nicknames. One
    /// more clan name needs six more nicknames, or Nicknames[i] runs past its end.
    /// </summary>
    private static readonly string[] ClanNames =
    [
        "MoonFoxes", "TeapotClub", "OddSocks", "SoupGuild", "LostMaps", "NapKnights", "GoblinPals", "RainyDays",
        "Bookends", "LateLunch", "TinyDragons", "PaperCrowns", "MuddyBoots", "SecondTea", "NightOwls", "Breadcrumbs",
    ];

    // The first ones are the strongest. Who comes after the clans are full has none yet.
    private static readonly string[] Nicknames =
    [
        "Ada", "Akira", "Amir", "Anouk", "Arlo", "Asta", "Aya", "Basil", "Bea", "Beppo", "Birgit", "Boris", "Bruno", "Calla", "Carlo", "Celia",
        "Chiyo", "Cora", "Dagny", "Dina", "Dora", "Duman", "Ebba", "Eitan", "Elif", "Emil", "Enzo", "Esme", "Ezra", "Fadi", "Faye", "Finn",
        "Flora", "Frida", "Gaia", "Gino", "Goran", "Gwen", "Hana", "Hedda", "Hiro", "Ibo", "Ida", "Igor", "Ines", "Iris", "Ivo", "Jana",
        "Jasper", "Jin", "Juno", "Kaito", "Karim", "Katya", "Kenji", "Lars", "Lea", "Leif", "Lena", "Levi", "Lola", "Luca", "Luna", "Maeve",
        "Mako", "Malik", "Marlo", "Mateo", "Mei", "Milo", "Mina", "Nadia", "Naoki", "Nell", "Nico", "Noor", "Olga", "Omar", "Oona", "Otto",
        "Paula", "Pia", "Pim", "Rafi", "Rhea", "Rosa", "Sami", "Selin", "Sora", "Sven", "Tariq", "Tessa", "Theo", "Tove", "Uma", "Yara",
    ];

    private readonly string[] clanNames = ClanNames[..Math.Min(settings.ResidentClans, ClanNames.Length)];

    /// <summary>Null for a name that was taken before the residents came.</summary>
    public Player? Find(int index) => players.Find(AccountOf(index));

    /// <summary>The members of the clans, and one for each who has none yet.</summary>
    public int Count => clanNames.Length * (MembersOfClan + 1);

    /// <summary>On the first day.</summary>
    public void MoveIn()
    {
        if (!settings.HasResidents)
            return;

        for (var i = 0; i < clanNames.Length; i++)
        {
            if (clans.Find(clanNames[i]) is null)
            {
                clans.Save(new Clan
                {
                    Name = clanNames[i],
                    MarkIndex = i % Consts.MaxClanIndex,
                    Exp = (clanNames.Length - i) * 3000,
                    AutoJoin = i % 3 != 0,
                    CreatedTime = clock.GetUtcNow().AddDays(-100 - i).UtcTicks,
                });
            }
        }

        for (var i = 0; i < Count; i++)
        {
            // The name may belong to the resident from an earlier run, or to a person. In the
            // second case the place stays empty: Find gives null for this index, and Play passes
            // over it.
            if (players.FindByNickname(Nicknames[i]) is null)
                players.Add(MakeResident(i));
        }
    }

    private Player MakeResident(int index)
    {
        // Runs from 1 for index 0 down to 1 / Count for the last; of 96, index 48 gets 0.5.
        // Without the cast, integer division would give everybody 1.
        var strength = 1 - ((double)index / Count);
        var heroes = MakeHeroes(strength);
        // Squared, so that high trophies are rare: strength 0.5 starts at 3600 * 0.25 = 900
        // instead of 1800, plus 0 to 39.
        var trophies = (int)(StrongestTrophies * strength * strength) + random.GetRandom(MostTrophiesADay);
        var resident = new Player
        {
            AccountName = AccountOf(index),
            AccountCode = AccountOf(index), // no restore code begins like this
            Nickname = Nicknames[index],
            IsComputer = true,
            LastLogin = MakeLoginTime(),
            FirstHeroId = heroes[0].TemplateId,
            Heroes = heroes,
            Decks = [new DeckInfo { Characters = [.. heroes.Take(Consts.MaxChoosableCharacter).Select(hero => hero.TemplateId)] }],
            Tournament = { Point = random.GetRandom(LeastTournamentPointsADay, MostTournamentPointsADay + 1) },
            SoloArenaPoint = 600 + (int)(1200 * strength),
            Resources = new UserData
            {
                TrophyPoint = trophies,
                HighestTrophyPoint = trophies + random.GetRandom(MostTrophiesADay),
                HighestPveRecord = 1 + (int)(StrongestPveRecord * strength) + random.GetRandom(4),
                HighestPveScarecrowRecord = DungeonRecord(),
                HighestPveDragonRecord = DungeonRecord(),
                HighestPveGolemRecord = DungeonRecord(),
                DiceCount = Consts.DefaultDice,
            },
        };

        // Has to wait for the initializer, as the wins are worked out from HighestTrophyPoint.
        CountWins(resident);

        // One strong and one weak member in each clan, so that there is an opponent for everybody everywhere.
        if (index < clanNames.Length * MembersOfClan && clans.Find(clanNames[index % clanNames.Length]) is { } clan)
        {
            // With 16 clans, indexes 0 to 15 lead, 16 to 31 are elders, 32 to 79 are members, and
            // 80 to 95 stay without a clan. Join goes before ClanDungeon.Add, which is passed
            // resident.ClanName.
            register.Join(clan, resident, (index / clanNames.Length) switch { 0 => ClanClass.Leader, 1 => ClanClass.Elder, _ => ClanClass.Member });
            resident.ClanTotalPoint = (int)(strength * 2000);
            ClanDungeon.Add(resident, resident.ClanName, random.GetRandom(MostDungeonPointsADay));
        }

        return resident;

        int DungeonRecord() => 1 + (int)(StrongestDungeonRecord * strength) + random.GetRandom(3);
    }

    private List<CharacterUpgradedData> MakeHeroes(double strength)
    {
        var level = 1 + (int)(strength * (Consts.MaxCurrentExternalLevel - 1));
        // Between one and two full decks of heroes, so that the weakest resident can still fill
        // the deck made from the first of them.
        var count = Consts.MaxChoosableCharacter + (int)(strength * Consts.MaxChoosableCharacter);
        return RandomPicker.Instance.GetSomeOfCandidates(count, PlayableCharacterListHolder.Instance.PlayableCharacters, random).ConvertAll(hero =>
        {
            // Up to two levels below the resident's own, so the heroes of one resident differ, but
            // not below level 1.
            var pieces = CharacterStatHelper.Instance.GetTotalIncreasedExp(hero.Id, Math.Max(1, level - random.GetRandom(3)));
            return new CharacterUpgradedData(hero.Id, pieces, pieces, CharacterStatHelper.Instance.MakeDefaultCharacterSkills(hero.Id) ?? []);
        });
    }

    /// <summary>On each later day some of them come, and play for all the days since the last time.</summary>
    public void Play(DateTime day)
    {
        // The day number modulo 3 is the first index: remainder 1 takes 1, 4, 7 and so on, the
        // next day 2, 5, 8. Three days in a row reach each index once.
        for (var i = (int)(day.Ticks / TimeSpan.TicksPerDay % DaysBetweenVisits); i < Count; i += DaysBetweenVisits)
        {
            if (Find(i) is not { } resident)
                continue;

            resident.LastLogin = MakeLoginTime();
            for (var played = 0; played < DaysBetweenVisits; played++)
                PlayDay(resident);
            // The clan points of all three days in one go, 0 to 179. Save follows last, so that it
            // covers every change of the visit.
            register.GivePoints(resident, random.GetRandom(DaysBetweenVisits * MostClanPointsADay), new Rewards());
            players.Save(resident);
        }
    }

    private void PlayDay(Player resident)
    {
        var records = resident.Resources;
        records.TrophyPoint = Math.Clamp(records.TrophyPoint + random.GetRandom(-MostTrophiesADay, MostTrophiesADay + 1), 0, Consts.MaxTrophyPoint);
        // The record only rises, and so do the wins derived from it; that is why it is updated
        // before CountWins.
        records.HighestTrophyPoint = Math.Max(records.HighestTrophyPoint, records.TrophyPoint);
        CountWins(resident);
        if (resident.ClanName.Length > 0)
            ClanDungeon.Add(resident, resident.ClanName, random.GetRandom(MostDungeonPointsADay));
        resident.Tournament.Point += random.GetRandom(LeastTournamentPointsADay, MostTournamentPointsADay + 1);
    }

    /// <summary>Their games are played nowhere, but whoever has trophies has won some.</summary>
    private static void CountWins(Player resident) => resident.ArenaWins = resident.Resources.HighestTrophyPoint / TrophiesPerWin;

    /// <summary>
    /// At most 599 minutes before the present time, whatever day Play was given.
    /// </summary>
    private long MakeLoginTime() => clock.GetUtcNow().AddMinutes(-random.GetRandom(600)).UtcTicks;

    private static string AccountOf(int index) => AccountPrefix + Nicknames[index];
}
