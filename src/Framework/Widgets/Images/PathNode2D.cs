using System.Numerics;
using Korvex.Engine;

namespace Korvex.Quendel.UI.Widgets;

/// <summary>A point that a <see cref="PathImage"/> passes through, relative to an anchor in its rectangle.</summary>
public struct PathNode2D
{
    private Vector2 _position;
    private Vector2 _direction;
    private Vector2 _anchor;

    public PathNode2D(Vector2 position, Vector2 direction, Vector2? anchor = null)
    {
        _position = position;
        _direction = direction;
        _anchor = anchor ?? new Vector2(0.5f);
    }

    public PathNode2D((Vector2 Position, Vector2 Direction) node, Vector2? anchor = null)
        : this(node.Position, node.Direction, anchor)
    {
    }

    /// <summary>The offset from the anchor.</summary>
    public readonly Vector2 Position => _position;

    /// <summary>The Bézier handle: the tangent's direction and strength.</summary>
    public readonly Vector2 Direction => _direction;

    /// <summary>In normalized coordinates of the image's rectangle.</summary>
    public readonly Vector2 Anchor => _anchor;

    public readonly (Vector2 Position, Vector2 Direction) GetPositionAndDirection(Rect rect) =>
        (PathImage.GetPositionInRect(rect, _anchor) + _position, _direction);
}
