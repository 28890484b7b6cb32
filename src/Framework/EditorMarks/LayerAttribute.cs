namespace Korvex.Quendel.EditorExtensions.PropertyDrawers;

/// <summary>The int field is a layer index.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class LayerAttribute : Attribute;
