namespace Korvex.Quendel.EditorExtensions.PropertyDrawers;

/// <summary>The whole number is a layer.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class LayerAttribute : Attribute;
