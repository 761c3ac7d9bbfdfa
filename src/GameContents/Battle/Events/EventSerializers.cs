/*
 * Reduces hits, units, abnormal states and buffs to the values that make up an event's text. The
 * values are taken over when a serializer is built and written out by GetSerializedString. Apart
 * from the hit, that goes through BattleEvent.Serialize, which includes public fields, so field
 * names are part of the text.
 */
using System.Globalization;
using ClientDataContainer;
using GameContents.Battle.ContinuousStates;
using GameContents.Battle.Effects;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Events.UnitEvents.EventSerializers
{
    /// <summary>The part of a hit that the web server compares between two clients.</summary>
    public sealed class DamageSetSerializer(DamageSet damageSet)
    {
        public double Damage = damageSet.Damage;
        public DamageType DamageType = damageSet.DamageType;

        /// <summary>Written by hand: the servers compare the text, and a whole number has to keep its ".0".</summary>
        public string GetSerializedString()
        {
            // Fifteen digits give the short form, kept only if it parses back to the same number.
            // 0.1 stays "0.1", but the sum of 0.1 and 0.2 would become "0.3", so it is written
            // with seventeen digits as 0.30000000000000004.
            var damage = Damage.ToString("G15", CultureInfo.InvariantCulture);
            if (double.Parse(damage, CultureInfo.InvariantCulture) != Damage)
                damage = Damage.ToString("G17", CultureInfo.InvariantCulture);
            // Neither a point nor an exponent means a whole number: 12 becomes 12.0, while 1E+20
            // stays as it is.
            if (damage.AsSpan().IndexOfAny('.', 'E') < 0)
                damage += ".0";
            return $"{{\"Damage\":{damage},\"DamageType\":{(int)DamageType}}}";
        }
    }

    public sealed class UnitInfoSerializer(UnitInfo unitInfo)
    {
        public UnitInfo UnitInfo = unitInfo;

        public string GetSerializedString() => BattleEvent.Serialize(UnitInfo);
    }
}

namespace GameContents.Battle.Events.UnitEvents.EventSerializer
{
    public sealed class AbnormalStateEventSerializer(AbnormalState state)
    {
        public int AbnormalStateTemplateId = state.AbnormalStateTemplate.Id;
        /// <summary>
        /// Despite the name, this holds the turns left at the moment the serializer is built.
        /// </summary>
        public int DurationTick = state.GetLeftTurn();
        public int Id = state.GetId();

        public string GetSerializedString() => BattleEvent.Serialize(this);
    }

    public sealed class BuffEventSerializer(Buff buff)
    {
        public BuffStatType BuffStatType = buff.StatType;
        public int ModifyValue = buff.ModifyValue;
        /// <summary>
        /// Unlike an event's own number, the buff's is in the text, so two runs match only if they
        /// number their buffs alike.
        /// </summary>
        public int Id = buff.GetId();

        public string GetSerializedString() => BattleEvent.Serialize(this);
    }
}
