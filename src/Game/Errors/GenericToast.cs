using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Vantor.Global.Errors.Controllers;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>A short message at the top of the screen.</summary>
[PassiveUiElement]
public sealed class GenericToast : ControllerElement<GenericToastController>;
