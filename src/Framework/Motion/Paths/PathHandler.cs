using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;

namespace Korvex.Quendel.Gameplay.MotionSystem;

/// <summary>
/// A chain of cubic Bezier curves with named events along it. It is resampled into equally spaced points, so that sampling by
/// length takes constant time.
/// </summary>
public sealed partial class PathHandler : Component
{
    private readonly List<float> _arcLengths = [];

    /// <summary>An arc-length lookup table per curve.</summary>
    private readonly List<float> _segmentLengths = [];

    [Authored] private PathSpaceLimitation _spaceLimitation = PathSpaceLimitation.PlanarXz;
    [Authored] private Color _color = new(1, 0, 0, 1);
    [Authored] private PathSpace _space;

    /// <summary>Joint, handle, handle, joint, and so on.</summary>
    [Authored] private List<Vector3> _points = [];

    /// <summary>One per joint.</summary>
    [Authored] private List<PathControlPointMode>? _modes;

    [Authored] private List<Vector3> _simplifiedPoints = [];
    [Authored] private float _pathLength;
    [Authored] private int _segmentResolution = 20;
    [Authored] private List<PathHandlerEvent> _events = [];

    /// <summary>How the two handles of a joint constrain each other.</summary>
    public enum PathControlPointMode
    {
        Free = 0,
        Aligned = 1,
        Mirrored = 2,
    }

    /// <summary>The plane, if any, to which control points are constrained.</summary>
    public enum PathSpaceLimitation
    {
        Free = 0,
        PlanarXz = 1,
        PlanarXy = 2,
    }

    /// <summary>The coordinate space of the control points.</summary>
    public enum PathSpace
    {
        Local = 0,
        Global = 1,
    }

    /// <summary>On which side of a point a new curve is inserted. Not used by the game.</summary>
    public enum PathCurveInsertionMode
    {
        After = 0,
        Before = 1,
    }

    public Color Color { get => _color; set => _color = value; }

    public int PointCount => _points.Count;

    public int CurveCount => (PointCount - 1) / 3;

    public int SimplifiedPointCount => _simplifiedPoints.Count;

    public bool HasEvents => _events.Count > 0;

    /// <summary>The distance between resampled points; not a positive finite number on a degenerate path.</summary>
    private float Step => _pathLength / (_segmentResolution * CurveCount);

    private bool HasLength => Step > 0 && float.IsFinite(Step);

    /// <summary>The world position at a fraction of the path's length, clamped to its ends.</summary>
    public Vector3 GetPoint(float time)
    {
        if (PointCount == 0) return Transform.Position;
        if (!HasLength || SimplifiedPointCount == 0) return ConvertToWorldSpace(_points[0]);
        var steps = _pathLength * Math.Max(time, 0) / Step;
        if (time >= 1 || steps >= SimplifiedPointCount - 1) return ConvertToWorldSpace(_simplifiedPoints[^1]);
        var index = (int)steps;
        return ConvertToWorldSpace(Vectors.Lerp(_simplifiedPoints[index], _simplifiedPoints[index + 1], steps - index));
    }

    /// <summary>A control point as stored; the object's world position if there is no such point.</summary>
    public Vector3 GetPoint(int index) => HasPoint(index) ? _points[index] : Transform.Position;

    public IReadOnlyList<Vector3> GetPoints() => _points;

    public IReadOnlyList<Vector3> GetSimplifiedPath() => _simplifiedPoints;

    public Vector3 GetSimplifiedPoint(int index) => SimplifiedPointCount == 0 ? Transform.Position : _simplifiedPoints[Math.Max(index, 0)];

    public float GetApproximateLength() => _pathLength;

    public float GetSimplifiedLength() => _simplifiedPoints.Zip(_simplifiedPoints.Skip(1), Vector3.Distance).Sum();

    /// <summary>The exact world position at a fraction of the curve parameter, which does not advance at constant speed.</summary>
    public Vector3 GetDynamicPoint(float time)
    {
        if (CurveCount == 0) return GetPoint(0f);
        var (curve, t) = Locate(time);
        return ConvertToWorldSpace(Evaluate(curve, t));
    }

    /// <summary>The derivative at a fraction of the curve parameter, in path space.</summary>
    public Vector3 GetVelocity(float time)
    {
        if (CurveCount == 0) return Vector3.Zero;
        var (curve, t) = Locate(time);
        var i = curve * 3;
        return BezierHelper.GetFirstDerivative(_points[i], _points[i + 1], _points[i + 2], _points[i + 3], t);
    }

