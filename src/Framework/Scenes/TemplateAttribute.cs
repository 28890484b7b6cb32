namespace Korvex.Quendel.Core.Utilities;

/// <summary>Marks a field that holds a <see cref="Template"/> for its own component. Not used by the game.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class TemplateAttribute : Attribute;
