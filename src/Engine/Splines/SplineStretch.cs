using Jitter2.Collision;
using Jitter2.LinearMath;

namespace Korvex.Engine.Splines;

/// <summary>What lies between two control points of a spline, as a leaf of the <see cref="SplineTree"/>.</summary>
internal sealed class SplineStretch(SplineTree.Entry owner, int gap) : IDynamicTreeProxy
{
    public SplineTree.Entry Owner => owner;
    public int Gap => gap;

    public int SetIndex { get; set; } = -1;
    public int NodePtr { get; set; }
    public JVector Velocity => JVector.Zero;

    public JBoundingBox WorldBoundingBox
    {
        get
        {
            // Heights do not count, and equal ones let the tree group its leaves by what does.
            var (min, max) = owner.Spline.Shape.BoundsOf(gap);
            return new JBoundingBox(new JVector(min.X, 0f, min.Z), new JVector(max.X, 1f, max.Z));
        }
    }
}
