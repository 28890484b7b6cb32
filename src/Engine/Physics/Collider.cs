namespace Korvex.Engine.Physics;

/// <summary>Makes a scene object solid for the casts of <see cref="PhysicsQueries"/>, as long as it is active.</summary>
public abstract class Collider : Component
{
    internal ColliderBody? Body { get; private set; }

    /// <summary>The collider's place has changed since the casts last looked.</summary>
    internal bool HasMoved { get; set; }

    protected override void OnEnabled()
    {
        Body ??= CreateBody();
        Place(Body);
        PhysicsQueries.Colliders.Add(this);
    }

    protected override void OnDisabled() => PhysicsQueries.Colliders.Remove(this);

    protected override void OnTransformChanged() => MarkMoved();

    /// <summary>To be called after every change of the shape.</summary>
    protected void MarkMoved()
    {
        if (!HasMoved && IsRunning) PhysicsQueries.Colliders.MarkMoved(this);
    }

    private protected abstract ColliderBody CreateBody();

    internal abstract void Place(ColliderBody body);
}
