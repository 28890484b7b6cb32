namespace Korvex.Utilities.Scenario.Fence;

/// <summary>A 32-bit xorshift generator. The same seed gives the same fence on every machine and thread.</summary>
internal struct FenceRandom
{
    private const uint BitsOfOne = 0x3F800000;

    private uint _state;

    public FenceRandom(uint seed)
    {
        // Xorshift never leaves the state 0.
        _state = Math.Max(seed, 1);
        Next();
    }

    /// <summary>From 0 up to, but not including, 1.</summary>
    public float NextFloat() => BitConverter.UInt32BitsToSingle(BitsOfOne | (Next() >> 9)) - 1f;

    private uint Next()
    {
        var drawn = _state;
        _state ^= _state << 13;
        _state ^= _state >> 17;
        _state ^= _state << 5;
        return drawn;
    }
}
