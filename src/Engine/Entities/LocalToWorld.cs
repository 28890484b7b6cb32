using System.Numerics;

namespace Korvex.Engine.Entities;

/// <summary>
/// An entity's world transform. It is updated synchronously when an <see cref="EntityTransform"/> changes, so physics and
/// rendering never lag a frame behind.
/// </summary>
/// <param name="Matrix">The local-to-world matrix, for row vectors (point * matrix).</param>
public readonly record struct LocalToWorld(Matrix4x4 Matrix, Quaternion Rotation)
{
    public static readonly LocalToWorld Origin = new(Matrix4x4.Identity, Quaternion.Identity);

    public Vector3 Position => Matrix.Translation;
}
