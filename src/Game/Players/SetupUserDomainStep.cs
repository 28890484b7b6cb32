using Korvex.Nimbral.Libs.Rest.User;
using Korvex.Vantor.Global.User.Data;
using Korvex.Vantor.Global.User.Services;
using Korvex.Vantor.Utilities.TimeUtils;
using Nimbral.ClientAPI.User;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Creates the user service and its reader.</summary>
public sealed class SetupUserDomainStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(ApplicationSteps.User, [ApplicationSteps.RestService], initParams)
{
    protected override void RunLogicInternal()
    {
        var data = new TransientUserData();
        data.Initialize();
        DataReaders.Cache.Add(new UserDataReader(data));
        InitParams.RegisterResponse(DataReaders.Cache.Remove<UserDataReader>);
        IUserApiAsync api = Environment.IsOfflineMode || Environment.IsScenarioEditor
            ? new MockUserApi()
            : new UserApiAsync(InitParams.ServiceLocator.Require<IVantorRestServiceAsync>());
        InitParams.ServiceLocator.Bind<IUserService>(new UserService(new UserDataWriter(data), api, new EngineTimeProvider()), Scope);
        Logger.Info("User context initialized");
        OnSuccess();
    }
}
