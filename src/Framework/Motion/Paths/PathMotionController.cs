using System.Numerics;
using Korvex.Engine;

namespace Korvex.Quendel.Gameplay.MotionSystem;

/// <summary>Moves its object along a stretch of a <see cref="PathHandler"/>.</summary>
public sealed class PathMotionController : PositionalMotionController
{
    private const float MinDirectionLength = 1e-7f;

    private readonly List<string> _firedNames = [];

#pragma warning disable CS0169, IDE0051 // read only by authoring tools
    [Authored] private PathMotionControllerTemplate? _template;
#pragma warning restore CS0169, IDE0051

    /// <summary>Global follows the path from where the object started; Local uses the path's world points as local positions.</summary>
    [Authored] private MotionControllerSpace _space = MotionControllerSpace.Local;

    /// <summary>The stretch to travel, as fractions of the path's length.</summary>
    [Authored] private float _startPoint;
    [Authored] private float _endPoint = 1;
    [Authored] private PathHandler? _path;
    [Authored] private Curve _motionCurve = Curve.Rise();

    private Vector3 _offsetToPathStartPosition;

    public MotionControllerSpace Space { get => _space; set => _space = value; }

    private PathHandler? Path => IsMissing(_path) ? null : _path;

    public void SetPath(PathHandler? path, bool recalculateOffset)
    {
        _path = path;
        if (recalculateOffset) CalculatePathOffset();
    }

    public void SetStartPoint(float startPoint) => _startPoint = startPoint;

    public void SetEndPoint(float endPoint) => _endPoint = endPoint;

    public void CalculatePathOffset()
    {
        if (Path is { } path) _offsetToPathStartPosition = Transform.Position - (path.Transform.Position + path.GetPoint(0));
    }

    public override void StartMotion()
    {
        if (Path is not null) base.StartMotion();
    }

    public override float GetMotionDistance() => Path is { } path ? path.GetApproximateLength() * (_endPoint - _startPoint) : 0;

    public override void UpdatePosition()
    {
        if (Path is not { } path) return;
        var sample = Sample(path, GetProgress());
        if (_space == MotionControllerSpace.Global) Transform.Position = sample + _offsetToPathStartPosition;
        else if (_space == MotionControllerSpace.Local) Transform.LocalPosition = sample;
    }

    public override Vector3 GetDirection()
    {
        if (Path is not { } path) return Vector3.Zero;
        var step = Sample(path, GetLookAheadProgress()) - Sample(path, GetProgress());
        var length = step.Length();
        return length > MinDirectionLength ? step / length : Vector3.Zero;
    }

    /// <summary>Path events are tested at the start point plus the progress, regardless of the end point and the motion curve.</summary>
    public override void InvokeEvents(float progress)
    {
        _firedNames.Clear();
        Path?.Invoke(_startPoint + progress, progress - PreviousProgress, IsReverse, _firedNames);
        for (var i = 0; i < Events.Count; i++)
        {
            var motionEvent = Events[i];
            motionEvent.Invoke(progress, IsReverse, Mode);
            if (_firedNames.Contains(motionEvent.Name)) motionEvent.Invoke(motionEvent.Name, Mode);
        }
    }

    protected override void OnStarted()
    {
        // A path on an inactive object has not measured itself.
        Path?.MeasureIfNeeded();
        CalculatePathOffset();
        base.OnStarted();
    }

    private Vector3 Sample(PathHandler path, float progress) =>
        path.GetPoint(_startPoint + (_motionCurve.Evaluate(progress) * (_endPoint - _startPoint)));
}
