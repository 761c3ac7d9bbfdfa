using Protocol.GameWebAndClient;

namespace ClientDataContainer.Interfaces;

/// <summary>A round of any game mode, as the battle reads it.</summary>
public interface IRound : ICharacterList
{
    BattleType BattleType { get; set; }

    MapsTemplate MapRef { get; set; }

    IBoss? GetBoss();

    INpcDropInfo? GetNpcDropInfo();

    bool IsInvalid();
}

public interface ICharacterList
{
    List<ICharacterContainer> Values();
}

public interface ICharacterContainer
{
    int Level { get; set; }

    CharactersTemplate NameConditionalRef { get; set; }
}
