using System.ComponentModel.DataAnnotations;
using ProtoBuf;

namespace Nimbral.Common.Scheduling.Model;

/// <summary>One scheduled event. All dates are Unix milliseconds.</summary>
[ProtoContract]
public sealed class ScheduleEventDto
{
    /// <summary>-1 until the backend has stored the event.</summary>
    [ProtoMember(1)] public int Id { get; set; }

    [ProtoMember(2)] public bool Archived { get; set; }
    [ProtoMember(3), Required(AllowEmptyStrings = true)] public string Name { get; set; } = "";
    [ProtoMember(4)] public long StartDate { get; set; }

    /// <summary>The end of the last phase.</summary>
    [ProtoMember(5)] public long EndDate { get; set; }

    /// <summary>When the event becomes visible, before its first phase.</summary>
    [ProtoMember(6)] public long PreviewDate { get; set; }

    /// <summary>When the event stops being visible, after its end.</summary>
    [ProtoMember(7)] public long PostviewDate { get; set; }

    [ProtoMember(8)] public PhaseCollectionDto? Phases { get; set; }
    [ProtoMember(9)] public ScheduleResourceCollectionDto? Resources { get; set; }
    [ProtoMember(10)] public string? ScheduleTemplateId { get; set; }
    [ProtoMember(11)] public string? TemplateName { get; set; }
    [ProtoMember(12)] public string? Color { get; set; }
    [ProtoMember(13)] public string? BalancingId { get; set; }
}

/// <summary>The start times of an event's phases in order, in Unix milliseconds.</summary>
[ProtoContract]
public sealed class PhaseCollectionDto
{
    [ProtoMember(1)] public List<long>? Phases { get; set; }
}
