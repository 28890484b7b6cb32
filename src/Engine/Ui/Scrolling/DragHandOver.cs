using System.Numerics;

namespace Korvex.Engine.Ui;

/// <summary>
/// A drag that starts across the only axis of a scroll view belongs to the next drag handler above, whole: a list of rows
/// that can be swiped aside must still scroll when it is dragged by its rows.
/// </summary>
internal sealed class DragHandOver(Component owner)
{
    private SceneObject? _receiver;

    /// <summary>This drag is handled by another object.</summary>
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

    public void Drag(PointerEvent e) => Handlers.Call<IDragHandler>(_receiver, e, static (h, e) => h.OnDrag(e), alsoIdle: true);

    public void End(PointerEvent e)
    {
        IsActive = false;
        Handlers.Call<IEndDragHandler>(_receiver, e, static (h, e) => h.OnEndDrag(e), alsoIdle: true);
        _receiver = null;
    }
}
