/*
 * Builds the quality data, shares its reader through the cache, binds the service and applies the
 * detected level, in that order.
 */
using Korvex.Vantor.Global.Quality.Data;
using Korvex.Vantor.Global.Quality.Services;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Detects the device's quality level and applies it.</summary>
public sealed class SetupQualitySettingsDomainStep(LoadingStepInitParams initParams) : BaseLoadingStep(
    ApplicationSteps.QualitySettings,
    [ApplicationSteps.ServiceScope, ApplicationSteps.Logger, ApplicationSteps.NotificationHandler, ApplicationSteps.DataCaches],
    initParams)
{
    protected override void RunLogicInternal()
    {
        var data = new QualitySettingsTransientData();
        // The reader and the writer below must wrap the same data object, or readers would never
        // see a level change.
        var reader = new QualitySettingsDataReader(data);
        DataReaders.Cache.Add(reader);
        InitParams.RegisterResponse(DataReaders.Cache.Remove<QualitySettingsDataReader>);

        var service = new QualitySettingsService(new QualitySettingsDataWriter(data), reader);
        InitParams.ServiceLocator.Bind<IQualitySettingsService>(service, Scope);
        // Has to follow the construction above, whose constructor stores the detected level that
        // is applied here.
        service.SetDeviceSpecificQualityLevel();
        OnSuccess();
    }
}
