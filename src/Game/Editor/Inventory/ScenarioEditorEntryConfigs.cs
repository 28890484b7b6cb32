using Korvex.Vantor.Core.BuildInventory.EntryConfigs.BaseEntryConfigs;
using Korvex.Vantor.Core.ConfigRefs;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.ScenarioEditor.UI.BuildTools.EntryConfigs;

/// <summary>
/// Tells an <c>OptimizedScenarioEditorStructureInventoryListItem</c> which building it shows, and reports its toggle.
/// </summary>
public sealed class ScenarioEditorStructureResourceBuildEntryConfig : ToggleableResourceBuildEntryConfig<ResourceRef<StructureResource>>;

/// <summary>
/// Tells an <c>OptimizedScenarioEditorSinglePropInventoryListItem</c> which plant or rock it shows, and reports its toggle.
/// </summary>
public sealed class ScenarioEditorSinglePropResourceBuildEntryConfig : ToggleableResourceBuildEntryConfig<ConfigRef>;
