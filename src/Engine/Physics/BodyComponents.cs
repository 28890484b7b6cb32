using System.Numerics;

namespace Korvex.Engine.Physics;

// These describe a body to game code. The engine simulates nothing: a body moves only when its transform is set.

/// <summary>Scales gravity for one body.</summary>
public readonly record struct PhysicsGravityFactor(float Value);

/// <summary>A body's inverse mass and inertia. Zero means that no force moves it.</summary>
public readonly record struct PhysicsMass(float InverseMass, Vector3 InverseInertia);

/// <summary>A body's velocity, in metres and radians per second.</summary>
public readonly record struct PhysicsVelocity(Vector3 Linear, Vector3 Angular);
