using ProtoBuf;

namespace Nimbral.Common.Shop;

/// <summary>When something is on sale. No kind of schedule exists, so offers carry none.</summary>
[ProtoContract]
public interface ISchedule;
