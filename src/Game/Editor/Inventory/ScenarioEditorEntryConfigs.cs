using Korvex.Vantor.Core.BuildInventory.EntryConfigs.BaseEntryConfigs;
using Korvex.Vantor.Core.ConfigRefs;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.ScenarioEditor.UI.BuildTools.EntryConfigs;

/// <summary>A structure in the editor's inventory.</summary>
public sealed class ScenarioEditorStructureResourceBuildEntryConfig : ToggleableResourceBuildEntryConfig<ResourceRef<StructureResource>>;

/// <summary>A nature prop in the editor's inventory.</summary>
public sealed class ScenarioEditorSinglePropResourceBuildEntryConfig : ToggleableResourceBuildEntryConfig<ConfigRef>;
