namespace Korvex.Engine.Sound;

/// <summary>Loudness as mixers write it: 0 changes nothing, every 6 less is half as loud.</summary>
public static class Decibels
{
    /// <summary>At this level and below nothing is heard.</summary>
    public const float Silence = -80;

    public static float ToFactor(float level) => level <= Silence ? 0 : MathF.Pow(10, level / 20);
}
