namespace Korvex.Engine.Graphics;

/// <summary>A region of the static world that has changed.</summary>
/// <param name="Bounds">In world space.</param>
/// <param name="Layer">The layer of the object that changed.</param>
/// <param name="AffectsLight">False for a change of colour, which leaves shadows and light maps valid.</param>
public readonly record struct StaticChange(Bounds Bounds, int Layer, bool AffectsLight);

/// <summary>The most recent changes of the static world, so that caches redraw only the regions that are out of date.</summary>
public sealed class StaticChanges
{
    private const int Capacity = 1024;

    private readonly StaticChange[] _ring = new StaticChange[Capacity];

    /// <summary>The number of changes so far.</summary>
    public int Version { get; private set; }

    /// <summary>The change that led from this version to the next.</summary>
    public StaticChange this[int version] => _ring[version % Capacity];

    /// <summary>False when changes since that version have been dropped; a cache that old must be redrawn entirely.</summary>
    public bool HasHistorySince(int version) => version >= 0 && Version - version <= Capacity;

    internal void Add(in StaticChange change) => _ring[Version++ % Capacity] = change;
}
