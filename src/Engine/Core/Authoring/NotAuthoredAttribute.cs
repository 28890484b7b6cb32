namespace Korvex.Engine;

/// <summary>Keeps a field of a plain record out of content, and out of copies.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NotAuthoredAttribute : Attribute;
