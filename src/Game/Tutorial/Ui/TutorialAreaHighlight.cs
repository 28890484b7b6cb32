using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Animation;
using Korvex.Engine.Ui;
using Korvex.Vantor.Global.Tutorial.Config.TutorialSteps.TutorialStepElementData;

namespace Korvex.Vantor.Global.Tutorial.Ui;

/// <summary>
/// Frames a control of another screen and points at it. It takes the first of its targets that the player can use right now, so one
/// highlight can lead from a tool to its shelf, and it hides while there is none.
/// </summary>
public sealed class TutorialAreaHighlight : TutorialUiElement
{
    private const float SearchInterval = 0.1f;

    // Controls within this fraction of the window's width from its left edge are pointed at from the side, unless they are at the top.
    private const float SideZone = 0.12f;
    private const float TopZone = 0.85f;

    [Authored] private Animator _animator = null!;
    [Authored] private RectTransform _arrow = null!;

    /// <summary>Paths that start with the name of a screen. "*" stands for any child; of several matches the rightmost wins.</summary>
    [Authored] private string[] _targets = [];
    [Authored] private float _padding = 10;

    private string[][]? _paths;
    private double _nextSearch;

    public override TutorialUiElementType ElementType => TutorialUiElementType.AreaHighlight;

    public IReadOnlyList<string> TargetPaths => _targets;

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

    private static RectTransform? FindUsable(SceneObject? start, string[] path, int depth)
    {
        if (start is not { IsActiveInHierarchy: true }) return null;
        if (depth == path.Length) return start.Transform is RectTransform rect && IsUsable(rect) ? rect : null;
        RectTransform? rightmost = null;
        for (var i = 0; i < start.Children.Count; i++)
        {
            var child = start.Children[i];
            var matches = path[depth] == "*" || path[depth] == child.Name;
            if (!matches || FindUsable(child, path, depth + 1) is not { } found) continue;
            if (rightmost is null || found.Position.X > rightmost.Position.X) rightmost = found;
        }

        return rightmost;
    }

    private static bool IsUsable(RectTransform rect)
    {
        // A tool or tab that is already selected would be deselected by another click.
        if (rect.GetComponent<Toggle>() is { IsOn: true } toggle && toggle.Group is not null) return false;
        if (rect.GetComponent<Selectable>() is { Interactable: false }) return false;
        return EventSystem.Current.TargetAt(CentreOnScreen(rect))?.IsWithin(rect.Owner) == true;
    }

    private static Vector2 CentreOnScreen(RectTransform rect)
    {
        var centre = rect.Point(new Vector3(rect.Rect.Center, 0));
        return new Vector2(centre.X, centre.Y);
    }

    private void Search()
    {
        _nextSearch = Time.ExactSeconds + SearchInterval;
        _paths ??= [.. _targets.Select(static target => target.Split('/'))];
        RectTransform? found = null;
        for (var i = 0; IsStepActive && found is null && i < _paths.Length; i++) found = FindUsable(Find.Named(_paths[i][0]), _paths[i], 1);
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

        // The arrow is drawn pointing down, and comes from the middle of the window.
        var place = (centre - stage.Rect.Min) / stage.Size;
        var (anchor, degrees) = place switch
        {
            { X: < SideZone, Y: > 1 - TopZone and < TopZone } => (new Vector2(1, 0.5f), -90),
            { Y: > 0.6f } => (new Vector2(0.5f, 0), 180),
            _ => (new Vector2(0.5f, 1), 0),
        };
        if (_arrow.AnchorMin == anchor) return;
        _arrow.AnchorMin = _arrow.AnchorMax = anchor;
        _arrow.LocalEuler = new Vector3(0, 0, degrees);
    }
}
