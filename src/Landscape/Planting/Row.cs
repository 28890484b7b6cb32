using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Splines;

namespace Korvex.Landscape;

/// <summary>What the objects of a <see cref="Row"/> are lined up along.</summary>
public enum RowLine
{
    Street,

    /// <summary>The shore of a body of water.</summary>
    Shore,

    /// <summary>Straight lines between the row's own points.</summary>
    Points,
}

/// <summary>
/// Places template instances in a row along a street, a shore or points: lamps, reeds, fruit trees. Where a street
/// or water crosses the row it has a gap.
/// </summary>
public sealed class Row : Component
{
    /// <summary>Used in rotation.</summary>
    [Authored] private List<SceneObject> _templates = [];

    [Authored] private RowLine _line;

    /// <summary>The index of the street or water in the plan.</summary>
    [Authored] private int _index;

    [Authored] private List<Vector3> _points = [];

    /// <summary>The sideways offset: to the right of a street, or inwards from a shore.</summary>
    [Authored] private float _offset = 6;

    [Authored] private float _spacing = 16;
    [Authored] private float _start = 8;

    /// <summary>0 places every instance; higher values, up to 1, leave gaps.</summary>
    [Authored] private float _gaps;

    /// <summary>The rotation relative to the row's direction, in degrees.</summary>
    [Authored] private float _rotation;

    [Authored] private float _lift;

    /// <summary>The clearance radius of each instance; 0 skips the check.</summary>
    [Authored] private float _clearance;

    protected override void OnStarted()
    {
        var land = Owner.GetComponentInParent<PlantedLand>();
        if (land is null || _templates.Count == 0)
        {
            EngineLog.Error("A row needs templates, and planted land above it.", this);
            return;
        }

        var lines = _line == RowLine.Street ? land.Shape.Streets : land.Shape.Shores;
        if (_line == RowLine.Points) FollowPoints(land);
        else if (_index >= lines.Count) EngineLog.Error($"There is no {_line} {_index} for this row.", this);
        else if (_line == RowLine.Shore) FollowShore(land.Shape, lines[_index]);
        else FollowStreet(land, lines[_index]);
    }

    private SceneObject TemplateAt(int index) => _templates[index % _templates.Count];

    private bool IsGap(Vector3 at) => _gaps > 0 && Noise.At(new Vector3(at.X * 0.3f, 5, at.Z * 0.3f)) < _gaps;

    private void FollowStreet(PlantedLand land, Spline street)
    {
        var made = 0;
        for (var along = _start; along < street.Length - 2; along += _spacing)
        {
            var direction = street.TangentAtDistance(along);
            var at = street.PositionAt(along / street.Length) + Vector3.Cross(Vector3.UnitY, direction) * _offset;
            if (land.Shape.ToStreet(at) < MathF.Abs(_offset) - 0.6f || land.Shape.ToEdge(at) > -1 || land.Shape.ToWater(at) < 1 || IsGap(at)) continue;
            if (_clearance > 0 && !land.IsClear(at, _clearance)) continue;
            if (_clearance > 0) land.Occupy(at, _clearance);
            PlantedLand.Plant(TemplateAt(made++), at, Vectors.Heading(direction) + _rotation, 1, Owner, _lift);
        }
    }

    private void FollowShore(LandShape shape, Spline line)
    {
        var points = PlantedLand.SampleLoop(line, _offset, _spacing);
        for (var i = 0; i < points.Length; i++)
        {
            var (from, to) = (points[i], points[(i + 1) % points.Length]);
            if (!IsCut(shape, from) && !IsCut(shape, to) && !IsGap(from)) PlacePiece(i, from, to);
        }
    }

    private void FollowPoints(PlantedLand land)
    {
        var made = 0;
        for (var side = 1; side < _points.Count; side++)
        {
            var (start, end) = (_points[side - 1], _points[side]);
            var count = Math.Max(1, (int)MathF.Round(Vector3.Distance(start, end) / _spacing));

            // The last side includes its end point.
            var places = side == _points.Count - 1 ? count + 1 : count;
            for (var i = 0; i < places; i++)
            {
                var from = PlantedLand.OnGround(Vector3.Lerp(start, end, i / (float)count));
                if (_clearance > 0) land.Occupy(from, _clearance);
                PlacePiece(made++, from, PlantedLand.OnGround(Vector3.Lerp(start, end, (i + 1f) / count)));
            }
        }
    }

    private void PlacePiece(int index, Vector3 from, Vector3 to) =>
        PlantedLand.Plant(TemplateAt(index), from, Vectors.Heading(to - from) + _rotation, 1, Owner, _lift);

    private bool IsCut(LandShape shape, Vector3 at) =>
        shape.ToEdge(at) > -0.6f || shape.ToStreet(at) < StreetSection.Pavement + 0.5f ||
        shape.ToWater(at) < -1 - MathF.Max(_offset, 0); // There is no shore where two waters meet.
}
