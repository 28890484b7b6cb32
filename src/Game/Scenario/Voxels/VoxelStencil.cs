/// <summary>The square brush of a voxel map, and the base of other shapes. It paints states and finds where its outline crosses edges.</summary>
public class VoxelStencil
{
    /// <summary>The state that is painted.</summary>
    protected bool fillType;

    /// <summary>
    /// These share the units and origin of the voxel positions they are compared with. VoxelMap
    /// passes a centre measured from the corner of the chunk being painted, so SetCenter must run
    /// again before each chunk.
    /// </summary>
    protected float centerX, centerY, radius;

    public float XStart => centerX - radius;

    public float XEnd => centerX + radius;

    public float YStart => centerY - radius;

    public float YEnd => centerY + radius;

    public virtual void Initialize(bool fillType, float radius)
    {
        this.fillType = fillType;
        this.radius = radius;
    }

    public virtual void SetCenter(float x, float y)
    {
        centerX = x;
        centerY = y;
    }

    /// <summary>
    /// All four bounds are inclusive, and a voxel outside them keeps the state it had.
    /// </summary>
    public virtual void Apply(Voxel voxel)
    {
        var at = voxel.position;
        if (at.X >= XStart && at.X <= XEnd && at.Y >= YStart && at.Y <= YEnd) voxel.state = fillType;
    }

    /// <summary>
    /// Both voxels must already have their new states, since the comparison decides whether an edge
    /// exists at all. The result is stored on xMin, which owns the edge to its right.
    /// </summary>
    public void SetHorizontalCrossing(Voxel xMin, Voxel xMax)
    {
        if (xMin.state == xMax.state)
        {
            xMin.xEdge = Voxel.NoCrossing;
            return;
        }

        // The search leaves xEdge alone when it finds nothing better, so a crossing from an
        // earlier stroke survives, and NoCrossing afterwards means that the edge has none at all.
        FindHorizontalCrossing(xMin, xMax);

        // Two chunks can round a voxel on the very outline to different sides. The crossing is then that voxel.
        if (xMin.xEdge != Voxel.NoCrossing) return;
        xMin.xEdge = (xMin.state == fillType ? xMin : xMax).position.X;
        // Normals point from the filled side to the empty one, so a filled xMin gives +x.
        xMin.xNormal = xMin.state ? Vector2.UnitX : -Vector2.UnitX;
    }

    public void SetVerticalCrossing(Voxel yMin, Voxel yMax)
    {
        if (yMin.state == yMax.state)
        {
            yMin.yEdge = Voxel.NoCrossing;
            return;
        }

        FindVerticalCrossing(yMin, yMax);
        if (yMin.yEdge != Voxel.NoCrossing) return;
        yMin.yEdge = (yMin.state == fillType ? yMin : yMax).position.Y;
        yMin.yNormal = yMin.state ? Vector2.UnitY : -Vector2.UnitY;
    }

    /// <summary>A new crossing replaces the old one only where it extends the painted region.</summary>
    protected static bool Extends(float crossing, float old, bool startsPainted) =>
        old == Voxel.NoCrossing || (startsPainted ? crossing > old : crossing < old);

    protected virtual void FindHorizontalCrossing(Voxel xMin, Voxel xMax)
    {
        if (xMin.position.Y < YStart || xMin.position.Y > YEnd) return;
        var startsPainted = xMin.state == fillType;
        // A painted xMin means the region ends to its right, at XEnd; otherwise it begins at
        // XStart. With centre 3, radius 1.2 and voxels at 4 and 5, the crossing is 4.2, but an
        // older one at 4.5 stays because it reaches further.
        var x = startsPainted ? XEnd : XStart;
        if (x < xMin.position.X || x > xMax.position.X || !Extends(x, xMin.xEdge, startsPainted)) return;
        xMin.xEdge = x;
        xMin.xNormal = xMin.state ? Vector2.UnitX : -Vector2.UnitX;
    }

    protected virtual void FindVerticalCrossing(Voxel yMin, Voxel yMax)
    {
        if (yMin.position.X < XStart || yMin.position.X > XEnd) return;
        var startsPainted = yMin.state == fillType;
        var y = startsPainted ? YEnd : YStart;
        if (y < yMin.position.Y || y > yMax.position.Y || !Extends(y, yMin.yEdge, startsPainted)) return;
        yMin.yEdge = y;
        yMin.yNormal = yMin.state ? Vector2.UnitY : -Vector2.UnitY;
    }
}

/// <summary>The round brush of a voxel map.</summary>
public sealed class VoxelStencilCircle : VoxelStencil
{
    private float _sqrRadius;

    public override void Initialize(bool fillType, float radius)
    {
        base.Initialize(fillType, radius);
        _sqrRadius = radius * radius;
    }

    public override void Apply(Voxel voxel)
    {
        if (Covers(voxel)) voxel.state = fillType;
    }

    /// <summary>The normal of the filled region at a point of the circle.</summary>
    public Vector2 ComputeNormal(float x, float y) => Vectors.Normalize(new Vector2(x - centerX, y - centerY)) * (fillType ? 1 : -1);

    protected override void FindHorizontalCrossing(Voxel xMin, Voxel xMax)
    {
        var startsPainted = xMin.state == fillType;
        // The painted end may owe its state to an earlier stroke. If this circle does not cover
        // it, the circle has no say over the edge.
        if (!Covers(startsPainted ? xMin : xMax)) return;
        // Half the chord at this height lies on either side of the centre. Radius 5 and a height
        // offset of 3 give 4, so the circle is left at centerX + 4 and entered at centerX - 4.
        var x = centerX + HalfChord(xMin.position.Y - centerY) * (startsPainted ? 1 : -1);
        if (!Extends(x, xMin.xEdge, startsPainted)) return;
        xMin.xEdge = x;
        xMin.xNormal = ComputeNormal(x, xMin.position.Y);
    }

    protected override void FindVerticalCrossing(Voxel yMin, Voxel yMax)
    {
        var startsPainted = yMin.state == fillType;
        if (!Covers(startsPainted ? yMin : yMax)) return;
        var y = centerY + HalfChord(yMin.position.X - centerX) * (startsPainted ? 1 : -1);
        if (!Extends(y, yMin.yEdge, startsPainted)) return;
        yMin.yEdge = y;
        yMin.yNormal = ComputeNormal(yMin.position.X, y);
    }

    private bool Covers(Voxel voxel) => Vector2.DistanceSquared(voxel.position, new Vector2(centerX, centerY)) <= _sqrRadius;

    /// <summary>
    /// Rounding can make the difference slightly negative near the top of the circle, and the root
    /// would then be NaN.
    /// </summary>
    private float HalfChord(float offset) => MathF.Sqrt(MathF.Max(_sqrRadius - offset * offset, 0));
}
