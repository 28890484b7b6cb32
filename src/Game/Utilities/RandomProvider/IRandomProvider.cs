namespace Korvex.Vantor.Utilities.RandomProvider;

/// <summary>A random number generator that tests can replace with a deterministic one.</summary>
public interface IRandomProvider
{
    /// <summary>0 to 1, inclusive.</summary>
    float NextFloat { get; }

    void SetSeed(int seed);

    /// <summary>Both bounds are inclusive.</summary>
    float Range(float min, float max);

    /// <summary>The upper bound is exclusive.</summary>
    int Range(int min, int max);

    /// <returns>The generated seed.</returns>
    int SetRandomSeed();
}
