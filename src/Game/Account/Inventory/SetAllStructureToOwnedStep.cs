/*
 * Marks all structures as owned in developer mode and reports success either way. It names
 * Inventory as a prerequisite because the service must be bound first.
 */
using Korvex.Vantor.Global.Inventory.Services;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>In developer mode, makes every structure available without buying it.</summary>
public sealed class SetAllStructureToOwnedStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(ApplicationSteps.SetAllStructureToOwned, [ApplicationSteps.Balancing, ApplicationSteps.Inventory], initParams)
{
    protected override void RunLogicInternal()
    {
        // The method is called on the concrete class; any other implementation is passed over.
        if (Environment.IsDeveloperMode && InitParams.ServiceLocator.Require<IInventoryService>() is InventoryService inventory)
            inventory.SetAllStructuresToOwnedLocally();
        OnSuccess();
    }
}
