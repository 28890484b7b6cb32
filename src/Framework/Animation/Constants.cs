namespace Korvex.Quendel.Core.Animation;

/// <summary>What an animator that cannot answer gives back.</summary>
public static class Constants
{
    public const int INVALID_ID = -1;
    public const int DEFAULT_INTEGER = 0;
    public const float DEFAULT_FLOAT = 0f;
}
