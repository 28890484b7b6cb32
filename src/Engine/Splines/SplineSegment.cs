using Jitter2.Collision;
using Jitter2.LinearMath;

namespace Korvex.Engine.Splines;

/// <summary>One segment of a spline, as a leaf of the <see cref="SplineTree"/>.</summary>
internal sealed class SplineSegment(SplineTree.Entry owner, int segment) : IDynamicTreeProxy
{
    public SplineTree.Entry Owner => owner;
    public int Segment => segment;

    public int SetIndex { get; set; } = -1;
    public int NodePtr { get; set; }
    public JVector Velocity => JVector.Zero;

    public JBoundingBox WorldBoundingBox
    {
        get
        {
            // Heights are irrelevant; a constant height makes the tree partition by x and z only.
            var (min, max) = owner.Spline.Shape.BoundsOf(segment);
            return new JBoundingBox(new JVector(min.X, 0f, min.Z), new JVector(max.X, 1f, max.Z));
        }
    }
}
