using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;

namespace Korvex.Landscape;

/// <summary>A field of a <see cref="LandPlan"/>, on which one crop grows in rows.</summary>
public sealed class LandCrop
{
    public List<Vector3> Corners = [];
    public Color Color = Color.Parse("#E3C368");
    public float Height = 0.45f;
    public float RowWidth = 1.6f;

    /// <summary>Degrees, the direction of the rows.</summary>
    public float Heading;

    /// <summary>A metre across the rows, in rows.</summary>
    internal Vector3 Across => Vector3.Transform(Vectors.Right, Rotations.Euler(0f, Heading, 0f)) / RowWidth;
}
