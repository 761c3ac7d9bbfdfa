/*
 * Builds a unit from its template, saved progress and items, and holds the state that its stats,
 * turns and summons work on. The constructor runs in layers: plain fields first, then the external
 * stats, then the skills, and last the holders for buffs, HP and abnormal states, whose starting
 * values are computed from all that came before. Afterwards the party has to take the unit in
 * before SetUnitInfos and the index lookups make sense. While the battle runs, skills and
 * controllers change the unit through the small setters, and events go out through Raise. For the
 * next round, MakeCharacterVariableForNextBattle, GetStatEvents and GetNextRoundInitialX give what
 * is carried over.
 */
using ClientDataContainer;
using ClientDataContainer.Interfaces;
using GameContents.Battle.ContinuousStates;
using GameContents.Battle.Controller;
using GameContents.Battle.EventHandlers;
using GameContents.Battle.Items;
using GameContents.Battle.Maps;
using GameContents.Battle.Skills;
using GameContents.Data;
using MorvelUtils.Log;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Units;

/// <summary>One hero or monster for the length of one battle. The next round's battle builds a new one from what this one leaves.</summary>
public partial class Unit
{
    /// <summary>The level of a skill that the hero has not learned yet.</summary>
    public const int UnacquiredSkillLevelExpression = -1;

    /// <summary>
    /// From this count on, SetFirstWishGivableCount no longer changes the WishItemGiven event.
    /// </summary>
    private const int FirstWishGivenMeaningCount = 10;
    /// <summary>
    /// A full action gauge; speed is measured against it in points per second.
    /// </summary>
    private const double GaugeMax = 100;

    /// <summary>
    /// Null for a unit that is built outside a battle. The mode checks such as IsPVP allow for
    /// this, while GetRound, the random draws and the events need a battle.
    /// </summary>
    private readonly Battle battle;
    private readonly Party.Party party;
    private readonly CharactersTemplate template;
    private readonly UnitStats stats;
    private readonly SkillSet characterSkillSet = new();
    private readonly IUnitEventHandler eventHandler;
    private readonly BuffHolder buffHolder;
    private readonly AbnormalStateHolder abnormalStateHolder;

    /// <summary>At level 1, with everything that is settled before the battle: growth, skins, account, special trades.</summary>
    private readonly BaseStats externalStats;
    /// <summary>
    /// What one level of this game adds; Grown multiplies it by the levels above the first.
    /// </summary>
    private readonly BaseStats levelUpStats;
    private readonly BaseStats skinStats = new();

    private readonly int npcLevel;
    private readonly INpcDropInfo? npcDropInfo;
    private readonly StagesEnemiesTemplate.CBoss? storyDropInfo;
    private readonly ExternalOtherData? externalOtherData;
    private readonly int externalIncreasedExp;
    private readonly int externalLevel;
    /// <summary>
    /// Stays at 1 for monsters outside the story, for which the constructor does not take over the
    /// argument.
    /// </summary>
    private readonly int accountLevel = 1;
    private readonly List<RaceType> races;
    private readonly List<MaterialType> materials;
    private readonly bool isAiUser;
    private readonly int equippedSkinTemplateId;
    private readonly List<Skin> skins;
    /// <summary>
    /// The list in which GetFightSkillIndex searches. It can differ from the character template for
    /// clan dungeon monsters.
    /// </summary>
    private readonly IUnitSkills templateUnitSkill;

    // Streams of their own, so that these draws never shift the battle's. Few units draw from all of them.
    private RandomGeneratorByFixedSeed? randomGeneratorForOnlySkillLevelUpCandidate;
    private RandomGeneratorByFixedSeed? randomGeneratorForOnlyCombineItem;
    private RandomGeneratorByFixedSeed? randomGeneratorForPrecalculation;

    // Few types at most, in the order in which they were first counted.
    private readonly List<(StatEventType Event, int Count)> statEvents;
    /// <summary>
    /// The gain per event, by type. Only types that were given a stat are here, while statEvents
    /// counts the others as well.
    /// </summary>
    private readonly List<(StatEventType Event, IUnitBaseStats Stats)> statEventBaseStats = [];

