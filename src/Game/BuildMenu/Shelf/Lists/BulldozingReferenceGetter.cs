/*
 * Turns the bulldozers of the global configuration into ConfigRefs by asset GUID. The list manager
 * calls it once, at construction, so that set serves every later population of the list.
 */
using Korvex.Vantor.Core.Bulldozing.Config;
using Korvex.Vantor.Core.ConfigRefs;
using Korvex.Vantor.Core.Shared.ReferenceGetters;
using Korvex.Vantor.Global.Configs;

namespace Korvex.Vantor.Core.BuildInventory.ReferenceGetters;

/// <summary>The configured bulldozers, in their order.</summary>
public sealed class BulldozingReferenceGetter : IReferenceGetter<ConfigRef>
{
    public IReadOnlyList<ConfigRef> GetAllRefs()
    {
        var config = DataReaders.Cache.Require<IConfigDataReader>().GetGlobalConfig<BulldozingGlobalConfig>();
        return [.. config.Bulldozers.Select(static bulldozer => new ConfigRef(bulldozer.AssetGuid))];
    }
}
