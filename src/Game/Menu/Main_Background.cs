using Korvex.Vantor.Meta.Council;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The backdrop of the menu screens.</summary>
public sealed class Main_Background : ControllerElement<MainBackGroundController>;
