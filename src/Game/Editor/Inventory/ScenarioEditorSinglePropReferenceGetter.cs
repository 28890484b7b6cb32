/*
 * Builds config references for the nature props in the asset cache, turning each config into its
 * asset path and that path into the GUID that the reference stores.
 */
using Korvex.Vantor.Core.Brushing.NatureBrush.Config;
using Korvex.Vantor.Core.ConfigRefs;
using Korvex.Vantor.Core.Shared.ReferenceGetters;
using Korvex.Vantor.ScenarioEditor.Utils;
using Korvex.Vantor.System.AssetLoading;

namespace Korvex.Vantor.ScenarioEditor.UI.BuildTools.ReferenceGetters;

/// <summary>Every prop config that the editor area has preloaded.</summary>
public sealed class ScenarioEditorSinglePropReferenceGetter : IReferenceGetter<ConfigRef>
{
    public IReadOnlyList<ConfigRef> GetAllRefs()
    {
        var utilities = ScenarioEditorUtilitiesProvider.GetUtilities();
        // A null result counts as an empty list, so callers get no references instead of an
        // exception.
        var configs = Assets.GetListFromCache<NaturePropConfig>(AddressableLabelConstants.PROP_CONFIG) ?? [];
        return configs.ConvertAll(config => new ConfigRef(utilities.AssetPathToGuid(utilities.GetAssetPath(config))));
    }
}
