using ProtoBuf;

namespace Nimbral.Common.Enums;

/// <summary>A comparison operator. The caller decides the operand order.</summary>
[ProtoContract]
public enum Comparison : byte
{
    Equal = 0,
    Unequal = 1,
    LessThan = 2,
    LessThanOrEqual = 3,
    GreaterThan = 4,
    GreaterThanOrEqual = 5,
}
