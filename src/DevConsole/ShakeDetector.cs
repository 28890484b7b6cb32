/*
 * Compares the device's acceleration with a slowly following average and calls the one registered
 * listener when they lie far enough apart, or when the key goes down. Without a listener, neither
 * is checked and the average stands still.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Input;

namespace Korvex.Quendel.DevCon;

/// <summary>Reports a shake of the device or a press of the console key. It must stay active while the console is hidden.</summary>
public sealed class ShakeDetector : Component
{
    private const float LowPassFilterFactor = 1f / 60;

    [Authored] private float _shakeAccelerationThreshold = 2;
    [Authored] private float _minTimeUntilNextShake = 1;
    [Authored] private Key _editorKey = Key.F2;
    private Vector3 _lowPassValue;
    private float _lastShakeTime;
    private Action? _onShake;

    private static Vector3 Acceleration => Machine.Device.Acceleration;

    /// <summary>Replaces the previous listener.</summary>
    public void RegisterShakeListener(Action? onShake) => _onShake = onShake;

    protected override void OnStarted() => _lowPassValue = Acceleration;

    protected override void OnUpdate()
    {
        if (_onShake is null) return;
        // Moves the average a sixtieth of the way per frame, so steady gravity is absorbed while a
        // jerk stands out.
        _lowPassValue = Vector3.Lerp(_lowPassValue, Acceleration, LowPassFilterFactor);
        // Comparing squares saves the root: with a threshold of 2, a distance of 2 gives 4 >= 4
        // and counts.
        var isShaken = Vector3.DistanceSquared(Acceleration, _lowPassValue) >= _shakeAccelerationThreshold * _shakeAccelerationThreshold;
        // The waiting time holds back shakes but not the key, whose press starts it again through
        // Report.
        if (isShaken && _lastShakeTime < Time.RealSeconds - _minTimeUntilNextShake) Report();
        if (Keyboard.WentDown(_editorKey)) Report();
    }

    private void Report()
    {
        _onShake?.Invoke();
        _lastShakeTime = Time.RealSeconds;
    }
}
