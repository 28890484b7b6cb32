using System.Numerics;
using Korvex.Engine;

namespace Korvex.Quendel.Gameplay.MotionSystem;

// Editing does not remeasure the path, except for Reset, InvertPathDirection and CopyPath with simplify.
public sealed partial class PathHandler
{
    private List<PathControlPointMode> Modes => _modes ??= [.. Enumerable.Repeat(PathControlPointMode.Mirrored, CurveCount + 1)];

    public IReadOnlyList<PathControlPointMode> GetModes() => Modes;

    /// <summary>The mode of the joint that a control point belongs to.</summary>
    public PathControlPointMode GetMode(int index) => HasMode(index) ? Modes[JointOf(index)] : PathControlPointMode.Free;

    public void SetMode(int index, PathControlPointMode mode)
    {
        if (!HasMode(index)) return;
        Modes[JointOf(index)] = mode;
        EnforceMode(index);
    }

    /// <summary>Replaces the path with a straight curve of length 2.</summary>
    public void Reset()
    {
        _points = [new(0, 0, 0), new(0.5f, 0, 0), new(1.5f, 0, 0), new(2, 0, 0)];
        _modes = [PathControlPointMode.Mirrored, PathControlPointMode.Mirrored];
        CalculateArcLengthSimplification();
    }

    public void Clear()
    {
        _points = [];
        _modes = [];
        CalculateArcLengthSimplification();
    }

    public void CopyPath(PathHandler path, bool simplify)
    {
        // Read before clearing: the source may be this path.
        List<Vector3> points = [.. path._points];
        List<PathControlPointMode> modes = [.. Enumerable.Range(0, path.CurveCount + 1).Select(joint => path.GetMode(joint * 3))];
        var length = path._pathLength;
        Clear();
        _points = points;
        _modes = modes;
        _pathLength = length;
        if (simplify) CalculateArcLengthSimplification();
    }

    /// <summary>Overwrites a point without applying any constraint.</summary>
    public void SetPoint(int index, Vector3 point) => _points[index] = point;

    /// <summary>Moves a point within the path's plane. A joint takes its handles along.</summary>
    public void AdjustPoint(int index, Vector3 point)
    {
        if (!HasPoint(index)) return;
        if (index % 3 == 0)
        {
            var delta = point - _points[index];
            if (HasPoint(index - 1)) _points[index - 1] = Flatten(_points[index - 1] + delta);
            if (HasPoint(index + 1)) _points[index + 1] = Flatten(_points[index + 1] + delta);
        }

        _points[index] = Flatten(point);
        EnforceMode(index);
    }

    /// <summary>Fits the opposite handle of an inner joint to the one on the side of the given point.</summary>
    public void EnforceMode(int index)
    {
        var joint = JointOf(index);
        var isInner = joint > 0 && joint < Math.Min(Modes.Count - 1, CurveCount);
        if (!isInner || Modes[joint] == PathControlPointMode.Free) return;
        var middle = joint * 3;
        var side = index <= middle ? 1 : -1;
        var tangent = _points[middle] - _points[middle - side];
        if (Modes[joint] == PathControlPointMode.Aligned)
            tangent = Vectors.Normalize(tangent) * Vector3.Distance(_points[middle], _points[middle + side]);
        _points[middle + side] = _points[middle] + tangent;
    }

    /// <summary>Adds a joint after the given point and returns its index.</summary>
    public int InsertPoint(int leftPointIndex) =>
        leftPointIndex < 0 ? InsertPointAtStart()
        : leftPointIndex < PointCount - 1 ? InsertPointInside(leftPointIndex)
        : InsertPointAtEnd();

    public int InsertPointAtStart()
    {
        var (nearHandle, farHandle, joint) = Extend(_points[0], _points[1]);
        Modes.Insert(0, PathControlPointMode.Mirrored);
        _points.InsertRange(0, [joint, farHandle, nearHandle]);
        return 0;
    }

    public int InsertPointAtEnd()
    {
        var (nearHandle, farHandle, joint) = Extend(_points[^1], _points[^2]);
        Modes.Add(PathControlPointMode.Mirrored);
        _points.AddRange([nearHandle, farHandle, joint]);
        return PointCount - 1;
    }

    /// <summary>Splits a curve in the middle without changing its shape.</summary>
    public int InsertPointInside(int leftPointIndex)
    {
        var curve = leftPointIndex / 3;
        var start = curve * 3;

        // The outer handles are halved, so their joints can no longer be mirrored.
        while (Modes.Count <= CurveCount) Modes.Add(PathControlPointMode.Free);
        for (var joint = curve; joint <= curve + 1; joint++)
            if (Modes[joint] == PathControlPointMode.Mirrored) Modes[joint] = PathControlPointMode.Aligned;
        Modes.Insert(curve + 1, PathControlPointMode.Aligned);

        var first = (_points[start] + _points[start + 1]) / 2;
        var between = (_points[start + 1] + _points[start + 2]) / 2;
        var last = (_points[start + 2] + _points[start + 3]) / 2;
        var (before, after) = ((first + between) / 2, (between + last) / 2);
        _points[start + 1] = first;
        _points[start + 2] = last;
        _points.InsertRange(start + 2, [before, (before + after) / 2, after]);
        return start + 3;
    }

    /// <summary>Removes the joint with this point index and two handles. The last curve cannot be removed.</summary>
    public void RemoveCurve(int index)
    {
        if (!HasPoint(index) || PointCount < 5 || index % 3 != 0 || !HasMode(index)) return;
        Modes.RemoveAt(JointOf(index));
        _points.RemoveRange(Math.Clamp(index - 1, 0, PointCount - 3), 3);
    }

    public void InvertPathDirection()
    {
        Modes.Reverse();
        _points.Reverse();
        CalculateArcLengthSimplification();
    }

    private static int JointOf(int index) => (index + 1) / 3;

    /// <summary>The points of a curve that continues the path one unit beyond an end.</summary>
    private static (Vector3 NearHandle, Vector3 FarHandle, Vector3 Joint) Extend(Vector3 end, Vector3 handle)
    {
        var inward = handle - end;
        var joint = end - Vectors.Normalize(inward);
        return (end - inward, joint + inward, joint);
    }

    private bool HasMode(int index) => JointOf(index) >= 0 && JointOf(index) < Modes.Count;

    private Vector3 Flatten(Vector3 point)
    {
        var origin = _space == PathSpace.Local ? Vector3.Zero : Transform.Position;
        return _spaceLimitation switch
        {
            PathSpaceLimitation.PlanarXz => point with { Y = origin.Y },
            PathSpaceLimitation.PlanarXy => point with { Z = origin.Z },
            _ => point,
        };
    }
}
