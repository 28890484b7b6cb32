namespace Korvex.Engine.Ui;

/// <summary>Tracks the hovered objects, from the topmost graphic up to its root, and sends enter and exit events.</summary>
internal sealed class PointerHover(PointerEvent e)
{
    private readonly List<SceneObject> _hovered = [];
    private readonly List<SceneObject> _left = [];

    public void Update(SceneObject? target)
    {
        if (_hovered.Count > 0 ? ReferenceEquals(_hovered[0], target) && IsUnchanged() : target is null) return;
        _left.Clear();
        _left.AddRange(_hovered);
        _hovered.Clear();
        for (var at = target; at is not null; at = at.Parent) _hovered.Add(at);
        foreach (var before in _left)
            if (!_hovered.Contains(before))
                Handlers.Call<IPointerExitHandler>(before, e, static (h, e) => h.OnPointerExit(e));
        for (var i = 0; i < _hovered.Count; i++)
            if (!_left.Contains(_hovered[i]))
                Handlers.Call<IPointerEnterHandler>(_hovered[i], e, static (h, e) => h.OnPointerEnter(e));
    }

    /// <summary>An object may have been reparented under a stationary pointer.</summary>
    private bool IsUnchanged()
    {
        for (var i = 0; i < _hovered.Count; i++)
            if (!ReferenceEquals(_hovered[i].Parent, i + 1 < _hovered.Count ? _hovered[i + 1] : null)) return false;
        return true;
    }
}
