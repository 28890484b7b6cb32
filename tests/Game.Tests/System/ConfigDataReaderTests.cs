/*
 * Checks how ConfigDataReader finds global configs by type and resource configs by guid. Global
 * configs come from assets, and a missing one throws. Resource configs are registered by the test,
 * and a failed lookup returns null and logs an error.
 */
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.System.Logging;
using Nimbral.Common.Balancing.Model;
using Vantor.Common.Balancing.Model.Road;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Tests.System;

public sealed class ConfigDataReaderTests : IDisposable
{
    private readonly GameLog _log = new();
    private readonly TestHost _host = new();
    private readonly ConfigDataReader _reader = new();

    public void Dispose()
    {
        _host.Dispose();
        _log.Dispose();
    }

    [Fact]
    public void A_missing_asset_is_reported_by_name()
    {
        Assert.Contains("'Config/RoadsGlobalConfig' could not be loaded", Assert.Throws<ArgumentException>(() => _reader.GetGlobalConfig<RoadsGlobalConfig>()).Message);
        Assert.Contains("RoadConfig", Assert.Throws<ArgumentException>(() => _reader.GetGlobalConfig<RoadConfig>()).Message);
    }

    [Fact]
    public void The_first_config_of_a_resource_wins_and_only_for_its_own_type()
    {
        var house = new StructureResource { Id = ResourceId.Generate(), Name = "Cottage" };
        // Balancing is filled with the house alone, so its guid resolves as a StructureResource.
        Balancing.Init(LoggerProvider.Get<ConfigDataReaderTests>(), [house]);
        var (first, second) = (new StructureConfig(), new StructureConfig());
        _reader.RegisterConfig(first, house.Id.Guid);
        // A second registration under the same guid doesn't throw and doesn't replace the first.
        _reader.RegisterConfig(second, house.Id.Guid);

        Assert.Same(first, _reader.GetStructureConfig(ResourceRef<StructureResource>.Of(house)));
        Assert.Equal(ResourceRef<StructureResource>.Of(house), _reader.GetResourceRef<StructureResource>(first));
        // The guid is registered, but for a structure config. Asking for a road config with it
        // gives null, and the log calls the resource unresolved because no road has that guid.
        Assert.Null(_reader.GetRoadConfig(ResourceRef<RoadResource>.Of(house.Id.Guid)));
        Assert.Contains($"Error Could not find Config for resource 'Unresolved Resource' (Guid: '{house.Id}')", _log.Lines);
    }
}