    private int exp;
    /// <summary>
    /// Carried into the next battle as LevelUpPoint.
    /// </summary>
    private int stackedLevelUpPoint;
    private int nextRoundXOffset;
    private bool isBlocking;
    private bool isAiFinished;
    private bool isSummonUnit;
    private bool longCooltimeFirst;
    /// <summary>
    /// Percentage of the unit's gold that is added to both defences, after all other steps.
    /// </summary>
    private int defenceBonusPercentageFromGold;
    private int savingRateFromGoldAttack;
    private int refreshCostReducedPercentage;
    private int monsterDropGoldIncreasedPercentage;
    /// <summary>
    /// The unit that caused the percentage above; set together with it.
    /// </summary>
    private Unit? monsterDropGoldIncreasedBy;
    private int specialTradeReducedPercentage;

    public Unit(
        string nickname, bool isNpc, CharactersTemplate template, Battle? battle, Party.Party party, Position initialPosition,
        IActionController actionController, ISkillLevelUpController? skillLevelUpController, IItemController itemController,
        IUnitEventHandler unitEventHandler, ItemInfoForBattle gearInfo, bool isAlly, List<RaceType> races, List<MaterialType> materials,
        int externalIncreasedExp, List<CharacterSkill> characterSkills, int exp, List<int> skillLevels, int npcLevel, INpcDropInfo? npcDropInfo,
        bool isAiUser, int accountLevel, List<(StatEventType Event, int Count)> statEvents, int equippedSkinTemplateId, List<Skin> skins,
        int levelUpPoint, string? clanName, StagesEnemiesTemplate.CBoss? dropInfo, ExternalOtherData? externalOtherData)
    {
        Position = initialPosition;
        nextRoundXOffset = initialPosition.GetX() is 1 or 3 ? 1 : 0; // one cell in front of its side's start

        this.isAiUser = isAiUser;
        IsNpc = isNpc;
        this.npcLevel = npcLevel;
        this.npcDropInfo = npcDropInfo;
        this.races = races;
        this.materials = materials;
        Nickname = nickname;
        this.party = party;
        // Has to be set before the first mode check further down, because those read the field.
        // With null they all answer false.
        this.battle = battle!;
        ActionController = actionController;
        SkillLevelUpController = skillLevelUpController;
        ItemController = itemController;
        ItemInfo = gearInfo;
        // The items learn their owner before any stat is computed from them below.
        gearInfo.SetMaster(this);
        if (IsAutoSetting())
            gearInfo.CreatePriceHolderForAutoSetting();
        else if (IsClanDungeon())
            gearInfo.CreatePriceHolderForClanDungeon();

        this.template = template;
        eventHandler = unitEventHandler;
        eventHandler.SetOwner(this);
        this.equippedSkinTemplateId = equippedSkinTemplateId;
        this.skins = skins;
        // A copy, so counting in this battle does not change the caller's list. The races,
        // materials and skins are kept as passed in.
        this.statEvents = [.. statEvents];
        Direction = isAlly ? Direction.Right : Direction.Left;
        IsAlly = isAlly;
        this.exp = exp;
        this.externalIncreasedExp = externalIncreasedExp;
        this.externalOtherData = externalOtherData;

        levelUpStats = new BaseStats(template.LevelUp);
        externalStats = new BaseStats(template.Base);
        templateUnitSkill = template;
        // Players' heroes, and in the story the monsters too, get growth and the account bonus. A
        // clan dungeon monster may take its numbers from its own template instead; other monsters
        // keep the plain template base.
        if (!isNpc || IsStory())
        {
            // Reads the template, the skins and the external experience, which therefore have to
            // be set above. The skills are made only further down, so they are not in this record
            // yet.
            externalLevel = CharacterStatHelper.Instance.GetExternalLevel(MakeMinimumCharacterUpgradedData());
            // A level without a growth entry leaves the base as it is.
            if (CharacterStatHelper.Instance.GetStatByExternalLevel(template.Id, externalLevel) is { } growth)
                externalStats.Add(growth);
            this.accountLevel = accountLevel;
            externalStats.Add(AccountLevelHelper.Instance.GetStatByAccountLevel(accountLevel));
        }
        else if (IsClanDungeon() && externalOtherData?.ClanDungeonMonsterTemplate is { } monster)
        {
            templateUnitSkill = monster;
            // Replaces the base stats entirely instead of adding to them. The gain per level stays
            // that of the character template, and so do the move skills.
            externalStats = new BaseStats(monster, externalOtherData.Magnification);
        }

        // Every skin that the hero owns counts, worn or not.
        foreach (var skin in skins)
            skinStats.Add(TemplateContainer<SkinsTemplate>.Find(skin.TemplateId).Stat);
        // Comes after the branch above, because a replaced externalStats would lose whatever was
        // added earlier.
        externalStats.Add(skinStats);
        AddSpecialTrades();

        // The holders and stats below do not exist yet, so nothing that runs while the skills are
        // made may ask for HP, buffs or states.
        MakeSkills(template.MoveSkillConditionalRef, GetEquippedSkills(characterSkills), skillLevels);
        // Must come before the next line: GetMaxHp passes its result through buffHolder. The
        // external stats, exp and stat events have to be complete by then too.
        buffHolder = new BuffHolder(this.battle, GetEventHandler);
        // Gets the present maximum as a number and also the method itself, because the maximum
        // changes with level, items and buffs.
        stats = new UnitStats(GetMaxHp(gearInfo), GaugeMax, GetMaxHp);
        abnormalStateHolder = new AbnormalStateHolder(this.battle, GetEventHandler);
        itemController.SetOwner(this);

        // No turn has been taken yet, so the gauge starts to fill with the speed at the beginning
        // of the battle.
        previousTurnSpeed = GetSpeed(gearInfo);
        stackedLevelUpPoint = levelUpPoint;
        ClanName = clanName ?? "";
        storyDropInfo = dropInfo;
    }

