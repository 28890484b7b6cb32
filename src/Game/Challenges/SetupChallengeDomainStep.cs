using Korvex.Nimbral.Libs.Rest.Base;
using Korvex.Nimbral.Libs.Rest.Challenge;
using Korvex.Vantor.Data;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Challenge.Services;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Global.User.Services;
using Korvex.Vantor.Meta.MessageInbox.Services;
using Korvex.Vantor.System.Bootstraps;
using Nimbral.ClientAPI.Scheduling;
using Vantor.ClientAPI.Challenge;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Binds the challenges service and selects the challenge given in the start settings, if any.</summary>
public sealed class SetupChallengeDomainStep(LoadingStepInitParams initParams) : BaseLoadingStep(
    ApplicationSteps.Challenge,
    [ApplicationSteps.RestService, ApplicationSteps.Inventory, ApplicationSteps.MessageInbox, ApplicationSteps.Balancing, ApplicationSteps.User],
    initParams)
{
    protected override void RunLogicInternal()
    {
        var model = InitParams.RuntimeDataCache.GetModel<ApplicationDataModel>().ChallengesModel.TransientModel;
        var reader = new ChallengesDataReader(model);
        DataReaders.Cache.Add(reader);
        InitParams.RegisterResponse(DataReaders.Cache.Remove<ChallengesDataReader>);

        var services = InitParams.ServiceLocator;
        var transport = services.Require<IVantorRestServiceAsync>();
        var service = new ChallengesService(
            new ChallengesDataWriter(model),
            Environment.IsOfflineMode ? new MockChallengeApi() : new ChallengeApi(services.Require<IVantorRestService>()),
            Environment.IsOfflineMode ? new MockChallengeApiAsync() : new ChallengeApiAsync(transport),
            Environment.IsOfflineMode ? new MockSchedulingApiAsync() : new SchedulingApiAsync(transport),
            services.Require<IInventoryService>(),
            services.Require<IMessageInboxService>(),
            services.Require<IUserService>());
        services.Bind<IChallengesService>(service, Scope);

        if (StartSettings.Challenge is { } name) TaskRunner.Start(Select(name, service, reader), onException: exception => OnException(exception));
        else OnSuccess();
    }

    /// <summary>Prefers the challenge's open run. Without one the design can be built but not submitted.</summary>
    private async Task Select(string name, ChallengesService service, ChallengesDataReader reader)
    {
        if (Balancing.GetAll<ChallengeResource>().FirstOrDefault(challenge => challenge.Name == name) is { } resource)
        {
            await service.RequestViewableChallenges();
            if (InitParams.IsAreaLeft) return;
            var reference = ResourceRef<ChallengeResource>.Of(resource);
            var run = reader.GetViewableChallengesForPhase(ChallengePhase.Submission).Find(open => open.ResourceRef == reference);
            if (run is null) Logger.Info("The challenge '{0}' has no open run, so its design cannot be submitted.", name);
            service.SetCurrentChallenge(run ?? new ChallengeData { ResourceRef = reference });
        }
        else
        {
            Logger.Error("There is no challenge '{0}'. Playing the sandbox instead.", name);
        }

        OnSuccess();
    }
}
