using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>Buttons over the developers' test scenes.</summary>
public sealed class DevelopmentSceneUI : UiElement;
