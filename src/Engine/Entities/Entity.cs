namespace Korvex.Engine.Entities;

/// <summary>The name of a thing in an <see cref="EntityWorld"/>. A destroyed thing's name never means another one.</summary>
public readonly record struct Entity(int Index, int Version)
{
    /// <summary>Names nothing; the default value does so, too.</summary>
    public static readonly Entity None;
}
