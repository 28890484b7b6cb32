using Korvex.Vantor.Global.Loca.Adapters;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Global.Loca.Services;
using Korvex.Vantor.Utilities.Constants;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Loads the localized texts. The device language is ignored.</summary>
public sealed class LoadStartupLocaStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(ApplicationSteps.LoadStartupLoca, [ApplicationSteps.DataCaches, ApplicationSteps.ServiceScope], initParams)
{
    private const string English = "English";

    protected override void RunLogicInternal()
    {
        var locaData = new LocaData(English, [new Language(English, "en-US", English)]);
        var adapter = new TrovLocaAdapter(ProjectPaths.STARTUP_LOCA_RESOURCES_PATH);
        var writer = new LocaDataWriter(adapter);
        var reader = new LocaDataReader(locaData, adapter);
        var service = new VantorLocaService(reader, writer);
        service.Initialize(reader.DefaultLanguageId);
        InitParams.ServiceLocator.Bind<IVantorLocaService>(service, Scope);
        DataReaders.Cache.Add(reader);
        OnSuccess();
    }
}
