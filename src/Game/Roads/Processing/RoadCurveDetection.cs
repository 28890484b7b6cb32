/*
 * Decides which gaps of a growing stroke count as curve. ProcessSegment takes up the search near
 * the end of the previous pass: inside a curve it goes on at the lower angle, otherwise it looks
 * for a gap above the higher one and spreads the curve both ways from there. Measured angles are
 * cached by gap. A flag once set stays until ResetToPoint removes its gap, so callers have to use
 * that when points disappear.
 */
using System.Diagnostics;
using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Roads.Graph;

namespace Korvex.Vantor.Core.Roads.Processing;

/// <summary>
/// Flags the gaps of a stroke that belong to a curve; gap i lies between points i and i + 1. A curve starts at a high angle
/// and continues at a lower one. Each pass examines only the tail that is new.
/// </summary>
public sealed class RoadCurveDetection(RoadGraphDataReader roads, RoadsGlobalConfig config)
{
    private const int SamplesPerChord = 3;

    private readonly List<bool> _isCurve = [];
    private readonly Dictionary<int, float> _angles = [];
    private PointId[] _points = [];
    private RoadGraphViewType _viewType;
    /// <summary>
    /// Counts the gaps, not the points, of the previous pass.
    /// </summary>
    private int _lastCount;

    /// <summary>May be longer than the stroke: flags ahead of it mark the coming gaps as curve.</summary>
    public IReadOnlyList<bool> IsCurve => _isCurve;

    private float ContinueAngle => config.CurveAngle.X;

    private float StartAngle => config.CurveAngle.Y;

    private int GapCount => _points.Length - 1;

    public void ProcessSegment(SegmentId segmentId, RoadGraphViewType viewType)
    {
        _viewType = viewType;
        _points = roads.GetSegment(segmentId, viewType).PointIds;
        EnsureCapacity(GapCount);

        // The search restarts at the last gap of the previous pass, and the flag before it tells
        // whether a curve is running. After 5 gaps that means restarting at gap 4 and reading flag
        // 3; the first pass after a reset only records the count.
        var isInCurve = _lastCount >= 2 && _lastCount - 2 < _isCurve.Count && _isCurve[_lastCount - 2];
        if (isInCurve) ContinueSearchingCurve(_lastCount - 1);
        else if (_lastCount >= 1) FindCurvesFrom(_lastCount - 1);
        _lastCount = GapCount;
        DebugCurveDetection();
    }

    public void Reset()
    {
        ResetToPoint(0);
        _lastCount = 0;
    }

    public void ResetToPoint(int pointIndex)
    {
        for (var gap = _isCurve.Count - 1; gap >= pointIndex; gap--)
        {
            _isCurve.RemoveAt(gap);
            _angles.Remove(gap);
        }
    }

    private void EnsureCapacity(int count)
    {
        while (_isCurve.Count < count) _isCurve.Add(false);
    }

    private void ContinueSearchingCurve(int firstGap)
    {
        for (var gap = firstGap; gap < GapCount; gap++)
        {
            _angles[gap] = GetMaxAngle(gap);
            if (_angles[gap] <= ContinueAngle) return;

            _isCurve[gap] = true;
            SetCurveToPointsAfter(gap);
        }
    }

    private void FindCurvesFrom(int firstGap)
    {
        for (var gap = firstGap; gap < GapCount; gap++)
        {
            _angles[gap] = GetMaxAngle(gap);
            // With limits of 5 and 20 degrees, no margins and angles of 3, 8 and 25, gap 2 starts
            // a curve, gap 1 joins it through the backward search and gap 0 ends that search.
            if (_angles[gap] <= StartAngle) continue;

            _isCurve[gap] = true;
            SetCurveToPointsAfter(gap);
            SetCurveToPointsBefore(gap);
            FindCurvePartsBeforeUsingMinAngle(gap);
        }
    }

    private void FindCurvePartsBeforeUsingMinAngle(int curveGap)
    {
        // With equal limits the backward search could only find gaps that are steep enough to
        // start a curve themselves.
        if (ContinueAngle == StartAngle) return;

        for (var gap = curveGap - 1; gap >= 0; gap--)
        {
            if ((_angles.TryGetValue(gap, out var angle) ? angle : GetMaxAngle(gap)) <= ContinueAngle) return;
            if (_isCurve[gap]) continue;

            _isCurve[gap] = true;
            SetCurveToPointsBefore(gap);
        }
    }

    private void SetCurveToPointsAfter(int gap)
    {
        var last = gap + config.SetCurveToPointsAfter;
        EnsureCapacity(last);
        for (var i = gap + 1; i <= last && i < _isCurve.Count; i++) _isCurve[i] = true;
    }

    private void SetCurveToPointsBefore(int gap)
    {
        // Clamped at the start of the stroke: a margin of 2 flags gaps 3 and 4 for gap 5, but only
        // gap 0 for gap 1.
        for (var i = Math.Max(gap - config.SetCurveToPointsBefore, 0); i < gap; i++) _isCurve[i] = true;
    }

    /// <summary>
    /// Calls to this method are left out of the build unless the symbol is defined.
    /// </summary>
    [Conditional(RoadDebugRays.Symbol)]
    private void DebugCurveDetection()
    {
        for (var gap = 0; gap < GapCount; gap++)
        {
            if (_isCurve[gap])
                RoadDebugRays.DrawLine(roads.GetPointPosition(_points[gap], _viewType), roads.GetPointPosition(_points[gap + 1], _viewType), Color.Red);
        }
    }

    /// <summary>The largest angle in degrees between consecutive chords inside a gap.</summary>
    private float GetMaxAngle(int gap)
    {
        var samples = roads.GetApproximatedWorldPositions(_viewType, _points[gap], _points[gap + 1]);
        // More than 6 samples are taken 3 apart, which leaves at least two chords to compare; 13
        // samples give chords 0-3, 3-6, 6-9 and 9-12. Shorter lists use half their length, so 5
        // samples give 0-2 and 2-4. Fewer than 3 samples leave the angle at 0.
        var step = samples.Length > 2 * SamplesPerChord ? SamplesPerChord : Math.Max(samples.Length / 2, 1);
        var largest = 0f;
        for (var i = step; i + step < samples.Length; i += step)
            largest = MathF.Max(largest, Vectors.Angle(samples[i] - samples[i - step], samples[i + step] - samples[i]));
        return largest;
    }
}
