using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Landscape;

/// <summary>A convex field of a <see cref="LandPlan"/>, on which one crop grows in rows.</summary>
public sealed class LandCrop
{
    public List<Vector3> Corners = [];
    public Color Color = Color.Parse("#E3C368");

    /// <summary>The colour of each plant's lower part; defaults to a darker <see cref="Color"/>.</summary>
    public Color? Leaves;

    public Color Soil = Color.Parse("#9A7352");
    public float Height = 1f;
    public float RowWidth = 1.9f;

    /// <summary>The distance between plants in a row.</summary>
    public float Spacing = 1.3f;

    /// <summary>Pointed sheaves instead of round plants.</summary>
    public bool IsGrain;

    /// <summary>The direction of the rows, in degrees.</summary>
    public float Heading;
}