    public string ClanName { get; }

    /// <summary>The owning player's; a monster goes by the name of its kind.</summary>
    public string Nickname { get; }

    public bool IsAlly { get; }

    /// <summary>A monster that belongs to no player.</summary>
    public bool IsNpc { get; }

    public ItemInfoForBattle ItemInfo { get; }

    public Direction Direction { get; set; }

    public IActionController ActionController { get; }

    public ISkillLevelUpController? SkillLevelUpController { get; set; }

    public IItemController ItemController { get; set; }

    public Position Position { get; set; }

    public Battle Battle => battle;

    /// <summary>
    /// The lookup does not name a unit, so heroes and monsters get the bonuses alike. They join the
    /// external stats, so levels, items and buffs build on them.
    /// </summary>
    private void AddSpecialTrades()
    {
        if (battle is null)
            return;

        externalStats.Speed += battle.GetAdditionalStatOfSpecialTrade(SpecialTradeType.ThreeRoundSpeedUp);
        externalStats.PhysicalAttack += battle.GetAdditionalStatOfSpecialTrade(SpecialTradeType.ThreeRoundPhysicalAttackUp);
        externalStats.MagicalAttack += battle.GetAdditionalStatOfSpecialTrade(SpecialTradeType.ThreeRoundMagicalAttackUp);
        externalStats.PhysicalDefence += battle.GetAdditionalStatOfSpecialTrade(SpecialTradeType.ThreeRoundPhysicalDefenceUp);
        externalStats.MagicalDefence += battle.GetAdditionalStatOfSpecialTrade(SpecialTradeType.ThreeRoundMagicalDefenceUp);
        externalStats.Hp += battle.GetAdditionalStatOfSpecialTrade(SpecialTradeType.ThreeRoundHpUp);
        externalStats.EffectAccuracy += battle.GetAdditionalStatOfSpecialTrade(SpecialTradeType.ThreeRoundEffectAccuracyUp);
        externalStats.EffectResistance += battle.GetAdditionalStatOfSpecialTrade(SpecialTradeType.ThreeRoundEffectResistanceUp);
    }

    /// <summary>
    /// Keeps the order of the given list, which matters because MakeSkills assigns the levels by
    /// position. Unequipped skills are passed over; an invalid template is logged but kept, and
    /// MakeSkills filters it out.
    /// </summary>
    private static List<SkillsTemplate> GetEquippedSkills(List<CharacterSkill> characterSkills)
    {
        var equipped = new List<SkillsTemplate>();
        foreach (var skill in characterSkills)
        {
            if (!skill.Equipped)
                continue;

            var skillTemplate = TemplateContainer<SkillsTemplate>.Find(skill.TemplateId);
            if (skillTemplate.IsInvalid())
                Log.AssertAndError($"invalid skill template {skill.TemplateId}");
            equipped.Add(skillTemplate);
        }

        if (equipped.Count is 0 or > Consts.MaxSkillCount)
            Log.AssertAndError($"invalid skill count {equipped.Count}");
        return equipped;
    }

