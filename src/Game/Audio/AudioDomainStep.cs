using Korvex.Quendel.Audio.AudioManager;
using Korvex.Quendel.Audio.AudioManager.Testing;
using Korvex.Vantor.Global.Audio;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Creates the audio manager and the audio service. The initializer also binds the asset provider that the game uses.</summary>
public sealed class AudioDomainStep(LoadingStepInitParams initParams, AudioManagerInitializer audioManagerInitializer)
    : BaseLoadingStep(ApplicationSteps.Audio, [ApplicationSteps.ServiceScope], initParams)
{
    protected override void RunLogicInternal()
    {
        audioManagerInitializer.Register();
        var adapter = new AudioManagerAdapter(QuendelContainer.Get<IAudioManager>());
        InitParams.ServiceLocator.Bind<IAudioService>(new AudioService(new AudioDataWriter(adapter)), Scope);
        OnSuccess();
    }
}
