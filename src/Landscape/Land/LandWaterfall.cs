using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;

namespace Korvex.Landscape;

/// <summary>Builds the water that falls over a rim, and the foam at its foot.</summary>
internal sealed class LandWaterfall
{
    /// <summary>How far before the rim the water begins to bend.</summary>
    public const float Bend = 1f;

    private const float ColumnWidth = 0.5f;

    private static readonly LandPaint _foam = new(LandMaterial.Matte, "#F2F9F9");

    private readonly LandPaint _water;
    private readonly MeshBuffer _target;
    private readonly Vector3 _outward;
    private readonly Vector3 _across;
    private readonly Vector3[] _rim;

    /// <param name="rim">Points of the rim, in any order.</param>
    /// <param name="outward">Roughly the direction in which the water falls.</param>
    public LandWaterfall(List<Vector3> rim, Vector3 outward, LandPaint water, MeshBuffer target)
    {
        _water = water;
        _target = target;
        var ends = (First: rim[0], Last: rim[0]);
        var side = Vector3.Cross(Vectors.Up, outward);
        foreach (var point in rim)
        {
            if (Vector3.Dot(point, side) < Vector3.Dot(ends.First, side)) ends.First = point;
            if (Vector3.Dot(point, side) > Vector3.Dot(ends.Last, side)) ends.Last = point;
        }

        // One direction for the whole fall, or its columns would gape.
        _across = Vectors.Normalize((ends.Last - ends.First) with { Y = 0f });
        _outward = Vector3.Cross(_across, Vectors.Up);
        var width = Vector3.Dot(ends.Last - ends.First, _across);
        _rim = new Vector3[Math.Max((int)(width / ColumnWidth), 2) + 1];
        for (var i = 0; i < _rim.Length; i++)
        {
            var at = Vector3.Dot(ends.First, _across) + width * i / (_rim.Length - 1f);
            _rim[i] = rim.MinBy(point => MathF.Abs(Vector3.Dot(point, _across) - at));
            _rim[i] += _across * (at - Vector3.Dot(_rim[i], _across));
        }
    }

    public void Build(float foot, float top)
    {
        const int Pieces = 7, FoamPieces = 5;
        Add(Pieces, (rim, reach, part) =>
        {
            // The water bends over the rim and falls in a parabola.
            var fallen = (top - foot) * part * part;
            return _target.Add(
                (rim + _outward * ((reach + Bend) * part - Bend)) with { Y = top - fallen },
                Vectors.Normalize(_outward * (2f * (top - foot) * part) + Vectors.Up * (reach + Bend)),
                _water.Color, (float)_water.Material, new Vector2(fallen, Vector3.Dot(rim, _across)));
        });
        Add(FoamPieces, (rim, reach, part) =>
        {
            // A low roll of lumps of different size.
            var (aside, up) = MathF.SinCos(MathF.PI * (part - 0.5f));
            var size = 0.6f + 0.3f * MathF.Abs(MathF.Sin(1.3f * Vector3.Dot(rim, _across))) + 0.7f * Noise.At(rim with { Y = 0f } * 0.3f);
            return _target.Add(
                (rim + _outward * (reach + aside * size)) with { Y = foot - 0.1f + up * size * 0.75f }, _outward * aside + Vectors.Up * up,
                _foam.Color, (float)_foam.Material);
        });
    }

    // The fall reaches out furthest in the middle, and its sides touch the rock.
    private void Add(int pieces, Func<Vector3, float, float, int> addCorner)
    {
        var (previous, current) = (new int[pieces + 1], new int[pieces + 1]);
        for (var column = 0; column < _rim.Length; column++)
        {
            var reach = 0.4f + 1.2f * MathF.Sqrt(MathF.Max(MathF.Sin(MathF.PI * column / (_rim.Length - 1f)), 0f));
            for (var i = 0; i <= pieces; i++)
            {
                current[i] = addCorner(_rim[column], reach, i / (float)pieces);
                if (column > 0 && i > 0) _target.AddQuad(previous[i - 1], current[i - 1], current[i], previous[i]);
            }

            (previous, current) = (current, previous);
        }
    }
}
