using Korvex.Engine;
using Korvex.Quendel.AssetManagement.AddressableAssets;
using Korvex.Quendel.Audio.AudioManager.Models;
using Korvex.Quendel.Core;

namespace Korvex.Quendel.Audio.AudioManager.Testing;

/// <summary>Creates the audio manager, binds it in the container and updates it. The pooled sources become children of this object.</summary>
public sealed class AudioManagerInitializer : Component
{
    [Authored] private AudioAssetReferences _references = null!;

    /// <summary>Must be false where a loading step calls <see cref="Register"/>, or there are two managers.</summary>
    [Authored] private bool _autoRegister = true;

    private AudioManager? _audioManager;

    public void Register()
    {
        if (!QuendelContainer.HasBind<IRoutineRunner>()) QuendelContainer.Bind<IRoutineRunner>(RoutineRunner.Instance);
        if (!QuendelContainer.HasBind<IAddressableAssetsProvider>()) QuendelContainer.Bind<IAddressableAssetsProvider>(new AddressableAssetsProvider());
        _audioManager = new AudioManager(
            QuendelContainer.Get<IAddressableAssetsProvider>(), _references, QuendelContainer.Get<IRoutineRunner>(), Transform);
        QuendelContainer.Bind<IAudioManager>(_audioManager);
    }

    protected override void OnCreated()
    {
        if (_autoRegister) Register();
    }

    protected override void OnUpdate() => _audioManager?.Update();
}
