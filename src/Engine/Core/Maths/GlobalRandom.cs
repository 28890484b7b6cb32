using System.Numerics;

namespace Korvex.Engine;

/// <summary>
/// The program's one source of chance. Its state is a single number, so a run that starts from the same one repeats itself
/// on any machine.
/// </summary>
public static class GlobalRandom
{
    private const ulong Factor = 6364136223846793005;
    private const ulong Step = 1442695040888963407;
    private const uint LargestFraction = (1 << 24) - 1;

    private static readonly HostValue<ulong> _state = new(static () => (ulong)Random.Shared.NextInt64());

    public static ulong State
    {
        get => _state.Value;
        set => _state.Value = value;
    }

    /// <summary>0 to 1, both ends possible.</summary>
    public static float NextFloat => (float)((Next() >> 8) / (double)LargestFraction);

    public static void SetSeed(int seed)
    {
        // Neighbouring seeds would begin with neighbouring numbers.
        State = ((uint)seed + Step) * Factor;
        Next();
    }

    /// <summary>Both ends possible.</summary>
    public static float Range(float min, float max) => (float)(min + (((double)max - min) * NextFloat));

    /// <summary>Without the upper end; the lower one when there is nothing between them.</summary>
    public static int Range(int min, int max) =>
        max <= min ? min : (int)(min + (long)((Next() * (ulong)((long)max - min)) >> 32));

    /// <summary>Evenly spread over a ball of radius 1.</summary>
    public static Vector3 InsideUnitBall()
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
        State = (state * Factor) + Step;
        return (uint)((state ^ (state >> 22)) >> (22 + (int)(state >> 61)));
    }
}
