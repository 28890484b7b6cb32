namespace Korvex.Vantor.Utilities.Attributes;

/// <summary>The string is the id of an item of the balancing data; an authoring tool may offer a list.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ItemResourceGuidAttribute : Attribute;
