namespace Korvex.Quendel.EditorExtensions.Attributes;

/// <summary>Marks a string field as a template name. Not used by the game.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class TemplateNameLinkAttribute : Attribute;
