using Korvex.Vantor.Global.Tutorial.Config.TutorialSteps.TutorialStepElementData;

namespace Korvex.Vantor.Global.Tutorial.Ui;

/// <summary>An element of the overlay that steps show and hide.</summary>
public abstract class TutorialUiElement : GuidUiElement
{
    /// <summary>
    /// The settings of the active steps that show this element, oldest first. One step is often entered just before its predecessor
    /// ends, and that end must not hide the element.
    /// </summary>
    private readonly List<TutorialStepElementConfigData> _requests = [];

    public bool IsStepActive => _requests.Count > 0;

    public abstract TutorialUiElementType ElementType { get; }

    /// <summary>Null while no step shows the element.</summary>
    protected TutorialStepElementConfigData? CurrentSettings => _requests.LastOrDefault();

    protected TutorialUiController? Controller { get; private set; }

    public void ExecuteTransition(TutorialStepTransition transition, TutorialStepElementConfigData settings, TutorialUiController controller)
    {
        Controller = controller;
        var wasCurrent = CurrentSettings == settings;
        _requests.Remove(settings);
        if (transition == TutorialStepTransition.Enter)
        {
            _requests.Add(settings);
            Execute(transition, settings, controller);
        }
        else if (wasCurrent && IsStepActive)
        {
            ShowAgain();
        }
        else if (wasCurrent)
        {
            Execute(transition, settings, controller);
        }
    }

    /// <summary>Repeats the entrance if a step still shows the element.</summary>
    public void ShowAgain()
    {
        if (CurrentSettings is { } settings && Controller is { } controller) Execute(TutorialStepTransition.Enter, settings, controller);
    }

    protected abstract void Execute(TutorialStepTransition transition, TutorialStepElementConfigData settings, TutorialUiController controller);
}
