using ProtoBuf;

namespace Nimbral.Common.Enums;

/// <summary>A relation between two numbers. Which one stands on the left is up to who evaluates it.</summary>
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
