/*
 * Switches hit blocking off when the group's alpha reaches zero and on again when it rises above.
 */
using Korvex.Engine;
using Korvex.Engine.Ui;

namespace Korvex.Quendel.UI.Widgets;

/// <summary>Keeps a fully transparent canvas group from blocking clicks.</summary>
public sealed class CanvasGroupHandler : Component
{
    [Authored] private CanvasGroup? _canvasGroup;
    [Authored] private bool _alphaControlsRaycastBlocking = true;
    private bool _disabledByAlpha;

    protected override void OnGroupChanged()
    {
        // Fades between, say, 0.2 and 1 change nothing here, so BlocksHits is not rewritten.
        if (IsMissing(_canvasGroup) || !Change(ref _disabledByAlpha, _canvasGroup.Alpha <= 0)) return;
        if (_alphaControlsRaycastBlocking) _canvasGroup.BlocksHits = !_disabledByAlpha;
    }
}
