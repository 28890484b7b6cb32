using Korvex.Engine.Animation;
using Korvex.Vantor.Core.Cameras.Notifications;
using Korvex.Vantor.Global.Tutorial.Config.Interfaces;
using Korvex.Vantor.Meta.PlayerProfile;
using Korvex.Vantor.System.Bootstraps;

namespace Korvex.Vantor.Global.Tutorial.Ui;

/// <summary>Plays the elements of the tutorial's steps. It serves all areas, so it is not registered with any of them.</summary>
public sealed class TutorialUiController : GuidUiElement, IDisposable
{
    private static readonly ILogger _logger = LoggerProvider.Get<TutorialUiController>();

    [Authored] private List<TutorialUiElement> _registeredObjects = [];
    [Authored] private float _overlayFadeTime = 1;
    [Authored] private SceneObject _infoBoxParentSceneObject = null!;
    [Authored] private Animator _infoBoxAnimator = null!;
    [Authored] private RectTransform _infoBoxElementRect = null!;
    [Authored] private RectTransform _infoBoxRootRect = null!;
    [Authored] private SceneObject _infoPopupParentSceneObject = null!;
    [Authored] private Animator _infoPopupAnimator = null!;
    [Authored] private RectTransform _infoPopupTransform = null!;
    [Authored] private List<CanvasGroup> _screenOverlayCanvasGroup = [];
    [Authored] private RichLabel _infoBoxText = null!;
    [Authored] private RichLabel _infoBoxTitle = null!;
    [Authored] private EditPlayerProfileController _editPlayerProfileController = null!;

    private Dictionary<string, TutorialUiElement> _idToElementDict = [];
    private ITutorialService? _tutorialService;
    private Action? _unsubscribeAction;

    public IReadOnlyList<TutorialUiElement> RegisteredElements => _registeredObjects;

    public IReadOnlyDictionary<string, TutorialUiElement> IdToElementDict => _idToElementDict;

    public float OverlayFadeTime => _overlayFadeTime;

    public SceneObject InfoBoxParentSceneObject => _infoBoxParentSceneObject;

    public Animator InfoBoxAnimator => _infoBoxAnimator;

    public RectTransform InfoBoxElementRect => _infoBoxElementRect;

    public RectTransform InfoBoxRootRect => _infoBoxRootRect;

    public SceneObject InfoPopupParentSceneObject => _infoPopupParentSceneObject;

    public Animator InfoPopupAnimator => _infoPopupAnimator;

    public RectTransform InfoPopupTransform => _infoPopupTransform;

    public IReadOnlyList<CanvasGroup> ScreenOverlayCanvasGroup => _screenOverlayCanvasGroup;

    public RichLabel InfoBoxText => _infoBoxText;

    public RichLabel InfoBoxTitle => _infoBoxTitle;

    public void InitializeController(ServiceLocator services)
    {
        var bus = NotificationBuses.Application;
        bus.Subscribe<TutorialStepUpdateNotification>(update => ExecuteStep(update.TutorialStep, update.StepTransition), ref _unsubscribeAction);
        bus.Subscribe<WillChangeContextNotification>(_ => ForceExitBrimsy(), ref _unsubscribeAction);
        NotificationBuses.Core.Subscribe<CameraViewModeChangedNotification>(OnViewModeChanged, ref _unsubscribeAction);
        _tutorialService = services.Require<ITutorialService>();
        services.Initialize(_editPlayerProfileController);
    }

    public void ExecuteStep(ITutorialStep step, TutorialStepTransition transition)
    {
        foreach (var settings in step.GetAllRegisteredElements())
        {
            if (IdToElementDict.TryGetValue(settings.ElementUiId, out var element)) element.ExecuteTransition(transition, settings, this);
            else _logger.Error("Element {0} not found", settings);
        }
    }

    public void ForceExitBrimsy() => DisableTutorialElementsOfType(typeof(TutorialBrimsy));

    public void DisableTutorialElementsOfType(Type type)
    {
        foreach (var element in _registeredObjects)
        {
            if (element.GetType() == type) element.Owner.SetActive(false);
        }
    }

    /// <summary>An element of the class that a step currently shows, or null.</summary>
    public T? FindActive<T>()
        where T : TutorialUiElement =>
        _registeredObjects.OfType<T>().FirstOrDefault(static element => element.IsStepActive);

    public void FireTutorialEvent(TutorialEvent tutorialEvent) => _tutorialService?.FireTutorialEvent(tutorialEvent);

    public void Dispose()
    {
        if (_unsubscribeAction is null) return;
        _unsubscribeAction();
        _unsubscribeAction = null;
        _editPlayerProfileController.Dispose();
    }

    protected override void OnCreated() => _idToElementDict = _registeredObjects.ToDictionary(static element => element.UiElementId);

    protected override void OnDestroyed() => Dispose();

    private void OnViewModeChanged(CameraViewModeChangedNotification change)
    {
        ForceExitBrimsy();

        // The service is notified first and may already have entered the new view's hint.
        FindActive<TutorialBrimsy>()?.ShowAgain();
    }
}
