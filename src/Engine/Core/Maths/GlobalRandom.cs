using System.Numerics;

namespace Korvex.Engine;

/// <summary>
/// The shared random number generator. Its state is a single number, and the same state produces the same sequence on any
/// machine.
/// </summary>
public static class GlobalRandom
{
    private const ulong Multiplier = 6364136223846793005;
    private const ulong Increment = 1442695040888963407;
    private const uint Max24Bit = (1 << 24) - 1;

    private static readonly HostValue<ulong> _state = new(static () => (ulong)Random.Shared.NextInt64());

    public static ulong State
    {
        get => _state.Value;
        set => _state.Value = value;
    }

    /// <summary>A value from 0 to 1, inclusive.</summary>
    public static float NextFloat => (float)((Next() >> 8) / (double)Max24Bit);

    public static void SetSeed(int seed)
    {
        // Scramble the seed, or consecutive seeds would start with similar values.
        State = ((uint)seed + Increment) * Multiplier;
        Next();
    }

    /// <summary>Both bounds are inclusive.</summary>
    public static float Range(float min, float max) => (float)(min + (((double)max - min) * NextFloat));

    /// <summary>The upper bound is exclusive; returns min if the range is empty.</summary>
    public static int Range(int min, int max) =>
        max <= min ? min : (int)(min + (long)((Next() * (ulong)((long)max - min)) >> 32));

    /// <summary>A uniformly distributed point inside the unit sphere.</summary>
    public static Vector3 InsideUnitSphere()
    {
        while (true)
        {
            var point = new Vector3(Range(-1f, 1f), Range(-1f, 1f), Range(-1f, 1f));
            if (point.LengthSquared() <= 1) return point;
        }
    }

    private static uint Next()
    {
        var state = State;
        State = (state * Multiplier) + Increment;
        return (uint)((state ^ (state >> 22)) >> (22 + (int)(state >> 61)));
    }
}
