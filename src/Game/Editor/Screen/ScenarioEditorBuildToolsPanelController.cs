/*
 * Turns changes of the tool bar's toggles into the active build tool. OnCreated wires each toggle
 * to ToggleBuildTool, which maps the toggle's type to a tool, has ToggleActiveBuildTool pass it to
 * the service, the panels and the inventory, and then presets the category filter. Dispose sets
 * the service and the reader to null, so the handlers must cope with a toggle that changes before
 * they are injected again.
 */
using Korvex.Vantor.Core.BuildTools.Data;
using Korvex.Vantor.Core.BuildTools.Services;
using Korvex.Vantor.ScenarioEditor.UI.BuildTools.DisplayElements;
using Korvex.Vantor.ScenarioEditor.UI.FilterMenu;
using Korvex.Vantor.ScenarioEditor.UI.Shortcuts;

namespace Korvex.Vantor.ScenarioEditor.UI.BuildTools.Controllers;

/// <summary>The editor's tool bar. It switches the build tool and shows the inventory and the filter menu that go with it.</summary>
public sealed class ScenarioEditorBuildToolsPanelController : Component, IController
{
    [Authored] private BuildToolToggle[] _buildToolToggles = [];
    [Authored] private ScenarioEditorBuildInventoryController _buildInventoryController = null!;
    [Authored] private ScenarioEditorFilterMenuController _filterMenuController = null!;
    [Authored] private SceneObject _topPanelFilterDisplay = null!;
    [Authored] private Toggle _filterToggle = null!;

    /// <summary>Null while the area reloads.</summary>
    [Inject] private IBuildToolsService? _buildToolsService;
    [Inject] private BuildToolsDataReader? _buildToolsDataReader;

    /// <summary>
    /// Relies on the order of the enum: a member declared between Structures and StructuresOther
    /// counts as a structure tool, as StructuresCommercial does. A value that no arm covers throws.
    /// </summary>
    public static BuildToolType GetBuildToolType(BuildToolToggleType type) => type switch
    {
        BuildToolToggleType.None => BuildToolType.None,
        >= BuildToolToggleType.Structures and <= BuildToolToggleType.StructuresOther => BuildToolType.Structures,
        BuildToolToggleType.RoadNetwork => BuildToolType.RoadNetwork,
        BuildToolToggleType.SinglePropPlacement => BuildToolType.SinglePropPlacement,
        BuildToolToggleType.Brushes => BuildToolType.Brushes,
        BuildToolToggleType.Bulldozing => BuildToolType.Bulldozing,
        _ => throw new ArgumentOutOfRangeException(nameof(BuildToolType), type, null),
    };

    public void ToggleBuildTool(BuildToolToggleType type, bool isOn)
    {
        if (_buildToolsService is null) return;

        // Switching a toggle off selects None, which matches no case below and so leaves the
        // filters as they are.
        var effective = isOn ? type : BuildToolToggleType.None;
        ToggleActiveBuildTool(GetBuildToolType(effective));
        switch (effective)
        {
            case BuildToolToggleType.Structures: _filterMenuController.ResetAllFilters(); break;
            case BuildToolToggleType.StructuresResidential: _filterMenuController.SetResidentialFilter(); break;
            case BuildToolToggleType.StructuresCommercial: _filterMenuController.SetCommercialFilter(); break;
            case BuildToolToggleType.StructuresIndustrial: _filterMenuController.SetIndustrialFilter(); break;
            case BuildToolToggleType.StructuresOther: _filterMenuController.SetOtherCategoriesFilter(); break;
        }
    }

    /// <summary>Bound to the filter menu's reset button. It also leaves a category's tool, which would no longer match the list.</summary>
    public void ResetFilters()
    {
        foreach (var tool in _buildToolToggles)
            if (tool.Type == BuildToolToggleType.Structures) tool.Toggle.IsOn = true;
        // Does not depend on the toggle's listener, which returns early while the service is null.
        _filterMenuController.ResetAllFilters();
    }

    public void ToggleActiveBuildTool(BuildToolType tool)
    {
        _buildToolsService?.SetActiveBuildTool(tool);
        UpdatePanelsActivation(tool);
        _buildInventoryController.UpdateBuildInventoryPanel();
    }

    /// <summary>
    /// The filter menu needs both the tool and its toggle. With Structures active and the filter
    /// toggle off, the inventory and the top display show while the menu stays hidden; RoadNetwork
    /// shows the inventory alone.
    /// </summary>
    public void UpdatePanelsActivation(BuildToolType tool)
    {
        _buildInventoryController.Display(tool != BuildToolType.None);
        _topPanelFilterDisplay.SetActive(tool == BuildToolType.Structures);
        _filterMenuController.Owner.SetActive(tool == BuildToolType.Structures && _filterToggle.IsOn);
    }

    public void Dispose()
    {
        // Cleared before the toggles are switched off, so that ToggleBuildTool returns early and
        // the filter toggle's listener falls back to None.
        _buildToolsService = null;
        _buildToolsDataReader = null;
        _filterToggle.IsOn = false;
        UpdatePanelsActivation(BuildToolType.None);
        foreach (var tool in _buildToolToggles) tool.Toggle.IsOn = false;
    }

    protected override void OnCreated()
    {
        _filterToggle.OnValueChanged.AddListener(_ => UpdatePanelsActivation(_buildToolsDataReader?.ActiveTool ?? BuildToolType.None));
        foreach (var tool in _buildToolToggles)
        {
            tool.Toggle.OnValueChanged.AddListener(isOn => ToggleBuildTool(tool.Type, isOn));
            // Toggles without the shortcut component are skipped. A category such as
            // StructuresOther resets the selection of Structures, which the categories share.
            tool.GetComponent<ResetToolSelectionToggleKeyboardShortcut>()?.ResetSelection =
                () => _buildInventoryController.ResetToolSelection(GetBuildToolType(tool.Type));
        }
    }
}
