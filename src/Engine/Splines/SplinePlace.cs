using System.Numerics;

namespace Korvex.Engine.Splines;

/// <summary>A place on one of many splines.</summary>
/// <param name="Parameter">The share of the spline's length at which the place lies.</param>
public readonly record struct SplinePlace(Spline Spline, float Parameter, Vector3 Position);
