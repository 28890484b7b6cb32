namespace Korvex.Quendel.Core.Animation;

/// <summary>Fallback values returned by an animator that is not operable.</summary>
public static class Constants
{
    public const int INVALID_ID = -1;
    public const int DEFAULT_INTEGER = 0;
    public const float DEFAULT_FLOAT = 0f;
}
