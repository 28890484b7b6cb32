/*
 * Binds the preset quality service under its interface and applies the build-mode level before it
 * reports success, so that a level is already chosen when the step completes.
 */
using Korvex.Vantor.Global.Quality.Services;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Creates the quality settings service.</summary>
public sealed class SetupQualitySettingsDomainStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(ApplicationSteps.QualitySettings, [ApplicationSteps.ServiceScope, ApplicationSteps.Logger], initParams)
{
    protected override void RunLogicInternal()
    {
        var service = new PresetQualitySettingsService();
        InitParams.ServiceLocator.Bind<IQualitySettingsService>(service, Scope);
        service.SetDeviceSpecificQualityLevel();
        OnSuccess();
    }
}
