using ProtoBuf;

namespace Nimbral.Common.Enums;

/// <summary>The type of a configuration parameter's value.</summary>
[ProtoContract]
public enum ValueType : byte
{
    Undefined = 0,
    Int = 1,
    String = 2,
    Float = 3,
    Bool = 4,
    DataTime = 5,
}
