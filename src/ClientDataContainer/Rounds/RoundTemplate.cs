/*
 * Gives the rounds of different modes one shape: tier chances, a battle type, a map and
 * experience. MakeReference resolves the map, so an override has to call it or MapRef stays
 * invalid. Values, GetBoss and GetNpcDropInfo answer with nothing here, and a mode overrides those
 * it has data for.
 */
using ClientDataContainer.Interfaces;
using Protocol.GameWebAndClient;

namespace ClientDataContainer;

/// <summary>A round of some game mode. Rounds count from 0, and round r has the id 1000 + r.</summary>
public abstract class RoundTemplate : TemplateBase, IRound
{
    public int Tier1Prob { get; set; }

    public int Tier2Prob { get; set; }

    public int Tier3Prob { get; set; }

    public int Tier4Prob { get; set; }

    public int Tier5Prob { get; set; }

    public BattleType BattleType { get; set; }

    public string Map { get; set; } = "";

    public MapsTemplate MapRef { get => field ?? Invalid<MapsTemplate>(); set; }

    public int ClearExp { get; set; }

    public override void MakeReference() => MapRef = Required<MapsTemplate>(Map);

    public virtual List<ICharacterContainer> Values() => [];

    public virtual IBoss? GetBoss() => null;

    public virtual INpcDropInfo? GetNpcDropInfo() => null;
}
