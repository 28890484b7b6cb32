namespace Korvex.Engine.Physics;

/// <summary>Receives the candidate bodies of a <see cref="ColliderTree"/> traversal.</summary>
internal interface ITraceVisitor
{
    /// <summary>Returns the new maximum distance: the given limit, or less to prune the rest of the traversal.</summary>
    float Visit(ColliderBody body, float limit);
}
