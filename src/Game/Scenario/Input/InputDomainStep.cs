using Korvex.Library.Component.TaskDependency;
using Korvex.Vantor.Core.Cameras;
using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.Global.ViewReference;

namespace Korvex.Vantor.System.Startup.ScenarioSteps;

/// <summary>Connects touch input to the building tools and the camera.</summary>
public abstract class InputDomainStep(LoadingStepInitParams initParams, IReadOnlyList<TaskID> prerequisites)
    : BaseLoadingStep(CoreSteps.Input, prerequisites, initParams)
{
    /// <summary>Returns a new list of the tools' listeners.</summary>
    protected abstract List<IInputListener> GetInputListeners(ServiceLocator serviceLocator);

    protected override void RunLogicInternal()
    {
        var listeners = GetInputListeners(InitParams.ServiceLocator);
        if (Find.First<CameraController>() is not { } cameras)
        {
            // Raycasts and gesture thresholds both depend on the camera controller.
            Logger.Error("There's no camera controller in the scene. Expect broken stuff");
            OnSuccess();
            return;
        }

        listeners.Add(cameras);
        var views = GlobalServices.Require<IViewReferenceContainer>();
        var dispatcher = new TouchInputEventDispatcher(views);
        InitParams.RegisterResponse(dispatcher.Dispose);
        InitParams.ServiceLocator.Bind<IMainInputRouter>(new MainInputRouter(views, dispatcher, listeners), Scope);
        OnSuccess();
    }
}

/// <summary>For scenes in which the player only moves the camera.</summary>
public sealed class SimpleInputDomainStep(LoadingStepInitParams initParams)
    : InputDomainStep(initParams, [CoreSteps.Camera, CoreSteps.ViewReferences])
{
    protected override List<IInputListener> GetInputListeners(ServiceLocator serviceLocator) => [];
}
