namespace Nimbral.Common.Protobuf.Attributes;

/// <summary>A subtype's position under its base type; must be unique among types with the same direct base.</summary>
[AttributeUsage(
    AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Enum | AttributeTargets.Interface,
    Inherited = false)]
public sealed class ProtobufSubtypeAttribute(int order) : Attribute
{
    public int Order { get; } = order;
}
