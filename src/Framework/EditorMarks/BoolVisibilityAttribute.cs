namespace Korvex.Quendel.EditorExtensions.PropertyDrawers;

/// <summary>The field is shown only while the named bool field is true. Not used by the game.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class BoolVisibilityAttribute(string linkedProperty) : Attribute
{
    public string LinkedProperty => linkedProperty;
}
