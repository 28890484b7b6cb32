using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>
/// Level-of-detail distances: level i is shown up to distance i, and nothing beyond the last. At most eight levels; instances may
/// be shared.
/// </summary>
public sealed class DetailLevels(params float[] distances)
{
    public const int MaxLevels = 8;

    public IReadOnlyList<float> Distances { get; } = distances.Length <= MaxLevels
        ? distances
        : throw new ArgumentException($"At most {MaxLevels} levels of detail are supported.", nameof(distances));

    /// <summary>The level for a distance, -1 beyond the last.</summary>
    public int At(float distance)
    {
        for (var i = 0; i < distances.Length; i++)
            if (distance <= distances[i]) return i;
        return -1;
    }
}

/// <summary>The levels of detail at which an object is visible, selected by the camera's distance from the point.</summary>
public readonly record struct DetailRange(DetailLevels Levels, int Mask, Vector3 Point)
{
    public bool Shows(Vector3 camera, float factor)
    {
        var level = Levels.At(Vector3.Distance(camera, Point) * factor);
        return level >= 0 && (Mask & (1 << level)) != 0;
    }
}
