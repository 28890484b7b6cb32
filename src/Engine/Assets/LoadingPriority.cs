namespace Korvex.Engine.Assets;

/// <summary>How much of a frame loading may take: much behind a loading screen, little while the player plays.</summary>
public enum LoadingPriority
{
    BelowNormal,
    Normal,
    High,
}
