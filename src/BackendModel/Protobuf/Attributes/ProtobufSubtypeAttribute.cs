namespace Nimbral.Common.Protobuf.Attributes;

/// <summary>The place of a derived record below its base; it must differ among those with the same direct base.</summary>
[AttributeUsage(
    AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Enum | AttributeTargets.Interface,
    Inherited = false)]
public sealed class ProtobufSubtypeAttribute(int order) : Attribute
{
    public int Order { get; } = order;
}
