namespace Korvex.Vantor.Utilities.Attributes;

/// <summary>As <see cref="ItemResourceGuidAttribute"/>, for items that are structures. Not used by the game.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class StructureItemResourceGuidAttribute : Attribute;
