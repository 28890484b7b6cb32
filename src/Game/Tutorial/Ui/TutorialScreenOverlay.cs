using System.Collections;
using Korvex.Vantor.Global.Tutorial.Config.TutorialSteps.TutorialStepElementData;

namespace Korvex.Vantor.Global.Tutorial.Ui;

/// <summary>Dims the game behind a tutorial popup and blocks clicks on it.</summary>
public sealed class TutorialScreenOverlay : TutorialUiElement
{
    private RoutineHandle? _fade;

    public override TutorialUiElementType ElementType => TutorialUiElementType.ScreenOverlay;

    protected override void Execute(TutorialStepTransition transition, TutorialStepElementConfigData settings, TutorialUiController controller)
    {
        var overlay = (ScreenOverlayConfigData)settings;
        var isEntering = transition == TutorialStepTransition.Enter;
        var type = transition switch
        {
            TutorialStepTransition.Enter => overlay.EnterTransition,
            TutorialStepTransition.Exit => overlay.ExitTransition,
            _ => overlay.AbortTransition,
        };

        // A fade-out that kept running would hide the overlay of the next step.
        if (_fade is not null) StopRoutine(_fade);
        _fade = null;
        var fades = type == ScreenOverlayConfigData.TransitionType.Fade && controller.OverlayFadeTime >= float.Epsilon;
        Owner.SetActive(isEntering || fades);
        if (fades) _fade = StartRoutine(Fade(isEntering, controller));
        else SetOpacity(1, controller);
    }

    private static void SetOpacity(float opacity, TutorialUiController controller)
    {
        for (var i = 0; i < controller.ScreenOverlayCanvasGroup.Count; i++) controller.ScreenOverlayCanvasGroup[i].Alpha = opacity;
    }

    private IEnumerator Fade(bool isEntering, TutorialUiController controller)
    {
        var startTime = Time.ExactSeconds;
        float progress;
        do
        {
            progress = Math.Clamp((float)(Time.ExactSeconds - startTime) / controller.OverlayFadeTime, 0, 1);
            SetOpacity(isEntering ? progress : 1 - progress, controller);
            yield return null;
        }
        while (progress < 1);

        if (!isEntering) Owner.SetActive(false);
    }
}
