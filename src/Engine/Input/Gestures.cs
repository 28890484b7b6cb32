using System.Numerics;

namespace Korvex.Engine.Input;

/// <summary>What several fingers did together since the last frame.</summary>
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

    /// <summary>The same with the places of the last frame.</summary>
    public static float PreviousDistance(IReadOnlyList<Finger> fingers, Vector2 center)
    {
        var sum = 0f;
        for (var i = 0; i < fingers.Count; i++) sum += Vector2.Distance(fingers[i].PreviousPosition, center);
        return fingers.Count == 0 ? 0 : sum / fingers.Count;
    }

    /// <summary>How far they turned about their centre, in degrees, counter-clockwise positive.</summary>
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

    /// <summary>Distance from their centre now against the last frame; 1 when there was none.</summary>
    public static float PinchScale(IReadOnlyList<Finger> fingers)
    {
        var before = PreviousDistance(fingers, PreviousCenter(fingers));
        return before > 0 ? Distance(fingers, Center(fingers)) / before : 1;
    }
}
