using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>A short message at the top of the screen.</summary>
public sealed class GenericToast : UiElement;
