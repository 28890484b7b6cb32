using System.Numerics;

namespace Korvex.Engine.Physics;

/// <summary>A box collider that rotates and scales with its object.</summary>
public sealed class BoxCollider : Collider
{
    [Authored] private Vector3 _center;
    [Authored] private Vector3 _size = Vector3.One;

    public Vector3 Size
    {
        get => _size;
        set
        {
            _size = value;
            MarkMoved();
        }
    }

    private protected override ColliderBody CreateBody() => new BoxBody { Collider = this };

    internal override void Place(ColliderBody body) =>
        ((BoxBody)body).Place(Transform.Point(_center), _size * Transform.Scale, Transform.Rotation);
}
