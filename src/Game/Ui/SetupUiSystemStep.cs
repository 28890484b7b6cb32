using Korvex.Engine.Assets;
using Korvex.Quendel.UI.UiSystem;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Reads <c>UiSetup.json</c> and creates the director that opens the screens.</summary>
public sealed class SetupUiSystemStep(LoadingStepInitParams initParams, Camera uiCamera, Transform uiRoot)
    : BaseLoadingStep(ApplicationSteps.UiSystem, [ApplicationSteps.Quendel], initParams)
{
    protected override void RunLogicInternal()
    {
        if (App.Assets.LoadResource<TextAsset>("UiSystem/UiSetup") is not { } text)
        {
            Logger.Error("Could not load the uiSetup text asset.");
            OnError("The UI setup is missing.");
            return;
        }

        QuendelContainer.Bind<IUiDirector>(new UiDirector(UiSetupReader.Read(text.Text), uiCamera, uiRoot));
        OnSuccess();
    }
}
