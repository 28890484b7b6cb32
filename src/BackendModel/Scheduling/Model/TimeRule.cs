using ProtoBuf;

namespace Nimbral.Common.Scheduling.Model;

/// <summary>Defines whether a time is set manually or derived automatically. Not used by the game.</summary>
[ProtoContract]
public sealed class TimeRule
{
    [ProtoMember(1)] public TimeRuleKind Kind { get; set; }
    [ProtoMember(2)] public TimeSpan TimeAutomatic { get; set; }
}

/// <summary>How a <see cref="TimeRule"/> gets its time. Not used by the game.</summary>
[ProtoContract]
public enum TimeRuleKind
{
    Manual = 0,
    Automatic = 1,
}
