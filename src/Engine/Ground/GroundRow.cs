using System.Numerics;

namespace Korvex.Engine;

/// <summary>
/// Sets copies of a template in a row along a street or round the rim of the land: lamps, street trees, fences. Where a
/// street or water crosses the row it has a gap.
/// </summary>
public sealed class GroundRow : Component
{
    [Authored] private SceneObject? _template;

    /// <summary>The street's place in the plan; -1 follows the rim of the land.</summary>
    [Authored] private int _street;

    /// <summary>To the right of the street, or inwards from the rim.</summary>
    [Authored] private float _aside = 6;

    [Authored] private float _every = 16;
    [Authored] private float _from = 8;
    [Authored] private float _to = float.MaxValue;

    /// <summary>Degrees from the direction of the row.</summary>
    [Authored] private float _turn;

    [Authored] private float _lift;

    /// <summary>The room that each needs; 0 asks for none.</summary>
    [Authored] private float _room;

    /// <summary>The template's own length along z. Pieces of a fence are stretched by a little to meet; 0 leaves them as they are.</summary>
    [Authored] private float _length;

    protected override void OnCreated()
    {
        var land = Owner.GetComponentInParent<SlabGround>();
        if (land is null || IsMissing(_template))
        {
            EngineLog.Error("A row needs a template, and land above it.", this);
            return;
        }

        if (_street < 0) FollowRim(land, _template);
        else if (_street < land.Ground.Streets.Count) FollowStreet(land, _template, land.Ground.Streets[_street]);
        else EngineLog.Error($"There is no street {_street} for this row.", this);
    }

    private void FollowStreet(SlabGround land, SceneObject template, GroundLine street)
    {
        for (var along = _from; along < Math.Min(_to, street.Length - 2); along += _every)
        {
            var (middle, direction) = street.At(along);
            var at = middle + new Vector2(direction.Y, -direction.X) * _aside;
            var isBlocked = land.Ground.Street(at) < MathF.Abs(_aside) - 0.6f || land.Ground.Outline.Distance(at) > -1;
            if (isBlocked || (_room > 0 && !land.IsClear(at, _room))) continue;
            if (_room > 0) land.Occupy(at, _room);
            land.Plant(template, at, Heading(direction) + _turn, 1, Owner, _lift);
        }
    }

    private void FollowRim(SlabGround land, SceneObject template)
    {
        var rim = land.Ground.Outline.Walk(_every, -_aside);
        for (var i = 0; i < rim.Count; i++)
        {
            var (a, b) = (rim[i].Position, rim[(i + 1) % rim.Count].Position);
            if (IsCut(land, a) || IsCut(land, b)) continue;
            var made = land.Plant(template, a, Heading(b - a) + _turn, 1, Owner, _lift);
            if (_length <= 0) continue;
            var (from, to) = (made.Transform.LocalPosition, new Vector3(b.X, land.Ground.Height(b) + _lift, b.Y));
            made.Transform.LocalRotation = Rotations.Look(to - from) * Rotations.Euler(0, _turn, 0);
            made.Transform.LocalScale = new Vector3(1, 1, Vector3.Distance(from, to) / _length);
        }
    }

    private static bool IsCut(SlabGround land, Vector2 at) =>
        land.Ground.Street(at) < PlannedGround.Pavement + 0.8f || land.Ground.Water(at) < 1.2f;

    private static float Heading(Vector2 direction) => float.RadiansToDegrees(MathF.Atan2(direction.X, direction.Y));
}
