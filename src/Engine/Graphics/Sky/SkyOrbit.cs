using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>What an orbit's orientation points to.</summary>
public enum OrbitDirection
{
    Noon,
    Rise,
}

/// <summary>
/// The path of the sun or the moon. Angles in degrees: the heading that is meant by the direction, how far the noon
/// stands from straight above, and the season's shift along the axis.
/// </summary>
public sealed record SkyOrbit
{
    public float Orientation = 277.4f;
    public float Tilt = 42.2f;
    public float SeasonalAngle;
    public OrbitDirection Direction;

    /// <summary>Towards the body at an hour, 12 being its highest place. It may lie below the horizon.</summary>
    public Vector3 At(float hour)
    {
        var heading = float.DegreesToRadians(Direction == OrbitDirection.Rise ? Orientation + 90 : Orientation);
        var tilt = float.DegreesToRadians(Tilt);
        var season = float.DegreesToRadians(SeasonalAngle);
        var turn = float.DegreesToRadians((hour - 12) * 15);
        var towards = new Vector3(MathF.Sin(heading), 0, MathF.Cos(heading));
        var noon = towards * MathF.Sin(tilt) + Vector3.UnitY * MathF.Cos(tilt);
        var set = new Vector3(towards.Z, 0, -towards.X);
        var axis = Vector3.UnitY * MathF.Sin(tilt) - towards * MathF.Cos(tilt);
        return (noon * MathF.Cos(turn) + set * MathF.Sin(turn)) * MathF.Cos(season) + axis * MathF.Sin(season);
    }
}
