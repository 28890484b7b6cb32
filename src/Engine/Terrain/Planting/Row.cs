using System.Numerics;

namespace Korvex.Engine;

/// <summary>
/// Sets copies of a template in a row along a street or round the rim of the land: lamps, street trees, fences. Where a
/// street or water crosses the row it has a gap.
/// </summary>
public sealed class Row : Component
{
    [Authored] private SceneObject? _template;

    /// <summary>The street's place in the plan; -1 follows the rim of the land.</summary>
    [Authored] private int _street;

    /// <summary>To the right of the street, or inwards from the rim.</summary>
    [Authored] private float _aside = 6;

    [Authored] private float _every = 16;
    [Authored] private float _from = 8;

    /// <summary>Degrees from the direction of the row.</summary>
    [Authored] private float _turn;

    [Authored] private float _lift;

    /// <summary>The room that each needs; 0 asks for none.</summary>
    [Authored] private float _room;

    /// <summary>The template's own length along z. Pieces of a fence are stretched a little to meet; 0 leaves them as they are.</summary>
    [Authored] private float _length;

    protected override void OnStarted()
    {
        var land = Owner.GetComponentInParent<PlantedLand>();
        if (land is null || IsMissing(_template))
        {
            EngineLog.Error("A row needs a template, and planted land above it.", this);
            return;
        }

        if (_street < 0) FollowRim(land.Shape, _template);
        else if (_street < land.Shape.Streets.Count) FollowStreet(land, _template, land.Shape.Streets[_street]);
        else EngineLog.Error($"There is no street {_street} for this row.", this);
    }

    private void FollowStreet(PlantedLand land, SceneObject template, Spline street)
    {
        for (var along = _from; along < street.Length - 2; along += _every)
        {
            var direction = street.TangentAtDistance(along);
            var at = street.PositionAt(along / street.Length) + Vector3.Cross(Vector3.UnitY, direction) * _aside;
            if (land.Shape.ToStreet(at) < MathF.Abs(_aside) - 0.6f || land.Shape.ToEdge(at) > -1) continue;
            if (_room > 0 && !land.IsClear(at, _room)) continue;
            if (_room > 0) land.Occupy(at, _room);
            PlantedLand.Plant(template, at, Vectors.Heading(direction) + _turn, 1, Owner, _lift);
        }
    }

    private void FollowRim(LandShape shape, SceneObject template)
    {
        var count = Math.Max(3, (int)MathF.Round(shape.Outline.Length / _every));
        for (var i = 0; i < count; i++)
        {
            var (from, to) = (Post(shape.Outline, i, count), Post(shape.Outline, i + 1, count));
            if (IsCut(shape, from) || IsCut(shape, to)) continue;
            var made = PlantedLand.Plant(template, from, Vectors.Heading(to - from) + _turn, 1, Owner, _lift);
            if (_length <= 0) continue;
            made.Transform.Rotation = Rotations.Look(to - from) * Rotations.Euler(0, _turn, 0);
            made.Transform.LocalScale = new Vector3(1, 1, Vector3.Distance(from, to) / _length);
        }
    }

    private Vector3 Post(Spline rim, int index, int count)
    {
        var share = index % count / (float)count;
        return PlantedLand.OnGround(rim.PositionAt(share) + Vector3.Cross(Vector3.UnitY, rim.TangentAt(share)) * _aside);
    }

    private static bool IsCut(LandShape shape, Vector3 at) =>
        shape.ToStreet(at) < StreetSection.Pavement + 0.8f || shape.ToWater(at) < 1.2f;
}
