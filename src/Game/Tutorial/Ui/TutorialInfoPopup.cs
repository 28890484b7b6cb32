using Korvex.Vantor.Global.Tutorial.Config.TutorialSteps.TutorialStepElementData;

namespace Korvex.Vantor.Global.Tutorial.Ui;

/// <summary>One page of the controller's popup.</summary>
public sealed class TutorialInfoPopup : TutorialUiElement
{
    private static readonly ILogger _logger = LoggerProvider.Get<TutorialInfoPopup>();

    public override TutorialUiElementType ElementType => TutorialUiElementType.InfoPopup;

    /// <summary>Called by the page's button.</summary>
    public void OnClose()
    {
        if (!IsStepActive) return;
        if (CurrentSettings is InfoPopupConfigData popup && Controller is { } controller)
        {
            controller.FireTutorialEvent(popup.FireOnClose);
            return;
        }

        _logger.Error(
            "Could not fire tutorial on close event. One dependency was null.({0},{1}) ({2},{3})",
            "_infoPopupConfigData", CurrentSettings, "_tutorialUiController", Controller);
    }

    protected override void Execute(TutorialStepTransition transition, TutorialStepElementConfigData settings, TutorialUiController controller)
    {
        if (transition != TutorialStepTransition.Enter)
        {
            if (controller.FindActive<TutorialInfoPopup>() is { } other) other.ShowAgain();
            else controller.InfoPopupAnimator.SetBool("Visible", false);
            return;
        }

        controller.DisableTutorialElementsOfType(typeof(TutorialInfoPopup));
        controller.InfoPopupParentSceneObject.SetActive(true);
        controller.InfoPopupTransform.SizeDelta = ((InfoPopupConfigData)settings).Size;
        Owner.SetActive(true);
        controller.InfoPopupAnimator.SetBool("Visible", true);
    }
}
