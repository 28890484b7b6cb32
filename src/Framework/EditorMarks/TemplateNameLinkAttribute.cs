namespace Korvex.Quendel.EditorExtensions.Attributes;

/// <summary>The field holds the name of an object template.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class TemplateNameLinkAttribute : Attribute;
