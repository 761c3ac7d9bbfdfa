using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Engine;

namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

/// <summary>The effects that look alike on every unit: states, stats, healing.</summary>
public sealed class ShareEffectHandler : Component
{
    public void Healing() => throw new NotImplementedException();

    public void Dispel() => throw new NotImplementedException();

    public void Purify() => throw new NotImplementedException();

    public void AddAbnormalStateInvoke(AbnormalStateType abnormalStateType) => throw new NotImplementedException();

    public void RemoveAbnormalStateType(AbnormalStateType abnormalStateType) => throw new NotImplementedException();

    public void AddBuffInvoke(BuffStatType buffStatType) => throw new NotImplementedException();

    /// <summary>A buff's effect plays once, so there is nothing to take away.</summary>
    public void RemoveBuffStateType(BuffStatType buffStatType)
    {
    }
}
