using System.Numerics;
using Korvex.Engine;

namespace Korvex.Landscape;

/// <summary>A vertical line of a cliff's rock face.</summary>
/// <param name="Position">On the terrain, where it begins to drop.</param>
/// <param name="Downhill">The horizontal direction from there to the foot.</param>
/// <param name="Top">The height of the ground above the cliff.</param>
internal sealed record CliffColumn(Vector3 Position, Vector3 Downhill, float Foot, float Top)
{
    /// <summary>How far each layer of rock stands out from the position.</summary>
    public required float[] Reach { get; init; }

    /// <summary>Where each layer ends, as a fraction of the height.</summary>
    public required float[] Ends { get; init; }

    public required float Brightness { get; init; }

    /// <summary>How far the top lies beside the foot.</summary>
    public float Lean { get; init; }

    /// <summary>The lowest layer stands out so far that grass grows on it, here or on one side of this cleft.</summary>
    public bool HasGrassyLedge { get; init; }

    /// <summary>In a cleft the layers have no bevelled edges.</summary>
    public bool IsCleft { get; init; }

    /// <summary>Behind a waterfall, where nothing grows.</summary>
    public bool IsWet { get; init; }

    /// <param name="lean">-0.5 at the foot, 0.5 at the top.</param>
    public Vector3 At(float reach, float height, float lean = 0f) =>
        (Position + Downhill * reach + Vector3.Cross(Vectors.Up, Downhill) * (Lean * lean)) with { Y = height };
}
