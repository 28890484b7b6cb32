using ProtoBuf;

namespace Nimbral.Common.Balancing.Model.Tutorial;

/// <summary>When a tutorial counts as completed.</summary>
[ProtoContract]
public enum TutorialCompletionType
{
    WhenAll = 0,
    WhenHighestOrder = 1,
}
