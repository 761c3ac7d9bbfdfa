/*
 * Loads, resolves and clears the game's tables by running the same step over one ordered array,
 * whose entries forward to the TemplateContainer of their record type. Load and MakeReference are
 * the plain way and must be called in that order. Reload does the whole work under a lock: it
 * prepares every table, reads the files in parallel, resolves the references and only then
 * publishes. If a step throws, every table is told to abandon the attempt and the exception goes
 * on to the caller.
 */
using System.Text.Json;

namespace ClientDataContainer;

/// <summary>All tables of the game. Their order is that in which they are resolved: records rely on it.</summary>
public static class GeneratedTemplateLoader
{
    private const string Extension = ".json";

    /// <summary>
    /// Held for a whole Reload, so that a second one waits and cannot mix its records with those of
    /// the first.
    /// </summary>
    private static readonly Lock Loading = new();

    /// <summary>
    /// The non-generic base class lets tables of different record types share this array. A new
    /// table must be entered here to be loaded, resolved or cleared with the others, at a place
    /// that suits the order of resolving.
    /// </summary>
    private static readonly Table[] Tables =
    [
        new Table<SoloArenaRewardsTemplate>(),
        new Table<TournamentRewardsTemplate>(),
        new Table<ClanGoodsTemplate>(),
        new Table<CharactersSkillEffectAnimationsTemplate>(),
        new Table<StoryRoundsTemplate>(),
        new Table<ClanTemplate>(),
        new Table<SkinsTemplate>(),
        new Table<CharactersSkillAnimationTemplate>(),
        new Table<GoodsTemplate>(),
        new Table<AchievementsTemplate>(),
        new Table<MapsTemplate>(),
        new Table<PveGolemRoundsTemplate>(),
        new Table<PveDragonRoundsTemplate>(),
        new Table<PveScarecrowRoundsTemplate>(),
        new Table<PveRoundsTemplate>(),
        new Table<RoundsTemplate>(),
        new Table<ConstantsTemplate>(),
        new Table<BoxesTemplate>(),
        new Table<TrophiesOfPveGolemTemplate>(),
        new Table<TrophiesOfPveDragonTemplate>(),
        new Table<TrophiesOfPveScarecrowTemplate>(),
        new Table<TrophiesOfPveTemplate>(),
        new Table<TrophiesTemplate>(),
        new Table<SpareRewardsTemplate>(),
        new Table<RewardsTemplate>(),
        new Table<HitConditionTemplate>(),
        new Table<AbnormalStateConditionTemplate>(),
        new Table<SkillsAvailableTemplate>(),
        new Table<SkillsEffectsBuffTemplate>(),
        new Table<SkillsEffectsAbnormalStateTemplate>(),
        new Table<SkillsEffectsInstantTemplate>(),
        new Table<SkillsEffectsDamageTemplate>(),
        new Table<SkillsPassiveEffectsTemplate>(),
        new Table<SkillsEffectsTemplate>(),
        new Table<SkillsTemplate>(),
        new Table<ItemsTemplate>(),
        new Table<CharactersRecommendationTemplate>(),
        new Table<CharactersLevelUpTemplate>(),
        new Table<CharactersTemplate>(),
        new Table<AccountLevelUpTemplate>(),
        new Table<StageSpecialTradesTemplate>(),
        new Table<StagesTemplate>(),
        new Table<StagesEnemiesTemplate>(),
        new Table<TrapsTemplate>(),
        new Table<ClanDungeonStageTemplate>(),
        new Table<ClanDungeonRoundProbTemplate>(),
        new Table<ClanDungeonMonsterTemplate>(),
        new Table<ClanDungoenPersonalRewardTemplate>(),
        new Table<ClanDungoenClanRewardTemplate>(),
        new Table<ClanDungoenAiTemplate>(),
        new Table<StringsTemplate>(),
    ];

