using Korvex.Engine;
using Korvex.Engine.Ui;

namespace Korvex.Quendel.UI.UiSystem.Visual;

/// <summary>
/// Marks a canvas that fills the window with an opaque image. UI elements below it appear and disappear at once: nobody would see
/// their animations, but everybody would wait for them.
/// </summary>
public sealed class ScreenCover : Component
{
    private static readonly HostValue<List<ScreenCover>> _shown = new(static () => []);

    private bool IsOpaque => GetComponent<CanvasGroup>() is not { Alpha: < 1 };

    /// <summary>True while a cover hides the whole canvas.</summary>
    internal static bool Hides(Canvas canvas)
    {
        foreach (var cover in _shown.Value)
            if (cover.GetComponent<Canvas>() is { IsShown: true } above && IsAbove(above, canvas) && cover.IsOpaque) return true;
        return false;
    }

    protected override void OnEnabled() => _shown.Value.Add(this);

    protected override void OnDisabled() => _shown.Value.Remove(this);

    private static bool IsAbove(Canvas canvas, Canvas other) =>
        (canvas.LayerIndex, canvas.SortingOrder).CompareTo((other.LayerIndex, other.SortingOrder)) > 0;
}
