/*
 * Holds, for one hero, lists of points by stat, race and material type. The hero is given by name
 * and turned into a record by MakeReference.
 */
namespace ClientDataContainer;

/// <summary>How much a hero gains from the stats, races and materials of items.</summary>
public sealed class CharactersRecommendationTemplate : TemplateBase
{
    public string Character { get; set; } = "";

    /// <summary>
    /// Falls back to the invalid record until MakeReference has set it, so its name must be
    /// resolved before it is used.
    /// </summary>
    public CharactersTemplate CharacterRef { get => field ?? Invalid<CharactersTemplate>(); set; }

    public List<CStat> Stat { get; set; } = [];

    public List<CRace> Race { get; set; } = [];

    public List<CMaterial> Material { get; set; } = [];

    public override void MakeReference() => CharacterRef = Required<CharactersTemplate>(Character);

    public sealed class CStat
    {
        public StatType Type { get; set; }

        public int Point { get; set; }
    }

    public sealed class CRace
    {
        public RaceType Type { get; set; }

        public int Point { get; set; }
    }

    public sealed class CMaterial
    {
        public MaterialType Type { get; set; }

        public int Point { get; set; }
    }
}
