namespace Korvex.Utilities.LodSetups;

/// <summary>One level of detail, as imported from a modelling tool. Not used by the game.</summary>
/// <param name="ScreenRelativeTransitionHeight">Below this fraction of the screen's height the next level takes over.</param>
public readonly record struct LodLevel(
    float ScreenRelativeTransitionHeight, float FadeTransitionWidth, IReadOnlyList<MeshRenderer> Renderers);
