/*
 * Makes random choices predictable: scripted integers repeat in a cycle, and without a script a
 * generator with a fixed seed takes over, so two fresh instances yield the same values.
 */
using Korvex.Vantor.Utilities.RandomProvider;

namespace Korvex.Vantor.Tests.Utilities;

/// <summary>Returns scripted integers and deterministic floats.</summary>
public sealed class SequenceRandom(params int[] draws) : IRandomProvider
{
    private Random _fractions = new(1);
    private int _next;

    /// <summary>The upper bound of the latest call.</summary>
    public int LatestMax { get; private set; }

    public float NextFloat => _fractions.NextSingle();

    public void SetSeed(int seed) => _fractions = new Random(seed);

    public float Range(float min, float max) => min + (max - min) * NextFloat;

    public int Range(int min, int max)
    {
        LatestMax = max;
        // Scripted draws ignore both bounds, which lets a test supply a value outside the range.
        return draws.Length > 0 ? draws[_next++ % draws.Length] : _fractions.Next(min, max);
    }

    public int SetRandomSeed() => 0;
}
