using ProtoBuf;

namespace Nimbral.Common.Shop;

/// <summary>A weekly availability window.</summary>
[ProtoContract]
public sealed class Schedule
{
    [ProtoMember(1)] public DateTime Start { get; set; }
    [ProtoMember(2)] public TimeSpan Duration { get; set; }
    [ProtoMember(3)] public DaysOfWeek DaysOfWeek { get; set; }
}

/// <summary>Days of the week as a set. The bit of value 1 is not used.</summary>
[ProtoContract]
[Flags]
public enum DaysOfWeek
{
    None = 0,
    Monday = 2,
    Tuesday = 4,
    Wednesday = 8,
    Thursday = 16,
    Friday = 32,
    Saturday = 64,
    Sunday = 128,
}
