using Korvex.Engine.Animation;
using Korvex.Vantor.Global.Tutorial.Config.TutorialSteps.TutorialStepElementData;

namespace Korvex.Vantor.Global.Tutorial.Ui;

/// <summary>
/// Frames a control of another screen and points at it. It takes the first of its targets that the player can use right now, so one
/// highlight can lead from a tool to its shelf, and it hides while there is none.
/// </summary>
public sealed class TutorialAreaHighlight : TutorialUiElement
{
    private const float SearchInterval = 0.1f;

    [Authored] private Animator _animator = null!;
    [Authored] private RectTransform _arrow = null!;

    [Authored] private HighlightTarget[] _targets = [];
    [Authored] private float _padding = 10;

    private ArrowSide _side;
    private double _nextSearch;

    public override TutorialUiElementType ElementType => TutorialUiElementType.AreaHighlight;

    public IEnumerable<string> TargetPaths => _targets.Select(static target => target.Path);

    /// <summary>The framed control; null while the highlight is hidden.</summary>
    public RectTransform? Target { get; private set; }

    protected override void Execute(TutorialStepTransition transition, TutorialStepElementConfigData settings, TutorialUiController controller)
    {
        Owner.SetActive(true);
        Search();
    }

    protected override void OnLateUpdate()
    {
        if (!IsStepActive) return;
        if (Time.ExactSeconds >= _nextSearch) Search();
        if (!IsMissing(Target)) Frame(Target);
    }

    private void Search()
    {
        _nextSearch = Time.ExactSeconds + SearchInterval;
        RectTransform? found = null;
        for (var i = 0; IsStepActive && found is null && i < _targets.Length; i++)
        {
            found = _targets[i].FindUsable();
            _side = _targets[i].Arrow;
        }

        if (found is not null && found != Target) _animator.SetTrigger("Point");
        Target = found;
        _animator.SetBool("Visible", found is not null);
    }

    private void Frame(RectTransform target)
    {
        var frame = (RectTransform)Transform;
        var stage = (RectTransform)Transform.Parent!.Transform;
        var min = stage.InversePoint(target.Point(new Vector3(target.Rect.Min, 0)));
        var max = stage.InversePoint(target.Point(new Vector3(target.Rect.Max, 0)));
        var centre = new Vector2(min.X + max.X, min.Y + max.Y) / 2;
        frame.AnchoredPosition = centre - stage.Rect.Center;
        frame.SizeDelta = new Vector2(max.X - min.X, max.Y - min.Y) + new Vector2(2 * _padding);

        // The sprite points down.
        var (anchor, degrees) = _side switch
        {
            ArrowSide.Right => (new Vector2(1, 0.5f), -90),
            ArrowSide.Below => (new Vector2(0.5f, 0), 180),
            ArrowSide.Left => (new Vector2(0, 0.5f), 90),
            _ => (new Vector2(0.5f, 1), 0),
        };
        if (_arrow.AnchorMin == anchor) return;
        _arrow.AnchorMin = _arrow.AnchorMax = anchor;
        _arrow.LocalEuler = new Vector3(0, 0, degrees);
    }
}
