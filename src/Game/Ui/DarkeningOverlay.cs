using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>Dims and blurs what lies behind a popup.</summary>
public sealed class DarkeningOverlay : UiElement;
