/*
 * Publishes the service locator from its init parameters once the services step has run. With the
 * null provider the assignment has no effect, yet the step succeeds.
 */
using Korvex.Vantor.System.EditorBridge;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Lets authoring tools find the services.</summary>
public sealed class SetupEditorServiceLocatorStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(ApplicationSteps.EditorServiceLocator, [ApplicationSteps.Services], initParams)
{
    protected override void RunLogicInternal()
    {
        EditorInfrastructureProvider.Instance.ServiceLocator = InitParams.ServiceLocator;
        OnSuccess();
    }
}
