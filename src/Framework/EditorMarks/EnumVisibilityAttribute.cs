namespace Korvex.Quendel.EditorExtensions.PropertyDrawers;

/// <summary>The field is shown only while the named enumeration field has one of the values.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class EnumVisibilityAttribute(string linkedProperty, params string[] enumValues) : Attribute
{
    public string LinkedProperty => linkedProperty;

    public IReadOnlyList<string> EnumValues { get; } = [.. enumValues];
}
