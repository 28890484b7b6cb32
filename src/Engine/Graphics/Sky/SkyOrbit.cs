using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>Whether an orbit's orientation is the heading at noon or at rise.</summary>
public enum OrbitDirection
{
    Noon,
    Rise,
}

/// <summary>
/// The path of the sun or moon. Angles are in degrees: the orientation is a heading, the tilt is the angle from the zenith at
/// noon, and the seasonal angle is the declination.
/// </summary>
public sealed record SkyOrbit
{
    public float Orientation = 277.4f;
    public float Tilt = 42.2f;
    public float SeasonalAngle;
    public OrbitDirection Direction;

    /// <summary>The direction towards the body at an hour; 12 is its highest point. It may be below the horizon.</summary>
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
