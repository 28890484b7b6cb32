using System.Numerics;
using Korvex.Engine;
using Korvex.Testing.Game;
using Korvex.Vantor.Core.Scenario.Data;

namespace Korvex.HousePlayer;

/// <summary>The buildable area, measured from its main street, which runs from west to east. The camera looks from the south.</summary>
internal sealed class Land(CentreLine street)
{
    private readonly AreaBoundsAdapter _bounds = TestBoard.Reader<AreaBoundsAdapter>();

    public static Rect Extents => TestBoard.Reader<AreaBoundsAdapter>().GetExtends(AreaBoundsType.BuildableArea);

    public CentreLine Street => street;

    public bool Contains(Vector2 position) => _bounds.IsInBounds2D(position, AreaBoundsType.BuildableArea);

    /// <summary>The point that is <paramref name="north"/> metres north of the street's centre line.</summary>
    public Vector2 At(float x, float north) => new(x, street.Samples.MinBy(sample => MathF.Abs(sample.X - x)).Y + north);

    /// <summary>The southward normal of the street.</summary>
    public Vector2 SouthAt(float x)
    {
        var rise = (At(x + 4, 0).Y - At(x - 4, 0).Y) / 8;
        return Vector2.Normalize(new Vector2(rise, -1));
    }

    public float NorthOfStreet(Vector2 position) => position.Y - At(position.X, 0).Y;

    /// <summary>From the street's centre line to the edge of the land, to the north (1) or the south (-1).</summary>
    public float Depth(float x, int side)
    {
        var origin = At(x, 0);
        var depth = 0;
        while (Contains(origin + new Vector2(0, side * (depth + 1)))) depth++;
        return depth;
    }

    /// <summary>The x at a fraction of the way along the part of the street that is on the land.</summary>
    public float AlongStreet(float share)
    {
        var z = At(Extents.Center.X, 0).Y;
        var xs = Enumerable.Range((int)Extents.XMin, (int)(Extents.XMax - Extents.XMin)).Where(x => Contains(new Vector2(x, z))).ToList();
        var (west, east) = (street.Samples.Min(static sample => sample.X), street.Samples.Max(static sample => sample.X));
        return float.Lerp(MathF.Max(xs[0], west), MathF.Min(xs[^1], east), share);
    }
}
