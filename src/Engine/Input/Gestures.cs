using System.Numerics;

namespace Korvex.Engine.Input;

/// <summary>Computes multi-touch gestures from finger movement since the last frame.</summary>
public static class Gestures
{
    public static Vector2 Center(IReadOnlyList<Finger> fingers)
    {
        var sum = Vector2.Zero;
        for (var i = 0; i < fingers.Count; i++) sum += fingers[i].Position;
        return fingers.Count == 0 ? sum : sum / fingers.Count;
    }

    public static Vector2 PreviousCenter(IReadOnlyList<Finger> fingers)
    {
        var sum = Vector2.Zero;
        for (var i = 0; i < fingers.Count; i++) sum += fingers[i].PreviousPosition;
        return fingers.Count == 0 ? sum : sum / fingers.Count;
    }

    /// <summary>Mean distance from a point, in pixels.</summary>
    public static float Distance(IReadOnlyList<Finger> fingers, Vector2 center)
    {
        var sum = 0f;
        for (var i = 0; i < fingers.Count; i++) sum += Vector2.Distance(fingers[i].Position, center);
        return fingers.Count == 0 ? 0 : sum / fingers.Count;
    }

    /// <summary>Like <see cref="Distance"/>, but with the previous frame's positions.</summary>
    public static float PreviousDistance(IReadOnlyList<Finger> fingers, Vector2 center)
    {
        var sum = 0f;
        for (var i = 0; i < fingers.Count; i++) sum += Vector2.Distance(fingers[i].PreviousPosition, center);
        return fingers.Count == 0 ? 0 : sum / fingers.Count;
    }

    /// <summary>Rotation about the fingers' centre since the last frame, in degrees, counter-clockwise positive.</summary>
    public static float TwistDegrees(IReadOnlyList<Finger> fingers)
    {
        var (now, before) = (Center(fingers), PreviousCenter(fingers));
        var sum = 0f;
        for (var i = 0; i < fingers.Count; i++)
        {
            var to = fingers[i].Position - now;
            var from = fingers[i].PreviousPosition - before;
            sum += MathF.Atan2(from.X * to.Y - from.Y * to.X, Vector2.Dot(from, to));
        }

        return fingers.Count == 0 ? 0 : float.RadiansToDegrees(sum / fingers.Count);
    }

    /// <summary>The ratio of the current to the previous distance from the centre; 1 if the previous distance was zero.</summary>
    public static float PinchScale(IReadOnlyList<Finger> fingers)
    {
        var before = PreviousDistance(fingers, PreviousCenter(fingers));
        return before > 0 ? Distance(fingers, Center(fingers)) / before : 1;
    }
}
