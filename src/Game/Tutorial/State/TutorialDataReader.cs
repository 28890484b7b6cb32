/*
 * Answers questions about the tutorial from the TutorialTransientData it is given.
 * TutorialDataWriter changes that same kind of object, so a write is visible here at once when
 * both share one instance. Queries for flags and active steps also need the system to be active,
 * while lookups of modules and registered steps ignore that switch.
 */
using System.Diagnostics.CodeAnalysis;
using Korvex.Vantor.Global.Tutorial.Config.Interfaces;
using Nimbral.Common.Balancing.Model.Tutorial;

namespace Korvex.Vantor.Global.Tutorial.Data;

/// <inheritdoc cref="ITutorialDataReaderInternal"/>
public sealed class TutorialDataReader(TutorialTransientData data) : ITutorialDataReaderInternal
{
    /// <summary>
    /// Needs all requested bits: with only BuildView (4) stored, asking for 4 | 8 yields 4, not 12,
    /// so false. None reads as set while the system is active.
    /// </summary>
    public bool IsFlagSet(TutorialBoolFlags flags) => data.TutorialSystemActive && (data.TutorialBoolFlags & flags) == flags;

    public TutorialBoolFlags GetCurrentFlags() => data.TutorialSystemActive ? data.TutorialBoolFlags : TutorialBoolFlags.None;

    public bool IsSystemActive() => data.TutorialSystemActive;

    public bool TryGetActiveStep(string stepId, [NotNullWhen(true)] out ITutorialStep? step)
    {
        step = null;
        return data.TutorialSystemActive && data.ActiveSteps.TryGetValue(stepId, out step);
    }

    /// <summary>
    /// A module without an entry, whether finished or not yet registered, counts as complete.
    /// </summary>
    public bool AllStepsComplete(ITutorialModuleConfig module) => !data.ActiveModules.TryGetValue(module, out var steps) || steps.Count == 0;

    public ITutorialModuleConfig GetModuleByStep(ITutorialStep step) => data.StepToModule[step.Id];

    public (TutorialResource Resource, TutorialModule Module) GetModuleBalancing(ITutorialModuleConfig module) => data.ModuleToBalancing[module];

    public bool IsOverlayAdded() => data.OverlayAdded;

    public bool AllStepsComplete() => data.ActiveModules.Count == 0;

    public ITutorialModuleConfig GetModuleById(string moduleId) => data.ModuleConfigs[moduleId];

    public List<ITutorialModuleConfig> GetActiveModules() => [.. data.ActiveModules.Keys];

    public ITutorialStep GetStepById(string stepId) => data.Steps[stepId];

    public bool IsModuleActive(ITutorialModuleConfig module) => data.ActiveModules.ContainsKey(module);
}
