using Korvex.Engine;
using Korvex.Engine.Graphics;

namespace Korvex.Utilities.LodSetups;

/// <summary>One level of detail as modelling programs hand it over.</summary>
/// <param name="ScreenRelativeTransitionHeight">Below this part of the screen's height the next level takes over.</param>
public readonly record struct LodLevel(
    float ScreenRelativeTransitionHeight, float FadeTransitionWidth, IReadOnlyList<MeshRenderer> Renderers);
