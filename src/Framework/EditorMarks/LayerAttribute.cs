namespace Korvex.Quendel.EditorExtensions.PropertyDrawers;

/// <summary>The int field is a layer index. Not used by the game.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class LayerAttribute : Attribute;
