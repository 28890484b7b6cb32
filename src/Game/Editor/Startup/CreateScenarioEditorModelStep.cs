/*
 * Supplies the editor's own data to the model creation of the base step. The setup comes from the
 * editor's utilities, the map is deserialized from the JSON text inside that setup, and LoadModel
 * adds the finished model to the runtime cache.
 */
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Data;
using Korvex.Vantor.ScenarioEditor.Utils;
using Korvex.Vantor.System.Persistence;
using Korvex.Vantor.System.Persistence.Model;
using Korvex.Vantor.System.Startup.ScenarioSteps;
using Korvex.Vantor.Utilities.Serialization;
using LoadingStep = Korvex.Library.Component.TaskDependency.Task;

namespace Korvex.Vantor.ScenarioEditor.Startup;

/// <summary>Creates the editor's data model from the whole map of the current setup. Every layer may be edited.</summary>
public sealed class CreateScenarioEditorModelStep(
    RuntimeDataCache runtimeDataCache,
    Action<Action> registerDispose,
    ILogger logger,
    LoadingStep.SuccessCallback? onSuccess,
    LoadingStep.ErrorCallback? onError)
    : CreateCoreModelStep(runtimeDataCache, registerDispose, logger, onSuccess, onError)
{
    protected override Task<ChallengeSetupSettings?> LoadChallengeSetup()
    {
        // The setup is available at once, so the method returns a completed task. A missing setup
        // is logged and passed on as null, not thrown.
        var setup = ScenarioEditorUtilitiesProvider.GetUtilities().GetCurrentChallengeSetupSettings();
        if (setup is null) Logger.Error("There was no map challengeSetup found when loading the scenario editor challengeSetup.");
        return Task.FromResult(setup);
    }

    protected override PersistentMapDataModel? GetScenarioDataModel(ChallengeSetupSettings challengeSetupSettings) =>
        SerializationUtils.DeserializeFromString<PersistentMapDataModel>(challengeSetupSettings.MapContentJson);

    protected override void LoadModel(RuntimeDataCache runtimeDataCache)
    {
        // Starts from the base step's core model and replaces only its placement sources. The
        // model is added to the cache last, so that readers find it with these permissions already
        // set.
        var model = CreateCoreUserDataModel();
        model.PlacementSourceModel = new TransientDomainModel<PlacementSourceTransientModel>(new PlacementSourceTransientModel
        {
            CurrentSource = PlacementSource.MapSpace,
            CanEditRoads = PlacementSource.All,
            CanEditStructures = PlacementSource.All,
            CanDelete = PlacementSource.All,
        });
        runtimeDataCache.Add(model);
    }
}
