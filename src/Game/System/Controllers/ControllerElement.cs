using Korvex.Engine;
using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Vantor.System.Controllers;

/// <summary>A piece of interface whose work is done by a component of its own.</summary>
public class ControllerElement<TController> : UiElement
    where TController : class
{
    [Authored] private TController? _controller = null;

    public TController? Controller => _controller;
}
