/*
 * Forwards to the static GlobalRandom and holds no state of its own, so seeding through one
 * instance changes the sequence for all users of that generator.
 */
namespace Korvex.Vantor.Utilities.RandomProvider;

/// <summary>Uses the shared random number generator.</summary>
public sealed class EngineRandomProvider : IRandomProvider
{
    public float NextFloat => GlobalRandom.NextFloat;

    public void SetSeed(int seed) => GlobalRandom.SetSeed(seed);

    public float Range(float min, float max) => GlobalRandom.Range(min, max);

    public int Range(int min, int max) => GlobalRandom.Range(min, max);

    public int SetRandomSeed()
    {
        // Drawn from the current sequence, so a known earlier seed makes this one repeatable too.
        var seed = GlobalRandom.Range(0, int.MaxValue);
        SetSeed(seed);
        return seed;
    }
}
