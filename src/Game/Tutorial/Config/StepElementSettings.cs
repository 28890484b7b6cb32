namespace Korvex.Vantor.Global.Tutorial.Config.TutorialSteps.TutorialStepElementData;

/// <summary>The kinds of element that a step can show.</summary>
public enum TutorialUiElementType
{
    ScreenOverlay = 0,
    AreaHighlight = 1,

    /// <summary>The mascot.</summary>
    Brimsy = 2,
    InfoPopup = 3,
    InfoBox = 4,
    PracticeChallengeRewards = 5,
}

/// <summary>The side that an element faces.</summary>
public enum TutorialElementOrientation
{
    Right = 0,
    Left = 1,
}

/// <summary>Names an element of the tutorial overlay that a step shows. Subclasses add how it is shown.</summary>
public abstract class TutorialStepElementConfigData(string name, string elementUiId)
{
    private string _name = name;
    private string _elementUiId = elementUiId;

    public string Name => _name;

    public string ElementUiId => _elementUiId;

    public void UpdateName(string newName) => _name = newName;

    public override string ToString() => $"{_name} ({_elementUiId})";
}

/// <summary>How the dimming overlay appears and disappears.</summary>
public sealed class ScreenOverlayConfigData(string name, string elementUiId) : TutorialStepElementConfigData(name, elementUiId)
{
    private TransitionType _enterTransition = TransitionType.Instant;
    private TransitionType _exitTransition = TransitionType.Instant;
    private TransitionType _abortTransition = TransitionType.Instant;

    public ScreenOverlayConfigData()
        : this("", "")
    {
    }

    /// <summary>Whether the element switches instantly or fades.</summary>
    public enum TransitionType
    {
        Instant = 0,
        Fade = 1,
    }

    public TransitionType EnterTransition => _enterTransition;

    public TransitionType ExitTransition => _exitTransition;

    public TransitionType AbortTransition => _abortTransition;
}

/// <summary>A highlight has no settings: the element itself names its controls.</summary>
public sealed class AreaHighlightConfigData(string name, string elementUiId) : TutorialStepElementConfigData(name, elementUiId)
{
    public AreaHighlightConfigData()
        : this("", "")
    {
    }
}

/// <summary>Where the mascot stands, and the animator triggers of its three animations; an empty trigger is skipped.</summary>
public sealed class BrimsyConfigData(string name, string elementUiId) : TutorialStepElementConfigData(name, elementUiId)
{
    private Vector2 _anchorMin = new(0.5f, 0.5f);
    private Vector2 _anchorMax = new(0.5f, 0.5f);
    private Vector2 _position = Vector2.Zero;
    private TutorialElementOrientation _orientation = TutorialElementOrientation.Right;
    private float _scale = 1;
    private string _enterAnimation = "Enter_WalkHorizontal";
    private string _presentAnimation = "Present_cheerful";
    private string _exitAnimation = "Leave_WalkHorizontal";

    public BrimsyConfigData()
        : this("", "")
    {
    }

    public Vector2 AnchorMin => _anchorMin;

    public Vector2 AnchorMax => _anchorMax;

    public Vector2 Position => _position;

    public TutorialElementOrientation Orientation => _orientation;

    public float Scale => _scale;

    public string EnterAnimation => _enterAnimation;

    public string PresentAnimation => _presentAnimation;

    public string ExitAnimation => _exitAnimation;
}

/// <summary>The size of a popup and the event that its button fires.</summary>
public sealed class InfoPopupConfigData(string name, string elementUiId) : TutorialStepElementConfigData(name, elementUiId)
{
    private Vector2 _size = new(960, 560);
    private TutorialEvent _fireOnClose = TutorialEvent.DefaultInfoPopupClosed;

    public InfoPopupConfigData()
        : this("", "")
    {
    }

    public Vector2 Size => _size;

    public TutorialEvent FireOnClose => _fireOnClose;
}

/// <summary>The place and the texts of a hint.</summary>
public sealed class InfoBoxConfigData(string name, string elementUiId) : TutorialStepElementConfigData(name, elementUiId)
{
    private Vector2 _position = Vector2.Zero;
    private Vector2 _size = new(960, 560);
    private Vector2 _anchorMin = new(0.5f, 0.5f);
    private Vector2 _anchorMax = new(0.5f, 0.5f);
    private TutorialElementOrientation _orientation = TutorialElementOrientation.Right;
    private float _verticalAlignment = 0.5f;
    private string _titleElementLocaId = "";
    private string _titleElementTest = "";
    private string _textElementLocaId = "";
    private string _textElementTest = "";

    public InfoBoxConfigData()
        : this("", "")
    {
    }

    public Vector2 Position => _position;

    public Vector2 Size => _size;

    public Vector2 AnchorMin => _anchorMin;

    public Vector2 AnchorMax => _anchorMax;

    public TutorialElementOrientation Orientation => _orientation;

    /// <summary>The height of the speech pointer on the edge of the box, 0 to 1 from the bottom.</summary>
    public float VerticalAlignment => _verticalAlignment;

    public string TitleElementLocaId => _titleElementLocaId;

    /// <summary>The literal title, used when there is no id.</summary>
    public string TitleElementTest => _titleElementTest;

    public string TextElementLocaId => _textElementLocaId;

    /// <summary>The literal text, used when there is no id.</summary>
    public string TextElementTest => _textElementTest;
}

/// <summary>The event that the button of the rewards panel fires.</summary>
public sealed class TutorialPracticeChallengeRewardsData(string name, string elementUiId) : TutorialStepElementConfigData(name, elementUiId)
{
    private TutorialEvent _fireOnClose = TutorialEvent.ChallengeRewardsAccepted;

    public TutorialPracticeChallengeRewardsData()
        : this("", "")
    {
    }

    public TutorialEvent FireOnClose => _fireOnClose;
}
