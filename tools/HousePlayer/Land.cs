using System.Numerics;
using Korvex.Engine;
using Korvex.Testing.Game;
using Korvex.Vantor.Core.Scenario.Data;

namespace Korvex.HousePlayer;

/// <summary>The buildable area, measured from its main street, which runs from west to east. The camera looks from the south.</summary>
internal sealed class Land(CentreLine street, IReadOnlyList<CentreLine> roads)
{
    /// <summary>The share of the land's width that a road must cross to be its main street.</summary>
    private const float StreetShare = 0.4f;

    /// <summary>Cosine of the bend at a junction up to which a road leads straight on.</summary>
    private const float StraightOn = 0.85f;

    /// <summary>Two roads with a row of houses between them are at least this far apart.</summary>
    private const float Block = 18;

    private readonly AreaBoundsAdapter _bounds = TestBoard.Reader<AreaBoundsAdapter>();

    private readonly Vector2[] _sideRoads =
        [.. roads.Where(road => street.DistanceTo(road.Samples[road.Samples.Length / 2]) > 1).SelectMany(static road => road.Samples)];

    public static Rect Extents => TestBoard.Reader<AreaBoundsAdapter>().GetExtends(AreaBoundsType.BuildableArea);

    public CentreLine Street => street;

    /// <summary>The road that leads furthest from west to east, straight on through its junctions, or null.</summary>
    public static CentreLine? FindStreet(IReadOnlyList<CentreLine> roads) =>
        roads.Select(road => Continue(road, roads)).Where(static road => Width(road) > StreetShare * Extents.Width).MaxBy(Width);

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

    /// <summary>True for a road that runs so close beside one that the challenge starts with that no house fits between them.</summary>
    public bool IsBesideRoad(ReadOnlySpan<Vector2> course)
    {
        if (_sideRoads.Length == 0) return false;

        var away = TestBoard.Trace(2, course).FindAll(spot => MathF.Abs(NorthOfStreet(spot)) > Block / 2);
        return away.FindAll(IsClose).Count > away.Count / 3;

        bool IsClose(Vector2 spot) => Array.Exists(_sideRoads, road =>
            Vector2.Distance(road, spot) < Block && MathF.Sign(NorthOfStreet(road)) == MathF.Sign(NorthOfStreet(spot)));
    }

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

    private static float Width(CentreLine road) => road.Samples.Max(static sample => sample.X) - road.Samples.Min(static sample => sample.X);

    /// <summary>The road with those that it leads on to at either end.</summary>
    private static CentreLine Continue(CentreLine road, IReadOnlyList<CentreLine> roads)
    {
        var others = roads.Where(other => other != road).ToList();
        var course = road.Samples.ToList();
        for (var end = 0; end < 2; end++)
        {
            while (others.Find(other => Onwards(other) is not null) is { } next)
            {
                course.AddRange(Onwards(next)![1..]);
                others.Remove(next);
            }

            course.Reverse();
        }

        return road with { Samples = [.. course] };

        Vector2[]? Onwards(CentreLine next) => Array.Find([next.Samples, [.. next.Samples.Reverse()]], samples =>
            Vector2.Distance(course[^1], samples[0]) < 0.1f
            && Vector2.Dot(Vector2.Normalize(course[^1] - course[^2]), Vector2.Normalize(samples[1] - samples[0])) > StraightOn);
    }
}
