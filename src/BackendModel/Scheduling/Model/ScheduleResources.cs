using Nimbral.Common.Balancing.Model;
using ProtoBuf;

namespace Nimbral.Common.Scheduling.Model;

/// <summary>What an event concerns.</summary>
[ProtoContract]
public sealed class ScheduleResourceCollectionDto
{
    [ProtoMember(1)] public List<IScheduleResourceDto>? Resources { get; set; }
}

/// <summary>One thing an event concerns.</summary>
[ProtoContract]
[ProtoInclude(1, typeof(BalancingScheduleResourceDto))]
public interface IScheduleResourceDto;

/// <summary>A balancing resource that the event concerns, such as its challenge.</summary>
[ProtoContract]
public sealed class BalancingScheduleResourceDto : IScheduleResourceDto
{
    [ProtoMember(1)] public ResourceRef<AbstractResource> ResourceRef { get; set; }
}
