using Korvex.Quendel.AssetManagement.AddressableAssets;
using Korvex.Vantor.System.Persistence;

namespace Korvex.Vantor.System.EditorBridge;

/// <summary>The parts of a running game that are exposed to authoring tools.</summary>
public interface IEditorInfrastructureProvider
{
    ServiceLocator? ServiceLocator { get; set; }

    RuntimeDataCache? RuntimeDataCache { get; set; }

    IAddressableAssetsProvider? AddressableAssetProvider { get; }
}
