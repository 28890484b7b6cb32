using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>Covers everything while a game area loads.</summary>
public sealed class LoadingScreen : UiElement;
