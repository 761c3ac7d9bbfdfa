using Protocol.GameWebAndClient;

namespace Vorn.Client;

/// <summary>Something the player asks for that is not simulation.</summary>
public interface IRequestClientEvent;

public sealed class ReqeustEmoticon : IRequestClientEvent
{
    public string Nickname { get; set; } = "";

    public Consts.EmoticonIndex EmoticonIndex { get; set; }
}

public sealed class RequestBackButtonEvent : IRequestClientEvent;

public sealed class RequestDoubleSpeedEvent : IRequestClientEvent
{
    public bool IsOn { get; set; }
}

/// <summary>Something for the battle scene to show that is not simulation.</summary>
public interface IClientEvent;

public class UiEvent : IClientEvent;

public sealed class BackButtonEvent : UiEvent;

public sealed class EmoticonEvent : UiEvent
{
    public int Index { get; set; }

    public string Nickname { get; set; } = "";
}

public sealed class DoubleSpeedEvent : UiEvent
{
    public bool IsOn { get; set; }
}

/// <summary>A player starts the next round on the other column.</summary>
public sealed class ChangedInitiaiXEvent : UiEvent
{
    public string Nickname { get; set; } = "";

    public int InitialXOffset { get; set; }
}

// While heroes can still be changed

/// <summary>A teammate asks for the hero of another one.</summary>
public sealed record ExchangeCharacterRequestEvent(
    string Requester, string Nickname, int RequesterCharacterTemplateId, int ExchangeCharacterTemplateId) : IClientEvent;

public sealed record ExchangeCharacterEvent(
    bool IsOk, string Nickname, string ExchangedNickname, CharacterUpgradedData CharacterUpgradedData1, CharacterUpgradedData CharacterUpgradedData2) : IClientEvent;

public sealed record RollToDiceEvent(
    bool IsSuccess, string Nickname, int ChangeCharacterTemplateId, int AbandonedCharacterTemplateId, int RemainDice) : IClientEvent;

/// <summary>Somebody takes a hero that another one has given away.</summary>
public sealed record SendSelectTombCharacterEvent(
    bool IsSuccess, string Nickname, int PreviousCharacterTemplateId, int SelectCharacterTemplateId) : IClientEvent;
