namespace Korvex.Engine;

/// <summary>Excludes a field of a plain record from content files and from copies.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NotAuthoredAttribute : Attribute;
