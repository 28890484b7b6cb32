namespace Korvex.Quendel.EditorExtensions;

/// <summary>When an authoring tool offers a method as a button.</summary>
public enum InspectorButtonVisibility
{
    Always = 0,
    PlayMode = 1,
    EditMode = 2,
}
