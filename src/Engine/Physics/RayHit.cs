using System.Numerics;
using Korvex.Engine.Entities;

namespace Korvex.Engine.Physics;

/// <summary>Where a ray or a moving shape met something. All zero when it met nothing.</summary>
/// <param name="Ray">The index of the ray in the list that was cast.</param>
/// <param name="Fraction">The share of the way for segments and sweeps; metres for rays given by a direction.</param>
/// <param name="Normal">Points out of what was hit; against the ray when it began inside.</param>
/// <param name="Entity">What was hit, if it is an entity.</param>
/// <param name="Collider">What was hit, if it is a scene object's.</param>
public readonly record struct RayHit(
    int Ray, float Fraction, Vector3 Position, Vector3 Normal, Entity Entity, Collider? Collider);
