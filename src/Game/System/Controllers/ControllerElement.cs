using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Vantor.System.Controllers;

/// <summary>A UI element whose logic is in a separate controller component.</summary>
public class ControllerElement<TController> : UiElement
    where TController : class
{
    [Authored] private TController? _controller = null;

    public TController? Controller => _controller;
}
