namespace Korvex.Quendel.EditorExtensions.Attributes;

/// <summary>A type's display name and sort priority in authoring tools.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class CustomDisplayNameAttribute(string name, int priority = 0) : Attribute
{
    public string Name { get; set; } = name;

    public int Priority { get; set; } = priority;
}
