namespace Korvex.Quendel.EditorExtensions.Attributes;

/// <summary>Under which name, and at which place, an authoring tool offers a type.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class CustomDisplayNameAttribute(string name, int priority = 0) : Attribute
{
    public string Name { get; set; } = name;

    public int Priority { get; set; } = priority;
}
