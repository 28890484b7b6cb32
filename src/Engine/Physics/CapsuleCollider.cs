using System.Numerics;

namespace Korvex.Engine.Physics;

/// <summary>A capsule collider along the local y axis that rotates and scales with its object.</summary>
public sealed class CapsuleCollider : Collider
{
    [Authored] private Vector3 _center;
    [Authored] private float _radius = 0.5f;
    [Authored] private float _height = 2f;

    public Vector3 Center
    {
        get => _center;
        set
        {
            _center = value;
            MarkMoved();
        }
    }

    public float Radius
    {
        get => _radius;
        set
        {
            _radius = value;
            MarkMoved();
        }
    }

    /// <summary>The total height including the caps; at least twice the radius is used.</summary>
    public float Height
    {
        get => _height;
        set
        {
            _height = value;
            MarkMoved();
        }
    }

    private protected override ColliderBody CreateBody() => new CapsuleBody { Collider = this };

    internal override void Place(ColliderBody body)
    {
        var scale = Vector3.Abs(Transform.Scale);
        var radius = _radius * MathF.Max(scale.X, scale.Z);
        var axis = MathF.Max(_height * scale.Y - radius * 2f, 0f);
        ((CapsuleBody)body).Place(Transform.Point(_center), radius, axis, Transform.Rotation);
    }
}
