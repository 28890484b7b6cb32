using System.Diagnostics.CodeAnalysis;

namespace Korvex.Engine;

/// <summary>
/// Base class of everything the engine can destroy: scene objects, components and assets. References to a destroyed object stay
/// non-null, so test them with <see cref="IsMissing"/>.
/// </summary>
public abstract class EngineObject
{
    private static int _lastId;

    protected EngineObject() => Id = Interlocked.Increment(ref _lastId);

    /// <summary>Unique within the process.</summary>
    public int Id { get; }

    public virtual string Name { get; set; } = "";

    /// <summary>True once the object has been destroyed. After a call to Destroy it stays false until the end of the frame.</summary>
    public bool IsDestroyed { get; private set; }

    /// <summary>Null or destroyed. Works for interfaces and type parameters, where an overloaded comparison would not.</summary>
    public static bool IsMissing([NotNullWhen(false)] object? reference) =>
        reference is null || (reference is EngineObject { IsDestroyed: true });

    /// <summary>
    /// Marks the target for destruction at the end of the frame, optionally after a delay in scaled seconds. Destroying twice is
    /// harmless.
    /// </summary>
    public static void Destroy(EngineObject? target, float afterSeconds = 0)
    {
        if (IsMissing(target)) return;
        EngineHost.Current.Destruction.Mark(target, afterSeconds);
    }

    /// <summary>Destroys the target immediately, running its hooks.</summary>
    public static void DestroyNow(EngineObject? target)
    {
        if (IsMissing(target)) return;
        target.Remove();
    }

    /// <summary>Performs the destruction. Scene objects and components run their hooks first.</summary>
    internal virtual void Remove()
    {
        if (IsDestroyed) return;
        OnReleased();
        MarkDestroyed();
    }

    /// <summary>Assets release their unmanaged resources here.</summary>
    protected virtual void OnReleased()
    {
    }

    internal void MarkDestroyed() => IsDestroyed = true;

    public override string ToString() => $"{Name} ({GetType().Name})";
}
