/*
 * Pairs a class of display with a list of layout steps that are authored as data. Trigger runs the
 * steps in list order without looking at the display; ScreenAdaptationController tests the class
 * before it calls. Each step carries a part for every ActionType, and its Invoke runs just the
 * selected one, so values authored in the other parts have no effect.
 */
using Korvex.Engine;

namespace Korvex.Quendel.UI.Utilities.ScreenAdaptationManagement;

/// <summary>The layout actions for one class of display.</summary>
public sealed class AdaptationStrategy
{
    [Authored] private ScreenSpecification _screenSpecification;
    [Authored] private List<AdaptationAction>? _actions = [];

    public ScreenSpecification ScreenSpecification => _screenSpecification;

    public List<AdaptationAction>? Actions => _actions;

    /// <summary>
    /// A later action overwrites what an earlier one set on the same target. A null list does
    /// nothing.
    /// </summary>
    public void Trigger() => _actions?.ForEach(static action => action.Invoke());
}

/// <summary>Which part of an <see cref="AdaptationAction"/> is used.</summary>
public enum ActionType
{
    EngineEvent = 0,
    RectTransformAdaptSafeArea = 1,
    SetLocalPosition = 2,
    SetRectTransform = 3,
}

/// <summary>One step of a strategy. Its type chooses which of its parts runs.</summary>
public sealed class AdaptationAction
{
    [Authored] private ActionType _actionType;
    [Authored] private AuthoredEvent _engineEvent = new();
    [Authored] private RectTransformSafeAreaAdaptationAction _rectTransformSafeAreaAdaptationAction = new();
    [Authored] private TransformLocalPositionSetAction _transformLocalPositionSetAction = new();
    [Authored] private SetRectTransformAction _setRectTransform = new();

    public void Invoke()
    {
        // A number outside the enum matches no case, so the step is skipped silently.
        switch (_actionType)
        {
            case ActionType.EngineEvent: _engineEvent.Invoke(); break;
            case ActionType.RectTransformAdaptSafeArea: _rectTransformSafeAreaAdaptationAction.Invoke(); break;
            case ActionType.SetLocalPosition: _transformLocalPositionSetAction.Invoke(); break;
            case ActionType.SetRectTransform: _setRectTransform.Invoke(); break;
        }
    }
}
