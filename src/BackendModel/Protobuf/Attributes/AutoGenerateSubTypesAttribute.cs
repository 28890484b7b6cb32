namespace Nimbral.Common.Protobuf.Attributes;

/// <summary>
/// Assigns field numbers to all subtypes of a base type, starting at <see cref="TagNumber"/>. Each subtype declares its
/// position with a <see cref="ProtobufSubtypeAttribute"/>, so a game can add subtypes without changing the base.
/// </summary>
[AttributeUsage(
    AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Enum | AttributeTargets.Interface,
    Inherited = false)]
public sealed class AutoGenerateSubTypesAttribute(int tagNumber) : Attribute
{
    public int TagNumber { get; } = tagNumber;
}
