/*
 * Sets up the sound settings at startup, with one persistence shared by the reader and the writer
 * so that both work on the same stored data. The audio service must already be bound, because the
 * step requires it from the locator.
 */
using Korvex.Vantor.Global.Audio;
using Korvex.Vantor.Global.UserSettings.Data;
using Korvex.Vantor.Global.UserSettings.Service;
using Korvex.Vantor.System.Persistence;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Creates the user settings service and applies the stored choices.</summary>
public sealed class UserSettingsDomainStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(ApplicationSteps.UserSettings, [ApplicationSteps.Audio], initParams)
{
    protected override void RunLogicInternal()
    {
        var persistence = new PlayerPrefsPersistence("UserSettings");
        var reader = new UserSettingsDataReader(persistence);
        DataReaders.Cache.Add(reader);
        InitParams.RegisterResponse(DataReaders.Cache.Remove<UserSettingsDataReader>);
        var service = new UserSettingsService(InitParams.ServiceLocator.Require<IAudioService>(), reader, new UserSettingsDataWriter(persistence));
        InitParams.ServiceLocator.Bind<IUserSettingsService>(service, Scope);
        // The stored choices reach the audio service before the step reports success.
        service.LoadSettings();
        OnSuccess();
    }
}
