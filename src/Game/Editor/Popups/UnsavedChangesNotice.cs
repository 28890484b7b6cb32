namespace Korvex.Vantor.ScenarioEditor.UI.FilePanel;

/// <summary>Shows a warning in a popup, if there are edits that its action would lose.</summary>
public sealed class UnsavedChangesNotice : Component
{
    [Authored] private ScenarioEditorUIMain _screen = null!;
    [Authored] private SceneObject _warning = null!;

    protected override void OnEnabled() => _warning.SetActive(_screen.HasUnsavedChanges);
}
