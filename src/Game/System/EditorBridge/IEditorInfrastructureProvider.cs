using Korvex.Library.Component.ServiceLocator;
using Korvex.Quendel.AssetManagement.AddressableAssets;
using Korvex.Vantor.System.Persistence;

namespace Korvex.Vantor.System.EditorBridge;

/// <summary>What authoring tools may take of a running game.</summary>
public interface IEditorInfrastructureProvider
{
    ServiceLocator? ServiceLocator { get; set; }

    RuntimeDataCache? RuntimeDataCache { get; set; }

    IAddressableAssetsProvider? AddressableAssetProvider { get; }
}