    /// <summary>
    /// Must stay below Tables, because static initializers run in the order in which they are
    /// written.
    /// </summary>
    public static IReadOnlyList<string> TableNames { get; } = [.. Tables.Select(table => table.Name)];

    /// <summary>Adds the records of every file to its table; <see cref="MakeReference"/> makes them complete.</summary>
    public static void Load(string basePath)
    {
        foreach (var table in Tables)
            table.Load(basePath);
    }

    public static void MakeReference()
    {
        foreach (var table in Tables)
            table.MakeReference();
    }

    public static void ClearJsonData()
    {
        foreach (var table in Tables)
            table.Clear();
    }

    /// <summary>
    /// Reads all tables anew and puts them in place of the old ones at once. A table that cannot be read stays empty
    /// and is told in the answer, in the order of the tables.
    /// </summary>
    /// <exception cref="InvalidDataException">The records of a table cannot be resolved; the old data stay.</exception>
    public static IReadOnlyList<TableFault> Reload(string basePath)
    {
        lock (Loading)
        {
            // Every table is prepared before the first file is read, since the parallel reads may
            // finish in any order.
            foreach (var table in Tables)
                table.Prepare();

            try
            {
                var faults = LoadInParallel(basePath);
                // Resolving starts only when all files are read, because records refer to records
                // of other tables. It runs one table after the other to keep the order of the
                // array.
                foreach (var table in Tables)
                    table.Resolve();
                // A separate loop, so that nothing is published until the last table has been
                // resolved.
                foreach (var table in Tables)
                    table.Publish();
                return faults;
            }
            catch
            {
                // Reached when resolving fails, and also when reading throws something that
                // LoadInParallel does not turn into a fault.
                foreach (var table in Tables)
                    table.Abandon();
                throw;
            }
        }
    }

    private static List<TableFault> LoadInParallel(string basePath)
    {
        // One slot for each table: the parallel reads write to different slots and need no lock,
        // and the faults come out in table order whichever read ends first.
        var faults = new TableFault?[Tables.Length];
        Parallel.For(0, Tables.Length, index =>
        {
            try
            {
                Tables[index].Load(basePath);
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or JsonException)
            {
                faults[index] = new TableFault(Tables[index].Name, exception.Message);
            }
        });
        // OfType drops the null slots of the tables that were read without a fault.
        return [.. faults.OfType<TableFault>()];
    }

    private abstract class Table
    {
        public abstract string Name { get; }

        public abstract void Load(string basePath);

        public abstract void MakeReference();

        public abstract void Clear();

        public abstract void Prepare();

        public abstract void Publish();

        public abstract void Abandon();

        /// <summary>
        /// Wraps whatever MakeReference throws, so that the message names the table and the caller
        /// has one exception type to expect. The cause is kept as the inner exception.
        /// </summary>
        public void Resolve()
        {
            try
            {
                MakeReference();
            }
            catch (Exception exception)
            {
                throw new InvalidDataException($"{Name}: {exception.Message}", exception);
            }
        }
    }

    /// <summary>
    /// Ties one record type to its static container, so each call reaches the records of T alone.
    /// </summary>
    private sealed class Table<T> : Table where T : TemplateBase, new()
    {
        /// <summary>
        /// Taken from the invalid record, which makes the name available before any file is loaded.
        /// Load builds the file name from it, so a table named Strings is read from Strings.json.
        /// </summary>
        public override string Name { get; } = TemplateContainer<T>.InvalidData.TableName;

        public override void Load(string basePath) => TemplateContainer<T>.Load(basePath, Name + Extension);

        public override void MakeReference() => TemplateContainer<T>.MakeReference();

        public override void Clear() => TemplateContainer<T>.Clear();

        public override void Prepare() => TemplateContainer<T>.Prepare();

        public override void Publish() => TemplateContainer<T>.Publish();

        public override void Abandon() => TemplateContainer<T>.Abandon();
    }
}

/// <summary>A table that could not be read, and why.</summary>
public sealed record TableFault(string Table, string Reason);
