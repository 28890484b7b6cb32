using Korvex.ModelMaker.Meshes;

namespace Korvex.ModelMaker.Workshop;

/// <summary>A random number generator seeded by a model's name, so that the output is reproducible.</summary>
public sealed class SeededRandom
{
    private uint _state;

    public SeededRandom(string seed)
    {
        // FNV-1a, because string.GetHashCode differs from run to run.
        _state = 2166136261;
        foreach (var letter in seed)
            _state = (_state ^ letter) * 16777619;
        // Mix the bits, so that names that differ only in their last letter get unrelated sequences.
        _state = (_state ^ _state >> 16) * 2246822507;
        _state = (_state ^ _state >> 13) * 3266489909;
        _state = (_state ^ _state >> 16) | 1;
    }

    /// <summary>0 to 1.</summary>
    public float Next()
    {
        _state ^= _state << 13;
        _state ^= _state >> 17;
        _state ^= _state << 5;
        return (_state & 0xffffff) / (float)0x1000000;
    }

    public float Between(float low, float high) => low + (high - low) * Next();

    public bool Chance(float share) => Next() < share;

    public T Pick<T>(params ReadOnlySpan<T> choices) => choices[(int)(Next() * choices.Length)];

    /// <summary>Randomly varies a colour's brightness and warmth.</summary>
    public Color Vary(Color color, float amount) =>
        (color * Between(1 - amount, 1 + amount)).Warmer(Between(-amount, amount) * 0.3f);
}
