using System.Globalization;
using ClientDataContainer;
using GameContents.Battle;
using GameContents.Battle.Controller;
using GameContents.Battle.Items;
using GameContents.Battle.Party;
using GameContents.Battle.Skills;
using GameContents.Data;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>
/// Starts a game against the computer, or a single battle to be watched, without a server and without a login. The same heroes
/// and seed always give the same one.
/// </summary>
/// <param name="Mode">None for a single battle, else a game of rounds.</param>
[ProgramWide]
public sealed record BattleLauncher(int[] Blue, int[] Red, int Seed, bool IsDoubleSpeed, GameMode? Mode)
{
    public const string Usage = """
        --blue 1001,1014,1003   heroes on the left, the player's own first
        --red 1007,1016,1011    heroes on the right
        --seed N                another course of the same battle
        --speed 1|2             2 is the higher speed
        --mode NAME             another game than PVP, such as PVE, or "single" for one battle to watch
        """;

    private const int Map = 1000;

    private static readonly int[] DefaultBlue = [1001, 1014, 1003];
    private static readonly int[] DefaultRed = [1007, 1016, 1011];

    /// <summary>One battle to watch, without a game around it.</summary>
    public static BattleLauncher Single { get; } = new(DefaultBlue, DefaultRed, 7, IsDoubleSpeed: false, Mode: null);

    /// <summary>Who only watches has no account whose results count and no lobby to go back to, so one battle follows the other.</summary>
    public static BattleLauncher? Watched { get; internal set; }

    /// <summary>None when they make no sense.</summary>
    /// <param name="arguments">Name and value of each.</param>
    public static BattleLauncher? Parse(IReadOnlyDictionary<string, string> arguments)
    {
        var launcher = Single with { Mode = GameMode.PVP };
        foreach (var (name, value) in arguments)
        {
            var next = name switch
            {
                "blue" when ParseHeroes(value) is { } heroes => launcher with { Blue = heroes },
                "red" when ParseHeroes(value) is { } heroes => launcher with { Red = heroes },
                "seed" when int.TryParse(value, CultureInfo.InvariantCulture, out var seed) => launcher with { Seed = seed },
                "speed" when value is "1" or "2" => launcher with { IsDoubleSpeed = value == "2" },
                "mode" when value.Equals(nameof(Single), StringComparison.OrdinalIgnoreCase) => launcher with { Mode = null },
                "mode" when Enum.TryParse<GameMode>(value, ignoreCase: true, out var mode) && IsPlayedHere(mode) => launcher with { Mode = mode },
                _ => null,
            };
            if (next is null)
                return null;
            launcher = next;
        }

        return launcher;
    }

    /// <summary>Battles of stored decks are no games of rounds.</summary>
    private static bool IsPlayedHere(GameMode mode) => mode is >= GameMode.PVP and <= GameMode.PVEClanDungeon and not GameMode.PVPAutoSetting;

    private static int[]? ParseHeroes(string text)
    {
        var heroes = text.Split(',', StringSplitOptions.RemoveEmptyEntries)
            .Select(static part => int.TryParse(part, CultureInfo.InvariantCulture, out var id) ? id : -1)
            .ToArray();
        return heroes.Length is > 0 and <= Battle.MaxUnitsInParty && !heroes.Contains(-1) ? heroes : null;
    }

    public async Task LaunchAsync()
    {
        await Task.Run(JsonLoader.InitializeJsonData);
        ApplicationManager.Instance.SetLanguage();
        Launch();
    }

    /// <summary>The game data must be there.</summary>
    public void Launch()
    {
        Watched = this;
        Prepare();
        UserInfo.Instance.LocalUserData.DoubleSpeed = IsDoubleSpeed;
        JinterSceneManager.LoadScene(SceneType.BattleScene);
    }

    public void LaunchNext()
    {
        BattleManager.Instance.EndBattle();
        BattleAssetData.ResultBattleDataClear();
        (this with { Seed = Seed + 1, IsDoubleSpeed = UserInfo.Instance.LocalUserData.DoubleSpeed }).Launch();
    }

    /// <summary>Puts the battle, or the game, into the session.</summary>
    public void Prepare()
    {
        if (Mode is { } mode)
            StartGame(mode);
        else
            StartBattle();
    }

    private void StartBattle()
    {
        var session = BattleManager.Instance;
        session.DeleteGameManager();
        session.SkillLevelUpController = null;
        var random = new RandomGeneratorByFixedSeed(Seed);
        var names = new HeroNames();
        var blue = Array.ConvertAll(Blue, Make);
        blue[0].SetPlayingCharacter();
        session.StartLocalBattle(
            new PartyMakingInfo(Consts.TeamType.Blue, blue), new PartyMakingInfo(Consts.TeamType.Red, Array.ConvertAll(Red, Make)),
            new ItemPool(new RandomGeneratorByFixedSeed(Seed), []), TemplateContainer<MapsTemplate>.Find(Map), Seed);

        CharacterDataForBattle Make(int heroId)
        {
            var player = LocalPlayers.Make(names.Next(heroId), heroId, gold: 0, new SeededSkillLevelUpController(random), new AIItemController(), knowsAllSkills: true);
            player.InitialXOffset = 1; // in front, so that it comes to blows at once
            return player;
        }
    }

    private void StartGame(GameMode mode)
    {
        var names = new HeroNames();
        BattleManager.Instance.NicknameLocal = names.Next(Blue[0]);
        CharacterDataForBattle[] blue = [LocalPlayers.MakePlayingHero(Blue[0], Consts.StartingGold), .. Blue.Skip(1).Select(MakeComputer)];
        var red = GameManager.IsPVPGame(mode) ? Array.ConvertAll(Red, MakeComputer) : [];
        var stage = mode switch
        {
            GameMode.PVEStory => 1003,
            GameMode.PVEClanDungeon => 1001,
            _ => -1,
        };
        var game = new GameManager(
            mode, Seed, new PartyMakingInfo(Consts.TeamType.Blue, blue), new PartyMakingInfo(Consts.TeamType.Red, red),
            BattleManager.Instance.CreateUnitEventHandler, isClientBattle: true, NetworkType.Local, stage, TimeControl.Stopwatch);
        game.SetGameStartTicks(TimeControl.Stopwatch.GetLocalNow().Ticks);
        BattleManager.Instance.SetGameManager(game);

        CharacterDataForBattle MakeComputer(int heroId) => LocalPlayers.MakeComputer(names.Next(heroId), heroId);
    }

    /// <summary>Nobody has an account here, so all are called after their heroes.</summary>
    private sealed class HeroNames
    {
        private readonly HashSet<string> taken = [];

        public string Next(int heroId)
        {
            var hero = TemplateContainer<CharactersTemplate>.Find(heroId).NameRef.Get();
            var name = hero;
            for (var number = 2; !taken.Add(name); number++)
                name = $"{hero} {number}";
            return name;
        }
    }

    /// <summary>Computer players learn by chance; here the chance hangs on the battle's seed.</summary>
    private sealed class SeededSkillLevelUpController(RandomGeneratorByFixedSeed random) : ISkillLevelUpController
    {
        private int selected = -1;

        public void AskLevelUp(List<Skill> candidates)
        {
            if (candidates.Count > 0)
                selected = candidates[random.GetRandom(candidates.Count)].GetTemplateId();
        }

        public int GetLevelUpSkill(int turn) => selected;

        public void ResetLevelUpSkill(int skill, int turn) => selected = -1;

        public void SetLevelUpSkill(int skill, int turn) => selected = skill;

        public bool IsChoosingSkill() => false;
    }
}
