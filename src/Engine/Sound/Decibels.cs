namespace Korvex.Engine.Sound;

/// <summary>Decibel conversion: 0 dB is unity gain, and every -6 dB halves the amplitude.</summary>
public static class Decibels
{
    /// <summary>At this level and below nothing is heard.</summary>
    public const float Silence = -80;

    public static float ToFactor(float level) => level <= Silence ? 0 : MathF.Pow(10, level / 20);
}
