namespace Korvex.Vantor.Utilities.RandomProvider;

/// <summary>A source of chance that tests can replace by one that repeats itself.</summary>
public interface IRandomProvider
{
    /// <summary>0 to 1, both ends possible.</summary>
    float NextFloat { get; }

    void SetSeed(int seed);

    /// <summary>Both ends possible.</summary>
    float Range(float min, float max);

    /// <summary>Without the upper end.</summary>
    int Range(int min, int max);

    /// <returns>The seed that was drawn.</returns>
    int SetRandomSeed();
}