    /// <param name="skillLevels">One for each valid skill; empty at the start of a game, when only the base attack is known.</param>
    public void MakeSkills(List<SkillsTemplate> moveSkills, List<SkillsTemplate> skillTemplates, List<int> skillLevels)
    {
        // A new game brings no levels, so each skill begins at its first level.
        if (skillLevels.Count == 0)
            skillLevels = skillTemplates.ConvertAll(GetFirstLevel);

        var skills = new List<SkillData>(skillTemplates.Count);
        foreach (var skill in skillTemplates)
        {
            // Levels are matched against the usable skills found so far, not against the position
            // in skillTemplates. With a valid, an invalid and a valid skill and the levels 2 and
            // 0, the first gets 2 and the third gets 0. If the levels run out, the first level
            // steps in.
            if (IsUsable(skill))
                skills.Add(new SkillData(skill, skills.Count < skillLevels.Count ? skillLevels[skills.Count] : GetFirstLevel(skill)));
        }

        // Only too few levels are reported; surplus ones are ignored.
        if (skills.Count > skillLevels.Count)
            Log.AssertAndError($"invalid skill level count {skillLevels.Count}");

        // Move skills are never learned or raised here; they enter at level 0.
        var moves = new List<SkillData>(moveSkills.Count);
        foreach (var skill in moveSkills)
        {
            if (IsUsable(skill))
                moves.Add(new SkillData(skill, 0));
        }

        characterSkillSet.MakeSkills(moves, skills, this, battle);

        // Level 0 is a usable skill, -1 one that still has to be learned. A monster has all its
        // skills from the start, a hero only the base attack.
        int GetFirstLevel(SkillsTemplate skill) =>
            IsNpc || skill.SkillCategory == SkillCategoryType.BaseAttack ? 0 : UnacquiredSkillLevelExpression;

        static bool IsUsable(SkillsTemplate? skill)
        {
            if (skill is not null && !skill.IsInvalid())
                return true;

            Log.AssertAndError($"invalid skill! {skill?.GetType().Name}");
            return false;
        }
    }

    /// <summary>
    /// Both experience fields get the external experience, not the exp of this game, which travels
    /// in CharacterVariables.
    /// </summary>
    public CharacterUpgradedData MakeMinimumCharacterUpgradedData()
    {
        var selected = GetAllPreselectedSkills();
        return new CharacterUpgradedData
        {
            TemplateId = template.Id,
            EarnedExp = externalIncreasedExp,
            IncreasedExp = externalIncreasedExp,
            Skills = selected,
            SkillAlignmentInfo = new SkillAlignmentInfo(template.Id, selected),
            Skins = skins,
        };
    }

    public List<CharacterSkill> GetAllPreselectedSkills() =>
        characterSkillSet.GetAllPreselectedSkills().ConvertAll(static skill => new CharacterSkill(skill.GetTemplateId(), true));

    /// <summary>
    /// A reserved skill goes over as not learned: levels 2, 0 and 1 with the second one reserved
    /// become 2, -1 and 1. The order is that of GetAllPreselectedSkills, and the next unit's
    /// MakeSkills relies on it.
    /// </summary>
    public List<int> GetSkillLevelsForNextBattle() =>
        characterSkillSet.GetAllPreselectedSkills().ConvertAll(skill =>
            characterSkillSet.IsReservedSkill(skill) ? UnacquiredSkillLevelExpression : skill.level);

    public CharacterVariables MakeCharacterVariableForNextBattle() =>
        new() { Exp = exp, SkillLevels = GetSkillLevelsForNextBattle(), LevelUpPoint = stackedLevelUpPoint };

    /// <summary>Late in an arena game the sturdy heroes of computer players stand in front.</summary>
    public int GetNextRoundInitialX() =>
        isAiUser && IsPVP() && battle.Round >= 5 && template.DefaultRole is RoleType.Defender or RoleType.Balancer ? 1 : nextRoundXOffset;

    public void ChangeNextRoundInitialX(int offset) => nextRoundXOffset = offset;

    /// <summary>
    /// A copy, so the receiver can keep it while this unit goes on counting.
    /// </summary>
    public List<(StatEventType Event, int Count)> GetStatEvents() => [.. statEvents];

    /// <summary>
    /// A type that was never counted gives 0, the same as one whose count was set to 0.
    /// </summary>
    public int GetStatEventCount(StatEventType type)
    {
        foreach (var (counted, count) in statEvents)
        {
            if (counted == type)
                return count;
        }

        return 0;
    }

