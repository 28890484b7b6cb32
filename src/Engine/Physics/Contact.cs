using System.Numerics;

namespace Korvex.Engine.Physics;

/// <summary>The first contact of a ray or a swept shape with one body.</summary>
internal readonly record struct Contact(float Fraction, Vector3 Position, Vector3 Normal);
