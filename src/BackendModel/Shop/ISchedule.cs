using ProtoBuf;

namespace Nimbral.Common.Shop;

/// <summary>When an offer is on sale. There are no implementations, so offers have no schedule.</summary>
[ProtoContract]
public interface ISchedule;
