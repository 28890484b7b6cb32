using System.Diagnostics.CodeAnalysis;

namespace Korvex.Engine;

/// <summary>
/// Everything the engine can destroy: scene objects, components, assets. A destroyed one stays a valid reference
/// and counts as missing; ask through <see cref="IsMissing"/>, never by comparing with null alone.
/// </summary>
public abstract class EngineObject
{
    private static int _lastId;

    protected EngineObject() => Id = Interlocked.Increment(ref _lastId);

    /// <summary>Never used twice in a run.</summary>
    public int Id { get; }

    public virtual string Name { get; set; } = "";

    /// <summary>True once the object is gone. Between a call of Destroy and the end of that frame it is still false.</summary>
    public bool IsDestroyed { get; private set; }

    /// <summary>Null or destroyed. Works for interfaces and type parameters, where an overloaded comparison would not.</summary>
    public static bool IsMissing([NotNullWhen(false)] object? reference) =>
        reference is null || (reference is EngineObject { IsDestroyed: true });

    /// <summary>
    /// Marks the target; the end of the frame removes it. With a delay it lives on for that many scaled seconds.
    /// Destroying twice is harmless.
    /// </summary>
    public static void Destroy(EngineObject? target, float afterSeconds = 0)
    {
        if (IsMissing(target)) return;
        EngineHost.Current.Destruction.Mark(target, afterSeconds);
    }

    /// <summary>Removes the target inside the call, with its hooks.</summary>
    public static void DestroyNow(EngineObject? target)
    {
        if (IsMissing(target)) return;
        target.Remove();
    }

    /// <summary>Takes the object out of the world. Scene objects and components run their hooks first.</summary>
    internal virtual void Remove()
    {
        if (IsDestroyed) return;
        OnReleased();
        MarkDestroyed();
    }

    /// <summary>Assets free what they hold outside the program's memory here.</summary>
    protected virtual void OnReleased()
    {
    }

    internal void MarkDestroyed() => IsDestroyed = true;

    public override string ToString() => $"{Name} ({GetType().Name})";
}
