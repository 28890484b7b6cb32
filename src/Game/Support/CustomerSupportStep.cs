/*
 * Runs after login because the service's constructor logs the current user in at the desk.
 */
using Korvex.Vantor.System.CustomerSupport;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Creates the customer-support service for the logged-in player.</summary>
public sealed class CustomerSupportStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(ApplicationSteps.CustommerSupport, [ApplicationSteps.Login], initParams)
{
    protected override void RunLogicInternal()
    {
        var desk = new LocalSupportDesk();
        InitParams.RegisterResponse(desk.Dispose);
        // With null support settings the service is still bound, but its calls reach no desk.
        InitParams.ServiceLocator.Bind<ICustomerSupportService>(new SupportDeskService(desk, Environment.Services.Support), Scope);
        OnSuccess();
    }
}