    /// <summary>
    /// Replaces the count in place, so the type keeps its position; a new type goes to the end. The
    /// state hash reads the list in this order, so sorting or re-adding entries would change it.
    /// </summary>
    public void SetStatEventCount(StatEventType type, int count)
    {
        for (var i = 0; i < statEvents.Count; i++)
        {
            if (statEvents[i].Event == type)
            {
                statEvents[i] = (type, count);
                return;
            }
        }

        statEvents.Add((type, count));
    }

    public void IncreaseStatEvent(StatEventType type) => SetStatEventCount(type, GetStatEventCount(type) + 1);

    /// <summary>From now on the unit is that much stronger for every event of the type, the earlier ones included.</summary>
    public void SetStatEventStat(StatEventType type, IUnitBaseStats perEvent)
    {
        // Removing first keeps one entry per type, so a second call replaces the stat instead of
        // adding to it.
        statEventBaseStats.RemoveAll(entry => entry.Event == type);
        statEventBaseStats.Add((type, perEvent));
    }

    /// <summary>A wish is granted once in a game; ten means that it was.</summary>
    public void SetFirstWishGivableCount(int value)
    {
        // With a count of 3, a call with 10 stores 10; after that a call with 4 changes nothing.
        if (GetStatEventCount(StatEventType.WishItemGiven) < FirstWishGivenMeaningCount)
            SetStatEventCount(StatEventType.WishItemGiven, value);
    }

    public void SetStartGoldIncreased(int value) => battle.IncreasePartyGold(IsAlly, value);

    public string GetNicknameForUI() => GetNicknameForUI(Nickname);

    public static string GetNicknameForUI(string nickname) => nickname.Replace(Consts.TournamentNicknameSuffix, "", StringComparison.Ordinal);

    /// <summary>
    /// Tests for exactly 0, so it counts on the HP never falling below that.
    /// </summary>
    public bool IsDead() => stats.Hp.GetCurrent() == 0;

    /// <summary>
    /// A dead unit does not block, even if the flag is set.
    /// </summary>
    public bool IsBlocking() => isBlocking && !IsDead();

    public void SetBlocking() => isBlocking = true;

    public bool IsFascinated() => IsOnAbnormalState(AbnormalStateType.Fascinated);

    public bool IsOnAbnormalState(AbnormalStateType type) => abnormalStateHolder.IsActivated(type);

    public bool IsPVP() => battle is not null && battle.IsPVP();

    /// <summary>
    /// The pattern also fails for a null battle, so the answer is false then, as it is once the
    /// battle has ended.
    /// </summary>
    public bool IsFightingPlayers() => battle is { State: not BattleState.Ended } && Battle.IsBetweenPlayers(battle.GameMode, battle.Round);

    public bool IsStory() => battle is not null && battle.IsStory();

    public bool IsClanDungeon() => battle is not null && battle.IsClanDungeon();

    public bool IsLabyrinth() => battle is not null && battle.IsLabyrinth();

    public bool IsAutoSetting() => battle is not null && battle.IsAutoSetting();

    public bool IsAutoSetBattle() => battle is not null && battle.IsAutoSetBattle();

    public int GetRound() => battle.Round;

    public int GetCurrentTurn() => battle.CurrentTurn;

    /// <summary>
    /// Lasts until the unit's next turn begins, where ResetAchieveNextTurnImmediate clears it.
    /// </summary>
    public void SetAchieveNextTurnImmediate() => achieveNextTurnImmediate = true;

    /// <summary>
    /// Overwrites the turns still owed; it does not add to them.
    /// </summary>
    public void SetAdditionalTurns(int turns) => additionalTurns = turns;

    public void SetLongCooltimeFirst() => longCooltimeFirst = true;

    public bool IsLongCooltimeFirst() => longCooltimeFirst;

    public void SetSummonUnit(bool isSummonUnit) => this.isSummonUnit = isSummonUnit;

    public bool IsSetSummonUnit() => isSummonUnit;

    public void SetAiFinished(bool isFinished) => isAiFinished = isFinished;

    public bool IsAiFinished() => isAiFinished;

    public bool IsAiUser() => isAiUser;

    public void SetDefenceBonusPercentageFromGold(int percentage) => defenceBonusPercentageFromGold = percentage;

    public void SetSavingRateFromGoldAttack(int rate) => savingRateFromGoldAttack = rate;

    public int GetSavingRateFromGoldAttack() => savingRateFromGoldAttack;

