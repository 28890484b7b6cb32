using System.Numerics;

namespace Korvex.Engine.Splines;

/// <summary>A position on a particular spline.</summary>
/// <param name="Parameter">The fraction of the spline's length, 0 to 1.</param>
public readonly record struct SplineLocation(Spline Spline, float Parameter, Vector3 Position);
