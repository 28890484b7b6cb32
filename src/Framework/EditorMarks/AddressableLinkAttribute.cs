namespace Korvex.Quendel.EditorExtensions.Attributes;

/// <summary>The field references an asset of the accepted type. Not used by the game.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AddressableLinkAttribute(Type acceptedType) : Attribute
{
    public Type AcceptedType => acceptedType;
}
