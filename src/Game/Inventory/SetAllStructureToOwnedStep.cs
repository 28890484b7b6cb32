/*
 * Fills the local inventory with structures in developer mode, once balancing data and the
 * inventory service are ready.
 */
using Korvex.Vantor.Global.Inventory.PracticeChallenge;
using Korvex.Vantor.Global.Inventory.Services;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>In developer mode, makes every structure available without buying it.</summary>
public sealed class SetAllStructureToOwnedStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(ApplicationSteps.SetAllStructureToOwned, [ApplicationSteps.Balancing, ApplicationSteps.Inventory], initParams)
{
    protected override void RunLogicInternal()
    {
        // The bound service may be the practice decorator, which lacks the method needed below.
        var service = PracticeChallengeInventoryService.Unwrap(InitParams.ServiceLocator.Require<IInventoryService>());
        if (Environment.IsDeveloperMode && service is InventoryService inventory) inventory.SetAllStructuresToOwnedLocally();
        // Reported in every mode, including when nothing was changed.
        OnSuccess();
    }
}