    public Vector3 GetDirection(float time) => Vectors.Normalize(GetVelocity(time));

    public Vector3 ConvertToWorldSpace(Vector3 point) => _space == PathSpace.Local ? Transform.Point(point) : point;

    public Vector3 ConvertToPersonalSpace(Vector3 point) => _space == PathSpace.Local ? Transform.InversePoint(point) : point;

    /// <summary>Checks every event and returns the names of those that fired.</summary>
    public List<string> Invoke(float time, float normalizedDeltaTime, bool reverse)
    {
        var fired = new List<string>();
        Invoke(time, normalizedDeltaTime, reverse, fired);
        return fired;
    }

    public void ForceInvoke()
    {
        for (var i = 0; i < _events.Count; i++) _events[i].ForceInvoke();
    }

    public void AddEvent(string name, float time, IEnumerable<Action>? actions)
    {
        var added = new PathHandlerEvent { Name = name, NormalizedTime = time };
        foreach (var action in actions ?? []) added.AddListener(action);
        _events.Add(added);
    }

    public List<PathHandlerEvent> GetEvents() => _events;

    public List<PathHandlerEvent> CopyEvents() => _events.ConvertAll(static original => new PathHandlerEvent(original));

    /// <summary>Measures and resamples. Call it after editing.</summary>
    public void CalculateArcLengthSimplification()
    {
        CalculateArcLengths();
        CalculateSimplifiedPointsByArcLength();
    }

    public void CalculateArcLengths()
    {
        _arcLengths.Clear();
        _segmentLengths.Clear();
        for (var curve = 0; curve < CurveCount; curve++)
        {
            var previous = Evaluate(curve, 0);
            var length = 0f;
            for (var sample = 1; sample <= _segmentResolution; sample++)
            {
                var point = Evaluate(curve, (float)sample / _segmentResolution);
                length += Vector3.Distance(previous, point);
                _segmentLengths.Add(length);
                previous = point;
            }

            _arcLengths.Add(length);
        }

        _pathLength = _arcLengths.Sum();
    }

    public void CalculateSimplifiedPointsByArcLength()
    {
        _simplifiedPoints.Clear();
        if (CurveCount == 0) return;
        if (_arcLengths.Count != CurveCount) CalculateArcLengths();
        var target = 0f;
        for (var curve = 0; curve < CurveCount && HasLength; curve++)
        {
            for (; target < _arcLengths[curve]; target += Step)
            {
                var t = GetApproximateTimeForArcLength(curve, target);
                if (t < 0) break;
                _simplifiedPoints.Add(Evaluate(curve, t));
            }

            target -= _arcLengths[curve];
        }

        _simplifiedPoints.Add(Evaluate(CurveCount - 1, 1));
    }

    /// <summary>The parameter at which a measured curve reaches a length; -1 if it is not longer than that.</summary>
    public float GetApproximateTimeForArcLength(int curve, float targetLength)
    {
        var previous = 0f;
        for (var sample = 0; sample < _segmentResolution; sample++)
        {
            var length = _segmentLengths[(curve * _segmentResolution) + sample];
            if (targetLength < length) return (sample + ((targetLength - previous) / (length - previous))) / _segmentResolution;
            previous = length;
        }

        return -1;
    }

    /// <summary>Appends to the caller's list, to avoid an allocation per frame.</summary>
    internal void Invoke(float time, float normalizedDeltaTime, bool reverse, List<string> fired)
    {
        for (var i = 0; i < _events.Count; i++)
        {
            var pathEvent = _events[i];
            if (pathEvent.Invoke(time, normalizedDeltaTime, reverse)) fired.Add(pathEvent.Name);
        }
    }

    /// <summary>Hand-written content lists only control points. Stored samples are used as they are.</summary>
    internal void MeasureIfNeeded()
    {
        if (SimplifiedPointCount == 0) CalculateArcLengthSimplification();
    }

    protected override void OnCreated() => MeasureIfNeeded();

    private bool HasPoint(int index) => index >= 0 && index < PointCount;

    private (int Curve, float T) Locate(float time)
    {
        var position = Floats.Clamp01(time) * CurveCount;
        var curve = Math.Min((int)position, CurveCount - 1);
        return (curve, position - curve);
    }

    private Vector3 Evaluate(int curve, float t)
    {
        var i = curve * 3;
        return BezierHelper.GetPoint(_points[i], _points[i + 1], _points[i + 2], _points[i + 3], t);
    }
}
