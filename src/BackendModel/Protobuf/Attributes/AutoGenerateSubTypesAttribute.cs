namespace Nimbral.Common.Protobuf.Attributes;

/// <summary>
/// Numbers the derived records of a base from <see cref="TagNumber"/> on, at every depth. Each of them says its place
/// with a <see cref="ProtobufSubtypeAttribute"/>, so that a game can add its own without touching the base.
/// </summary>
[AttributeUsage(
    AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Enum | AttributeTargets.Interface,
    Inherited = false)]
public sealed class AutoGenerateSubTypesAttribute(int tagNumber) : Attribute
{
    public int TagNumber { get; } = tagNumber;
}
