/*
 * Reads give null and writes are dropped, so startup code can assign the service locator without
 * first checking which provider is in use.
 */
using Korvex.Quendel.AssetManagement.AddressableAssets;
using Korvex.Vantor.System.Persistence;

namespace Korvex.Vantor.System.EditorBridge;

/// <summary>Null object, used outside authoring tools.</summary>
public sealed class NullEditorInfrastructureProvider : IEditorInfrastructureProvider
{
    public ServiceLocator? ServiceLocator
    {
        get => null;
        set { }
    }

    public RuntimeDataCache? RuntimeDataCache
    {
        get => null;
        set { }
    }

    public IAddressableAssetsProvider? AddressableAssetProvider => null;
}
