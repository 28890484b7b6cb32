using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;

namespace Korvex.Quendel.Gameplay.MotionSystem;

/// <summary>Helpers for components that turn an object towards something.</summary>
internal static class Facing
{
    /// <summary>The camera on the object with this tag, or else the main camera.</summary>
    public static Camera? FindCamera(string? tag) =>
        (string.IsNullOrEmpty(tag) ? null : Find.WithTag(tag)?.GetComponent<Camera>()) ?? Camera.Main;

    /// <summary>An upright look rotation that also handles directions straight up or down.</summary>
    public static Quaternion Look(Vector3 direction)
    {
        var isVertical = Vectors.Normalize(Vector3.Cross(Vectors.Up, Vectors.Normalize(direction))) == Vector3.Zero;
        return isVertical ? Rotations.Around(Vectors.Right, direction.Y > 0 ? -90 : 90) : Rotations.Look(direction);
    }
}
