using System.Numerics;

namespace Korvex.Engine.Ui;

/// <summary>
/// Forwards a drag that starts perpendicular to a scroll view's only axis to the next drag handler up the hierarchy. This lets a
/// list of swipeable rows still scroll when dragged by a row.
/// </summary>
internal sealed class DragForwarder(Component owner)
{
    private SceneObject? _receiver;

    /// <summary>True while the drag is being forwarded.</summary>
    public bool IsActive { get; private set; }

    public bool TryBegin(PointerEvent e, bool horizontal, bool vertical)
    {
        IsActive = false;
        var moved = Vector2.Abs(e.Position - e.PressPosition);
        var across = horizontal == vertical ? !horizontal : horizontal ? moved.Y > moved.X : moved.X > moved.Y;
        if (!across) return false;
        _receiver = Handlers.Nearest<IDragHandler>(owner.Owner.Parent);
        if (_receiver is null) return false;
        IsActive = true;
        Handlers.Call<IInitializePotentialDragHandler>(_receiver, e, static (h, e) => h.OnInitializePotentialDrag(e));
        Handlers.Call<IBeginDragHandler>(_receiver, e, static (h, e) => h.OnBeginDrag(e));
        return true;
    }

    public void Drag(PointerEvent e) => Handlers.Call<IDragHandler>(_receiver, e, static (h, e) => h.OnDrag(e), includeDisabled: true);

    public void End(PointerEvent e)
    {
        IsActive = false;
        Handlers.Call<IEndDragHandler>(_receiver, e, static (h, e) => h.OnEndDrag(e), includeDisabled: true);
        _receiver = null;
    }
}