    /// <summary>
    /// Both fields change together. Leaving out the second argument forgets the unit that was noted
    /// before.
    /// </summary>
    public void SetMonsterDropGoldIncreasedPercentage(int percentage, Unit? increasedBy = null) =>
        (monsterDropGoldIncreasedPercentage, monsterDropGoldIncreasedBy) = (percentage, increasedBy);

    public int GetMonsterDropGoldIncreasedPercentage() => monsterDropGoldIncreasedPercentage;

    public bool IsMonsterDropGoldIncreasedBy(Unit unit) => monsterDropGoldIncreasedBy == unit;

    public void SetSpecialTradeReducedPercentage(int percentage) => specialTradeReducedPercentage = percentage;

    public int GetSpecialTradeReducedPercentage() => specialTradeReducedPercentage;

    public int GetCurrentExp() => exp;

    public int GetExternalLevel() => externalLevel;

    public int GetExternalIncreasedExp() => externalIncreasedExp;

    public int GetEquippedSkinTemplateId() => equippedSkinTemplateId;

    public int GetAccountLevel() => accountLevel;

    public List<RaceType> GetRaces() => races;

    public List<MaterialType> GetMaterials() => materials;

    public List<Skin> GetSkins() => skins;

    public ExternalOtherData? GetExternalOtherData() => externalOtherData;

    /// <summary>Hands the hero's items over to its player or to the computer.</summary>
    public void ExchangeItemControllerI(IItemController controller)
    {
        // The new controller has to learn its owner, just as the first one does in the
        // constructor.
        ItemController = controller;
        controller.SetOwner(this);
    }

    /// <summary>
    /// Asks the party for the index at each call, so the unit must already be in it; in the
    /// constructor it is not.
    /// </summary>
    public UnitInfo MakeSelfUnitInfo() => new(IsAlly, party.GetUnitIndex(this));

    public UnitInfo GetUnitInfo() => MakeSelfUnitInfo();

    /// <summary>Once the unit has its place in the party, its states can be announced as its own.</summary>
    public void SetUnitInfos()
    {
        abnormalStateHolder.SetMasterInfo(this, MakeSelfUnitInfo());
        buffHolder.SetMasterInfo(this, MakeSelfUnitInfo());
    }

    public Party.Party GetParty() => party;

    /// <summary>
    /// The battle looks parties up by side, so the opposite of the unit's own side gives the
    /// enemies.
    /// </summary>
    public Party.Party GetEnemyParty() => battle.GetParty(!IsAlly);

    public List<Unit>? GetUnitsOfSpecifiedIndex(bool isAlly, List<int> indices) => party.GetUnitsOfSpecifiedIndex(isAlly, indices);

    public CharactersTemplate GetCharactersTemplate() => template;

    public virtual string GetTemplateName() => template.StringId;

    public virtual int GetTemplateId() => template.Id;

    public IUnitEventHandler GetEventHandler() => eventHandler;

    public Map GetMap() => battle.Map;

    public bool IsBattleEnded() => battle.State == BattleState.Ended;

    public bool IsClientBattle() => battle.IsClientBattle;

    /// <summary>
    /// Created at the first request and then kept, so later draws continue the same sequence.
    /// </summary>
    public RandomGeneratorByFixedSeed GetRandomGeneratorForCombine() => randomGeneratorForOnlyCombineItem ??= MakeRandomGenerator();

    /// <summary>
    /// Replaces a generator that is already in use, so the draws start over from the given seed.
    /// </summary>
    public void SetCombineSeedByTutorial(int seed) => randomGeneratorForOnlyCombineItem = new(seed);

    public RandomGeneratorByFixedSeed GetRandomGeneratorForPrecalcuation() => randomGeneratorForPrecalculation ??= MakeRandomGenerator();

    /// <summary>
    /// The round is added so that each round draws differently: seed 1000 gives 1003 in round 3.
    /// Combining and precalculation start from the same seed but have separate generators, so a
    /// draw from one does not move the other.
    /// </summary>
    private RandomGeneratorByFixedSeed MakeRandomGenerator() => new(battle.GetRandomGeneratorSeed() + battle.Round);

    /// <summary>
    /// Sends the event through the battle with this unit's own handler; the callback picks the
    /// handler's method for the event type.
    /// </summary>
    private void Raise<TEvent>(TEvent unitEvent, Action<TEvent, IUnitEventHandler> process) => battle.ProcessEvent(unitEvent, eventHandler, process);
}
