/*
 * Loads the screen's template and instantiates it under the UI root, once the steps for the setup
 * data, the UI system and filtering are done.
 */
using Korvex.Vantor.System.AssetLoading;
using Korvex.Vantor.System.Startup;

namespace Korvex.Vantor.ScenarioEditor.Startup;

/// <summary>Creates the editor's screen. It outlives the reloads of the area, each of which initializes its controllers again.</summary>
public sealed class ScenarioEditorScreenStep(LoadingStepInitParams initParams, Transform uiRoot)
    : BaseLoadingStep(ScenarioEditorSteps.Screen, [ScenarioEditorSteps.SetupData, ApplicationSteps.UiSystem, ApplicationSteps.Filtering], initParams)
{
    private const string Template = "ScenarioEditorScreen";

    protected override void RunLogicInternal() => Assets.LoadAsset<SceneObject>(Template, template =>
    {
        // The load may finish after the area was left. The step then creates nothing and reports
        // neither success nor error.
        if (InitParams.IsAreaLeft) return;
        if (template is null)
        {
            OnError("The editor's screen cannot be loaded.");
            return;
        }

        var screen = Templates.Instantiate(template, uiRoot.Owner);
        InitParams.RegisterResponse(() => EngineObject.Destroy(screen));
        OnSuccess();
    });
}
