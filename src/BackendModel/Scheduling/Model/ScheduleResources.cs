using Nimbral.Common.Balancing.Model;
using ProtoBuf;

namespace Nimbral.Common.Scheduling.Model;

/// <summary>The resources attached to an event.</summary>
[ProtoContract]
public sealed class ScheduleResourceCollectionDto
{
    [ProtoMember(1)] public List<IScheduleResourceDto>? Resources { get; set; }
}

/// <summary>A resource attached to an event.</summary>
[ProtoContract]
[ProtoInclude(1, typeof(BalancingScheduleResourceDto))]
public interface IScheduleResourceDto;

/// <summary>A balancing resource attached to an event, such as its challenge.</summary>
[ProtoContract]
public sealed class BalancingScheduleResourceDto : IScheduleResourceDto
{
    [ProtoMember(1)] public ResourceRef<AbstractResource> ResourceRef { get; set; }
}
