using ProtoBuf;

namespace Nimbral.Common.Balancing.Model.Singleton.RecurrentReward;

/// <summary>Time unit of a recurrent reward's interval.</summary>
[ProtoContract]
public enum RecurrentTimeReference : sbyte
{
    Month = 0,
    Week = 1,
    Day = 2,
    Hour = 3,
    Minute = 4,
}
