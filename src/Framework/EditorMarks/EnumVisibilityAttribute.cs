namespace Korvex.Quendel.EditorExtensions.PropertyDrawers;

/// <summary>Shows the field depending on the value of another, enum-typed field. Not used by the game.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class EnumVisibilityAttribute(string linkedProperty, params string[] enumValues) : Attribute
{
    public string LinkedProperty => linkedProperty;

    public IReadOnlyList<string> EnumValues { get; } = [.. enumValues];
}
