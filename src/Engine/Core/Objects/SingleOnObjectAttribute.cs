namespace Korvex.Engine;

/// <summary>An object takes only one component of a type marked so; a second is refused with an error line.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class SingleOnObjectAttribute : Attribute;
