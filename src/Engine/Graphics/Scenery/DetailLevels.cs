using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>
/// Distances at which something changes to a coarser shape: level i is shown up to distance i, beyond the last distance
/// nothing. At most eight; several things may share one.
/// </summary>
public sealed class DetailLevels(params float[] distances)
{
    public const int Most = 8;

    public IReadOnlyList<float> Distances { get; } = distances.Length <= Most
        ? distances
        : throw new ArgumentException($"At most {Most} levels of detail are known.", nameof(distances));

    /// <summary>The level for a distance, -1 beyond the last.</summary>
    public int At(float distance)
    {
        for (var i = 0; i < distances.Length; i++)
            if (distance <= distances[i]) return i;
        return -1;
    }
}

/// <summary>On which levels a thing shows. The distance is measured from the camera to the point.</summary>
public readonly record struct DetailRange(DetailLevels Levels, int Mask, Vector3 Point)
{
    public bool Shows(Vector3 camera, float factor)
    {
        var level = Levels.At(Vector3.Distance(camera, Point) * factor);
        return level >= 0 && (Mask & (1 << level)) != 0;
    }
}
