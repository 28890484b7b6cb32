namespace Korvex.Quendel.EditorExtensions.Attributes;

/// <summary>An authoring tool may offer the method as a button.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class InspectorButtonAttribute(
    string content = "",
    int sortingLayer = 0,
    InspectorButtonVisibility visibilityMode = InspectorButtonVisibility.Always,
    string? visibilityFunc = null)
    : Attribute
{
    /// <summary>The button's text.</summary>
    public string Content { get; set; } = content;

    public int SortingLayer { get; set; } = sortingLayer;

    public InspectorButtonVisibility VisibilityMode { get; set; } = visibilityMode;

    /// <summary>Name of a bool method that decides whether the button is shown.</summary>
    public string? VisibilityFunc { get; set; } = visibilityFunc;
}
