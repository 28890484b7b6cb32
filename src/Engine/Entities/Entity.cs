namespace Korvex.Engine.Entities;

/// <summary>
/// A handle to an entity in an <see cref="EntityWorld"/>. The version keeps a stale handle from referring to a new entity.
/// </summary>
public readonly record struct Entity(int Index, int Version)
{
    /// <summary>The null entity; equal to the default value.</summary>
    public static readonly Entity None;
}
