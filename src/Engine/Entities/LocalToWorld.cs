using System.Numerics;

namespace Korvex.Engine.Entities;

/// <summary>
/// An entity's place in the world, parents included. It follows from <see cref="EntityTransform"/> inside the call
/// that changes one, so casts and drawing never lag a frame behind.
/// </summary>
/// <param name="Matrix">For row vectors: a point of the entity times this matrix is the point in the world.</param>
public readonly record struct LocalToWorld(Matrix4x4 Matrix, Quaternion Rotation)
{
    public static readonly LocalToWorld Origin = new(Matrix4x4.Identity, Quaternion.Identity);

    public Vector3 Position => Matrix.Translation;
}
