namespace Korvex.Engine.Physics;

/// <summary>Makes a scene object hittable by <see cref="PhysicsQueries"/> while it is active.</summary>
public abstract class Collider : Component
{
    internal ColliderBody? Body { get; private set; }

    /// <summary>True if the collider has moved since the last query.</summary>
    internal bool HasMoved { get; set; }

    protected override void OnEnabled()
    {
        Body ??= CreateBody();
        Place(Body);
        PhysicsQueries.Colliders.Add(this);
    }

    protected override void OnDisabled() => PhysicsQueries.Colliders.Remove(this);

    protected override void OnTransformChanged() => MarkMoved();

    /// <summary>Call after every change to the shape.</summary>
    protected void MarkMoved()
    {
        if (!HasMoved && IsRunning) PhysicsQueries.Colliders.MarkMoved(this);
    }

    private protected abstract ColliderBody CreateBody();

    internal abstract void Place(ColliderBody body);
}
