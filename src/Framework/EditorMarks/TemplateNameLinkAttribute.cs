namespace Korvex.Quendel.EditorExtensions.Attributes;

/// <summary>Marks a string field as a template name.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class TemplateNameLinkAttribute : Attribute;
