/*
 * Pairs a team colour with its own list of characters, unaffected by later changes to the source
 * sequence.
 */
using GameContents.Data;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Party;

public sealed class PartyMakingInfo(Consts.TeamType teamType, IEnumerable<CharacterDataForBattle> characterDatas)
{
    public Consts.TeamType TeamType { get; } = teamType;

    public List<CharacterDataForBattle> CharacterDatas { get; } = [.. characterDatas];
}
