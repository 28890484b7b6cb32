namespace Korvex.Engine.Physics;

/// <summary>Receives the bodies that a trace through a <see cref="ColliderTree"/> may touch.</summary>
internal interface ITraceVisitor
{
    /// <summary>How far the trace still has to look: the given limit, or less once the nearest touch is known.</summary>
    float Visit(ColliderBody body, float limit);
}
