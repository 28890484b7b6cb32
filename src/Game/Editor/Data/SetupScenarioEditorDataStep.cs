/*
 * Sets up the state that the scenario editor shares, after the service scope, inventory and
 * balancing steps; the inventory must be an InventoryService, or the cast throws.
 */
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.ScenarioEditor.Data;
using Korvex.Vantor.ScenarioEditor.Services;
using Korvex.Vantor.System.Startup;

namespace Korvex.Vantor.ScenarioEditor.Startup;

/// <summary>Creates the editor's data and service, and makes every structure available.</summary>
public sealed class SetupScenarioEditorDataStep(LoadingStepInitParams initParams) : BaseLoadingStep(
    ScenarioEditorSteps.SetupData, [ApplicationSteps.ServiceScope, ApplicationSteps.Inventory, ApplicationSteps.Balancing], initParams)
{
    protected override void RunLogicInternal()
    {
        // The reader and the writer wrap this one object, so a name set through the service is
        // visible to readers at once.
        var data = new ScenarioEditorData();
        DataReaders.Cache.Add(new ScenarioEditorDataReader(data));
        GlobalServices.Bind<IScenarioEditorService>(new ScenarioEditorService(new ScenarioEditorDataWriter(data)));
        ((InventoryService)InitParams.ServiceLocator.Require<IInventoryService>()).SetAllStructuresToOwnedLocally();
        OnSuccess();
    }
}
