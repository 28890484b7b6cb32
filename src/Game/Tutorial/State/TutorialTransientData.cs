using Korvex.Vantor.Global.Tutorial.Config.Interfaces;
using Nimbral.Common.Balancing.Model.Tutorial;

namespace Korvex.Vantor.Global.Tutorial.Data;

/// <summary>The tutorial's state for one run of the game. Finished modules are stored by the backend.</summary>
public sealed class TutorialTransientData
{
    /// <summary>While false, no flag reads as set.</summary>
    public bool TutorialSystemActive { get; set; } = true;

    public TutorialBoolFlags TutorialBoolFlags { get; set; }

    public Dictionary<string, ITutorialStep> ActiveSteps { get; } = [];

    /// <summary>The enabled steps of all modules that were activated, by id.</summary>
    public Dictionary<string, ITutorialStep> Steps { get; } = [];

    public Dictionary<ITutorialModuleConfig, (TutorialResource Resource, TutorialModule Module)> ModuleToBalancing { get; } = [];

    public Dictionary<string, ITutorialModuleConfig> StepToModule { get; } = [];

    public Dictionary<string, ITutorialModuleConfig> ModuleConfigs { get; } = [];

    /// <summary>The unfinished modules, each with its steps that have not exited yet.</summary>
    public Dictionary<ITutorialModuleConfig, HashSet<ITutorialStep>> ActiveModules { get; } = [];

    public bool OverlayAdded { get; set; }
}
