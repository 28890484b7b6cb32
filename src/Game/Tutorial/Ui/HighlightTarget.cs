using Korvex.Vantor.Global.Loca.Data;

namespace Korvex.Vantor.Global.Tutorial.Ui;

/// <summary>The side of a highlighted control on which the arrow is drawn.</summary>
public enum ArrowSide
{
    Above,
    Right,
    Below,
    Left,
}

/// <summary>A control that a <see cref="TutorialAreaHighlight"/> can frame.</summary>
public sealed class HighlightTarget
{
    private string[]? _names;

    /// <summary>Starts with the name of a screen. "*" stands for any child; of several matches the rightmost wins.</summary>
    public string Path { get; set; } = "";

    /// <summary>If set, the id of the text that the control's first label must show. Distinguishes pooled list items.</summary>
    public string LabelId { get; set; } = "";

    public ArrowSide Arrow { get; set; }

    /// <summary>Null while the control is hidden, covered, disabled or already selected.</summary>
    public RectTransform? FindUsable()
    {
        _names ??= Path.Split('/');
        return FindRightmost(Find.Named(_names[0]), _names, 1) is { } rect && IsUsable(rect) ? rect : null;
    }

    private static bool IsUsable(RectTransform rect)
    {
        // The target may be a part of a control, such as one icon of the view toggle.
        var selectable = rect.GetComponentInParent<Selectable>();

        // A tool or tab that is already selected would be deselected by another click.
        if (selectable is { Interactable: false } or Toggle { IsOn: true, Group: not null }) return false;
        var centre = rect.Point(new Vector3(rect.Rect.Center, 0));
        return EventSystem.Current.TargetAt(new Vector2(centre.X, centre.Y))?.IsWithin(selectable?.Owner ?? rect.Owner) == true;
    }

    private RectTransform? FindRightmost(SceneObject? start, string[] names, int depth)
    {
        if (start is not { IsActiveInHierarchy: true }) return null;
        if (depth == names.Length) return HasLabel(start) ? start.Transform as RectTransform : null;
        RectTransform? rightmost = null;
        for (var i = 0; i < start.Children.Count; i++)
        {
            var child = start.Children[i];
            var matches = names[depth] == "*" || names[depth] == child.Name;
            if (!matches || FindRightmost(child, names, depth + 1) is not { } found) continue;
            if (rightmost is null || found.Position.X > rightmost.Position.X) rightmost = found;
        }

        return rightmost;
    }

    private bool HasLabel(SceneObject control) =>
        LabelId == "" || control.GetComponentInChildren<Label>()?.Text == DataReaders.Cache.Require<LocaDataReader>().Tr(LabelId);
}
