namespace Korvex.Vantor.Global.Tutorial.Ui;

/// <summary>Lets a button or an animation event fire tutorial events.</summary>
public sealed class TutorialFireEventController : ControllerComponent, IController
{
    [Authored] private List<TutorialEvent> _eventToFire = [];

    [Inject(Optional = true)] private ITutorialService? _tutorialService;

    public void FireEvent()
    {
        foreach (var tutorialEvent in _eventToFire) _tutorialService?.FireTutorialEvent(tutorialEvent);
    }
}
