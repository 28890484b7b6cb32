using System.Diagnostics.CodeAnalysis;
using Korvex.Vantor.Global.Tutorial.Config.Interfaces;
using Nimbral.Common.Balancing.Model.Tutorial;

namespace Korvex.Vantor.Global.Tutorial.Data;

/// <summary>Reads steps and modules, for the tutorial itself. The Get methods throw for an unknown key.</summary>
public interface ITutorialDataReaderInternal : ITutorialDataReader
{
    bool TryGetActiveStep(string stepId, [NotNullWhen(true)] out ITutorialStep? step);

    bool AllStepsComplete(ITutorialModuleConfig module);

    ITutorialModuleConfig GetModuleByStep(ITutorialStep step);

    (TutorialResource Resource, TutorialModule Module) GetModuleBalancing(ITutorialModuleConfig module);

    bool IsOverlayAdded();

    /// <summary>True when no module is active.</summary>
    bool AllStepsComplete();

    ITutorialModuleConfig GetModuleById(string moduleId);

    /// <summary>Returns a copy.</summary>
    List<ITutorialModuleConfig> GetActiveModules();

    ITutorialStep GetStepById(string stepId);

    bool IsModuleActive(ITutorialModuleConfig module);
}
