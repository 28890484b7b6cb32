using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Splines;

namespace Korvex.Landscape;

/// <summary>What a <see cref="Row"/> follows.</summary>
public enum RowLine
{
    Street,

    /// <summary>The edge of the land.</summary>
    Rim,

    /// <summary>The bank of a water.</summary>
    Shore,

    /// <summary>Straight from one of the row's own points to the next.</summary>
    Points,
}

/// <summary>
/// Sets copies of templates in a row along a street, a shore, the rim of the land or points: lamps, reeds, fences. Where a street
/// or water crosses the row it has a gap.
/// </summary>
public sealed class Row : Component
{
    /// <summary>One after the other, then the first again.</summary>
    [Authored] private List<SceneObject> _templates = [];

    [Authored] private RowLine _line;

    /// <summary>The place of the street or water in the plan.</summary>
    [Authored] private int _index;

    [Authored] private List<Vector3> _points = [];

    /// <summary>To the right of a street, inwards from the rim or a shore.</summary>
    [Authored] private float _aside = 6;

    [Authored] private float _every = 16;
    [Authored] private float _from = 8;

    /// <summary>0 sets all; higher values, up to 1, leave gaps.</summary>
    [Authored] private float _gaps;

    /// <summary>Degrees from the direction of the row.</summary>
    [Authored] private float _turn;

    [Authored] private float _lift;

    /// <summary>Nothing stands on ground above this.</summary>
    [Authored] private float _highest = 1000;

    /// <summary>The room that each needs; 0 asks for none.</summary>
    [Authored] private float _room;

    /// <summary>The template's own length along z. Pieces of a fence are stretched a little to meet; 0 leaves them as they are.</summary>
    [Authored] private float _length;

    protected override void OnStarted()
    {
        var land = Owner.GetComponentInParent<PlantedLand>();
        if (land is null || _templates.Count == 0)
        {
            EngineLog.Error("A row needs templates, and planted land above it.", this);
            return;
        }

        var lines = _line == RowLine.Street ? land.Shape.Streets : land.Shape.Shores;
        if (_line == RowLine.Rim) FollowClosed(land.Shape, land.Shape.Outline);
        else if (_line == RowLine.Points) FollowPoints(land);
        else if (_index >= lines.Count) EngineLog.Error($"There is no {_line} {_index} for this row.", this);
        else if (_line == RowLine.Shore) FollowClosed(land.Shape, lines[_index]);
        else FollowStreet(land, lines[_index]);
    }

    private SceneObject TemplateAt(int index) => _templates[index % _templates.Count];

    private bool IsGap(Vector3 at) => _gaps > 0 && Noise.At(new Vector3(at.X * 0.3f, 5, at.Z * 0.3f)) < _gaps;

    private void FollowStreet(PlantedLand land, Spline street)
    {
        var made = 0;
        for (var along = _from; along < street.Length - 2; along += _every)
        {
            var direction = street.TangentAtDistance(along);
            var at = street.PositionAt(along / street.Length) + Vector3.Cross(Vector3.UnitY, direction) * _aside;
            if (land.Shape.ToStreet(at) < MathF.Abs(_aside) - 0.6f || land.Shape.ToEdge(at) > -1 || land.Shape.ToWater(at) < 1 || IsGap(at)) continue;
            if (_room > 0 && !land.IsClear(at, _room)) continue;
            if (_room > 0) land.Occupy(at, _room);
            PlantedLand.Plant(TemplateAt(made++), at, Vectors.Heading(direction) + _turn, 1, Owner, _lift);
        }
    }

    private void FollowClosed(LandShape shape, Spline line)
    {
        var count = Math.Max(3, (int)MathF.Round(line.Length / _every));
        for (var i = 0; i < count; i++)
        {
            var (from, to) = (Post(line, i, count), Post(line, i + 1, count));
            if (!IsCut(shape, from) && !IsCut(shape, to) && !IsGap(from) && from.Y <= _highest) PlacePiece(i, from, to);
        }
    }

    private void FollowPoints(PlantedLand land)
    {
        var made = 0;
        for (var side = 1; side < _points.Count; side++)
        {
            var (start, end) = (_points[side - 1], _points[side]);
            var count = Math.Max(1, (int)MathF.Round(Vector3.Distance(start, end) / _every));

            // Single plants and posts also stand on the last point; pieces end there.
            var places = _length <= 0 && side == _points.Count - 1 ? count + 1 : count;
            for (var i = 0; i < places; i++)
            {
                var from = PlantedLand.OnGround(Vector3.Lerp(start, end, i / (float)count));
                if (_room > 0) land.Occupy(from, _room);
                PlacePiece(made++, from, PlantedLand.OnGround(Vector3.Lerp(start, end, (i + 1f) / count)));
            }
        }
    }

    private void PlacePiece(int index, Vector3 from, Vector3 to)
    {
        var made = PlantedLand.Plant(TemplateAt(index), from, Vectors.Heading(to - from) + _turn, 1, Owner, _lift);
        if (_length <= 0) return;
        made.Transform.Rotation = Rotations.Look(to - from) * Rotations.Euler(0, _turn, 0);
        made.Transform.LocalScale = new Vector3(1, 1, Vector3.Distance(from, to) / _length);
    }

    private Vector3 Post(Spline rim, int index, int count)
    {
        var share = index % count / (float)count;
        return PlantedLand.OnGround(rim.PositionAt(share) + Vector3.Cross(Vector3.UnitY, rim.TangentAt(share)) * _aside);
    }

    private bool IsCut(LandShape shape, Vector3 at) => _line == RowLine.Shore
        ? shape.ToEdge(at) > -0.6f || shape.ToStreet(at) < StreetSection.Pavement + 0.5f ||
          shape.ToWater(at) < -1 - MathF.Max(_aside, 0) // Where two waters meet is no shore.
        : shape.ToStreet(at) < StreetSection.Pavement + 0.8f || shape.ToWater(at) < 1.2f || shape.ToPeak(at) < 2;
}
