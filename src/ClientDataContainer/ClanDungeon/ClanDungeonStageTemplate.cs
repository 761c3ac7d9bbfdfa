using ClientDataContainer.Interfaces;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace ClientDataContainer;

/// <summary>A floor of the clan dungeon. Its id is the floor's number.</summary>
public sealed class ClanDungeonStageTemplate : TemplateBase, IRound
{
    private const int MapId = 1003;
    private const int FirstRoundId = 1000;

    private List<List<CEnemy>> roundEnemies = [];

    /// <summary>Shown as it stands, in every language.</summary>
    public string Name { get; set; } = "";

    /// <summary>Multiplies the stats of the floor's monsters.</summary>
    public double StageLevel { get; set; }

    /// <summary>Minutes.</summary>
    public int StageClearTime { get; set; }

    public int SecondsToClear => StageClearTime * 60;

    public int StagePointClear { get; set; }

    public int StagePointFail { get; set; }

    /// <summary>For each minute that is left.</summary>
    public int StagePointBonus { get; set; }

    public List<CRound> Round { get; set; } = [];

    public BattleType BattleType { get; set; } = BattleType.Battle3vs3M;

    public MapsTemplate MapRef { get => field ?? Invalid<MapsTemplate>(); set; }

    public override void Join()
    {
        MapRef = TemplateContainer<MapsTemplate>.FindWhileLoading(MapId);
        roundEnemies = [.. Round.Select((round, index) =>
        {
            var drops = TemplateContainer<ClanDungeonRoundProbTemplate>.FindWhileLoading(FirstRoundId + index);
            return round.Monster.ConvertAll(monster => MakeEnemy(monster, drops));
        })];
    }

    /// <summary>What a game here is worth to the player and the clan.</summary>
    /// <param name="isLeader">A won floor counts once for the team, through its leader.</param>
    /// <returns>Points for the fight, and for the minutes that were left.</returns>
    public (int Battle, int Time) GetPoints(bool isWinner, bool isLeader, int seconds)
    {
        if (!isWinner)
            return (StagePointFail, 0);

        var secondsLeft = Math.Max(0, SecondsToClear - seconds);
        var battle = secondsLeft == 0 ? StagePointFail : StagePointClear;
        return (isLeader ? battle : 0, StagePointBonus * (int)Math.Round(secondsLeft / 60.0));
    }

    /// <summary>The monsters of a round, which all games on this floor share: nobody changes them.</summary>
    public List<CEnemy> GetRoundEnemies(int round) => round >= 0 && round < roundEnemies.Count ? roundEnemies[round] : [];

    public List<ICharacterContainer> Values() => [];

    public IBoss? GetBoss() => null;

    public INpcDropInfo? GetNpcDropInfo() => null;

    private static CEnemy MakeEnemy(int monsterId, ClanDungeonRoundProbTemplate drops)
    {
        var monster = TemplateContainer<ClanDungeonMonsterTemplate>.FindWhileLoading(monsterId);
        if (monster.IsInvalid())
            Log.AssertAndError($"ClanDungeonMonsterTemplate invalid! enemy Id : {monsterId}");

        return new CEnemy
        {
            ClanDungeonMonsterTemplate = monster,
            DropProb = drops.DropProb,
            MaxDropGold = drops.DropGoldMax,
            MinDropGold = drops.DropGoldMin,
        };
    }

    public sealed class CRound
    {
        /// <summary>The ids of the monsters.</summary>
        public List<int> Monster { get; set; } = [];
    }

    /// <summary>One monster of a round.</summary>
    public sealed class CEnemy : INpcDropInfo
    {
        public int Level { get; set; } = Consts.MaxLevelInStory;

        public ClanDungeonMonsterTemplate ClanDungeonMonsterTemplate { get => field ?? Invalid<ClanDungeonMonsterTemplate>(); set; }

        public int DropProb { get; set; }

        public int MaxDropGold { get; set; }

        public int MinDropGold { get; set; }
    }
}
