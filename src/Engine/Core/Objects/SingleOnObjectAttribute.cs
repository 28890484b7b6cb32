namespace Korvex.Engine;

/// <summary>Allows only one component of this type per object; a second is rejected with a logged error.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class SingleOnObjectAttribute : Attribute;
