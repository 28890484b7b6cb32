/*
 * Wires up the error toasts: reader and writer get the same ErrorsTransientModel from the
 * application data model, and the writer goes only to the bound ErrorsService.
 */
using Korvex.Vantor.Data;
using Korvex.Vantor.Global.Errors.Data;
using Korvex.Vantor.Global.Errors.Services;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Creates the error toast service.</summary>
public sealed class SetupErrorsDomainStep(LoadingStepInitParams initParams) : BaseLoadingStep(
    ApplicationSteps.Errors, [ApplicationSteps.AreaModel, ApplicationSteps.NotificationHandler, ApplicationSteps.UiSystem], initParams)
{
    protected override void RunLogicInternal()
    {
        var model = InitParams.RuntimeDataCache.GetModel<ApplicationDataModel>().ErrorsModel.TransientModel;
        // Must come before the ErrorsService is created, whose field initialiser requires this
        // reader from the cache.
        DataReaders.Cache.Add(new ErrorsDataReader(model));
        InitParams.RegisterResponse(DataReaders.Cache.Remove<ErrorsDataReader>);
        InitParams.ServiceLocator.Bind<IErrorsService>(new ErrorsService(new ErrorsDataWriter(model)), Scope);
        OnSuccess();
    }
}
