/*
 * Remembers the parent canvas's enabled state and passes it on to the listed children when it
 * switches.
 */
using Korvex.Engine;
using Korvex.Engine.Ui;

namespace Korvex.Quendel.UI.Widgets;

/// <summary>Enables and disables nested canvases together with their parent canvas.</summary>
public sealed class CanvasHandler : Component
{
    [Authored] private Canvas? _parent;
    [Authored] private Canvas[] _children = [];
    [Authored] private bool _autoControlSubCanvases = true;
    private bool _lastStateEnabled;

    /// <summary>
    /// The search can return the parent canvas itself, so it is filtered out. Inactive children are
    /// included.
    /// </summary>
    public void FetchAllChildren() => _children = [.. GetComponentsInChildren<Canvas>(includeInactive: true).Where(canvas => canvas != _parent)];

    /// <summary>
    /// Only records the state; children keep theirs until the parent switches.
    /// </summary>
    protected override void OnStarted() => _lastStateEnabled = _parent is { Enabled: true };

    protected override void OnCanvasSwitched()
    {
        if (!_autoControlSubCanvases || IsMissing(_parent) || !Change(ref _lastStateEnabled, _parent.Enabled)) return;
        foreach (var child in _children) child.Enabled = _lastStateEnabled;
    }
}
