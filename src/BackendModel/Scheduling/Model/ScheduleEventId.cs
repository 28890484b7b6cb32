/*
 * Wraps an event's integer id in its own type, so that it can't be mixed up with other numbers,
 * compares by value and can be put into a route as culture-independent text.
 */
using System.Globalization;
using ProtoBuf;

namespace Nimbral.Common.Scheduling.Model;

/// <summary>Identifies one scheduled event, such as a challenge's run.</summary>
[ProtoContract]
public readonly struct ScheduleEventId(int id) : INimbralParam, IEquatable<ScheduleEventId>
{
    [ProtoMember(1)] public int Id { get; init; } = id;

    public static ScheduleEventId Of(ScheduleEventDto scheduleEvent) => new(scheduleEvent.Id);

    /// <summary>
    /// Passes null through, so an optional id stays optional. Any number is wrapped unchecked,
    /// including 0 and -1.
    /// </summary>
    public static ScheduleEventId? Of(int? id) => id is { } value ? new ScheduleEventId(value) : null;

    public string ToNimbralString() => Id.ToString(CultureInfo.InvariantCulture);

    public bool Equals(ScheduleEventId other) => Id == other.Id;

    public override bool Equals(object? obj) => obj is ScheduleEventId other && Equals(other);

    public override int GetHashCode() => Id;

    public override string ToString() => ToNimbralString();

    public static bool operator ==(ScheduleEventId left, ScheduleEventId right) => left.Equals(right);

    public static bool operator !=(ScheduleEventId left, ScheduleEventId right) => !left.Equals(right);
}
