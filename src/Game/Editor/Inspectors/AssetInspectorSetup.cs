using Korvex.Quendel.AssetManagement.AddressableAssets;

namespace Korvex.Utilities.AssetInspectors;

/// <summary>Makes assets loadable in the inspector's scene, which runs without the game's start-up.</summary>
public sealed class AssetInspectorSetup : Component
{
    protected override void OnCreated()
    {
        if (!QuendelContainer.TryGet<IAddressableAssetsProvider>(out _)) QuendelContainer.Bind<IAddressableAssetsProvider>(new AddressableAssetsProvider());
    }
}
