namespace Korvex.Engine.Assets;

/// <summary>Selects the per-frame loading budget: high behind a loading screen, low during play.</summary>
public enum LoadingPriority
{
    BelowNormal,
    Normal,
    High,
}
