using System.Numerics;
using Korvex.Engine.Entities;

namespace Korvex.Engine.Physics;

/// <summary>The result of a raycast or sweep; default if nothing was hit.</summary>
/// <param name="Ray">Which of the input rays produced the hit.</param>
/// <param name="Fraction">The fraction of the path for segments and sweeps; metres for rays given by a direction.</param>
/// <param name="Normal">The surface normal; opposite to the ray if the ray started inside.</param>
/// <param name="Entity">The entity that was hit, if any.</param>
/// <param name="Collider">The scene collider that was hit, if any.</param>
public readonly record struct RayHit(
    int Ray, float Fraction, Vector3 Position, Vector3 Normal, Entity Entity, Collider? Collider);
