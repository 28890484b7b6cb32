using Korvex.Quendel.Core.Instantiation.Pooling;
using Korvex.Vantor.Core.FilterMenu.DisplayElements;
using Korvex.Vantor.Core.Shared.DisplayElements;

namespace Korvex.Vantor.ScenarioEditor.UI;

/// <summary>The tabs of the editor's filter menu, one for each tag group.</summary>
public enum ScenarioEditorFilterTab
{
    Category,
    Specialization,
    Color,
    Material,
    SpecialSubject,
    SpecialAttribute,
    SpecialObject,
}

/// <summary>A tab with a badge that counts its group's active tags.</summary>
public sealed class ScenarioEditorFilterTabToggle : FilterTabToggleBase<ScenarioEditorFilterTab>
{
    [Authored] private SceneObject _activeFiltersCountDisplay = null!;
    [Authored] private Label _activeFiltersCountValue = null!;

    public void UpdateActiveFiltersCountDisplay(int count)
    {
        _activeFiltersCountDisplay.SetActive(count > 0);
        _activeFiltersCountValue.Text = $"{count}";
    }
}

/// <summary>The tags of the active tab. Each population replaces the items.</summary>
public sealed class ScenarioEditorFilterSelectionListDisplay : ResourceListDisplay
{
    protected override void Populate<TListItem, TResourceRef>(
        SceneObjectPool listItemPool, IReadOnlyList<TResourceRef> resources, Action<TListItem> onListItemInitialized)
    {
        ClearList();
        base.Populate(listItemPool, resources, onListItemInitialized);
    }
}
