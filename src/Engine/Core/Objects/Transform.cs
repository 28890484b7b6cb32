using System.Numerics;

namespace Korvex.Engine;

/// <summary>An object's position, rotation and scale, local and in world space. World values are computed lazily.</summary>
public class Transform : Component
{
    [Authored] private Vector3 _localPosition;
    [Authored] private Quaternion _localRotation = Quaternion.Identity;
    [Authored] private Vector3 _localScale = Vector3.One;
    private Matrix4x4 _toWorld = Matrix4x4.Identity;
    private Quaternion _worldRotation = Quaternion.Identity;
    private bool _dirty = true;

    public SceneObject? Parent => Owner.Parent;

    public virtual Vector3 LocalPosition
    {
        get => _localPosition;
        set
        {
            if (Change(ref _localPosition, value)) MarkDirty();
        }
    }

    public Quaternion LocalRotation
    {
        get => _localRotation;
        set
        {
            if (Change(ref _localRotation, value)) MarkDirty();
        }
    }

    public Vector3 LocalScale
    {
        get => _localScale;
        set
        {
            if (Change(ref _localScale, value)) MarkDirty();
        }
    }

    /// <summary>Euler angles in degrees; the getter returns 0 to 360.</summary>
    public Vector3 LocalEuler
    {
        get => Rotations.ToEuler(_localRotation);
        set => LocalRotation = Rotations.Euler(value);
    }

    public Vector3 Position
    {
        get => ToWorld.Translation;
        set => LocalPosition = Parent is null ? value : Parent.Transform.InversePoint(value);
    }

    public Quaternion Rotation
    {
        get
        {
            Update();
            return _worldRotation;
        }
        set => LocalRotation = Parent is null
            ? value
            : Quaternion.Normalize(Quaternion.Inverse(Parent.Transform.Rotation) * value);
    }

    /// <summary>Euler angles in degrees; the getter returns 0 to 360.</summary>
    public Vector3 Euler
    {
        get => Rotations.ToEuler(Rotation);
        set => Rotation = Rotations.Euler(value);
    }

    /// <summary>The product of all scales from the root down; exact unless a rotated ancestor has a non-uniform scale.</summary>
    public Vector3 Scale => Parent is null ? _localScale : Parent.Transform.Scale * _localScale;

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);

    /// <summary>The local-to-world matrix, for row vectors (point * matrix).</summary>
    public Matrix4x4 ToWorld
    {
        get
        {
            Update();
            return _toWorld;
        }
    }

    public Vector3 Point(Vector3 local) => Vector3.Transform(local, ToWorld);

    /// <summary>Transforms a point from world space to local space.</summary>
    public Vector3 InversePoint(Vector3 world) =>
        Matrix4x4.Invert(ToWorld, out var toLocal) ? Vector3.Transform(world, toLocal) : Vector3.Zero;

    /// <summary>Transforms a direction to world space, applying only the rotation.</summary>
    public Vector3 Direction(Vector3 local) => Vector3.Transform(local, Rotation);

    public Vector3 InverseDirection(Vector3 world) => Vector3.Transform(world, Quaternion.Inverse(Rotation));

    public void SetPositionAndRotation(Vector3 position, Quaternion rotation)
    {
        Position = position;
        Rotation = rotation;
    }

    /// <summary>The matrix from this object's space to its parent's.</summary>
    protected virtual Matrix4x4 ComputeLocalMatrix()
    {
        var matrix = Matrix4x4.CreateScale(_localScale) * Matrix4x4.CreateFromQuaternion(_localRotation);
        matrix.Translation = LocalPosition;
        return matrix;
    }

    /// <summary>Invalidates the cached world values of this subtree and notifies the components that override the hook.</summary>
    protected internal void MarkDirty()
    {
        if (_dirty) return;
        _dirty = true;
        if (Owner is null) return;
        // Indexed loops: foreach over these interfaces would allocate for every moved object.
        var (components, children) = (Owner.Components, Owner.Children);
        for (var i = 0; i < components.Count; i++)
            if (components[i].Kind.Has(Hooks.TransformChanged) && components[i].IsAwake)
                components[i].Notify(Hooks.TransformChanged);
        for (var i = 0; i < children.Count; i++) children[i].Transform.MarkDirty();
    }

    /// <summary>An animator writes the backing fields directly, bypassing the setters.</summary>
    protected internal override void OnValuesAnimated()
    {
        if (HasAnimatedChange) MarkDirty();
    }

    internal virtual void ParentChanged() => MarkDirty();

    internal (Vector3 Position, Quaternion Rotation, Vector3 Scale) CaptureWorld() => (Position, Rotation, Scale);

    internal void RestoreWorld((Vector3 Position, Quaternion Rotation, Vector3 Scale) placement)
    {
        Position = placement.Position;
        Rotation = placement.Rotation;
        var above = Parent?.Transform.Scale ?? Vector3.One;
        LocalScale = new Vector3(Divide(placement.Scale.X, above.X), Divide(placement.Scale.Y, above.Y),
            Divide(placement.Scale.Z, above.Z));
    }

    private static float Divide(float value, float by) => by == 0 ? 0 : value / by;

    private void Update()
    {
        if (!_dirty) return;
        var local = ComputeLocalMatrix();
        if (Parent is { } parent)
        {
            var above = parent.Transform;
            above.Update();
            _toWorld = local * above._toWorld;
            _worldRotation = Quaternion.Normalize(above._worldRotation * _localRotation);
        }
        else
        {
            _toWorld = local;
            _worldRotation = _localRotation;
        }

        _dirty = false;
    }
}
