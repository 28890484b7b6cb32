namespace Korvex.Vantor.Global.Tutorial.Ui;

/// <summary>A component of the tutorial overlay that steps refer to by id.</summary>
public abstract class GuidUiElement : Component
{
    [Authored] private string _uiElementId = "";

    public string UiElementId => _uiElementId;

    public void CreateNewId() => _uiElementId = Guid.NewGuid().ToString();

    /// <summary>False when another loaded component of the same class has this id.</summary>
    public bool Validate(string id) =>
        !Find.All<GuidUiElement>(includePersistent: true).Exists(other => other != this && other.GetType() == GetType() && other._uiElementId == id);
}
