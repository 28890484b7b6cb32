using Korvex.Vantor.Global.Tutorial.Config.Interfaces;
using Nimbral.Common.Balancing.Model.Tutorial;

namespace Korvex.Vantor.Global.Tutorial.Data;

/// <summary>Changes the tutorial's state; held only by the tutorial service. Registering an id twice throws.</summary>
public sealed class TutorialDataWriter(TutorialTransientData data)
{
    public void SetSystemActive(bool active) => data.TutorialSystemActive = active;

    public void AddTutorialFlags(TutorialBoolFlags flags) => data.TutorialBoolFlags |= flags;

    public void RemoveTutorialFlags(TutorialBoolFlags flags) => data.TutorialBoolFlags &= ~flags;

    /// <summary>The first step of a module makes the module active.</summary>
    public void RegisterStep(ITutorialStep step, ITutorialModuleConfig module)
    {
        data.Steps.Add(step.Id, step);
        data.StepToModule.Add(step.Id, module);
        if (!data.ActiveModules.TryGetValue(module, out var steps)) data.ActiveModules[module] = steps = [];
        steps.Add(step);
    }

    public void RegisterModuleBalancing(ITutorialModuleConfig module, (TutorialResource Resource, TutorialModule Module) balancing)
    {
        data.ModuleToBalancing.Add(module, balancing);
        data.ModuleConfigs.Add(module.Id, module);
    }

    public void SetStepActive(ITutorialStep step) => data.ActiveSteps[step.Id] = step;

    public void AbortStep(ITutorialStep step) => data.ActiveSteps.Remove(step.Id);

    public void ExitStep(ITutorialStep step)
    {
        data.ActiveSteps.Remove(step.Id);

        // The step's own exit flags may already have finished its module.
        if (data.ActiveModules.TryGetValue(data.StepToModule[step.Id], out var steps)) steps.Remove(step);
    }

    public void ExitModule(ITutorialModuleConfig module) => data.ActiveModules.Remove(module);

    public void SetOverlayAdded() => data.OverlayAdded = true;
}
