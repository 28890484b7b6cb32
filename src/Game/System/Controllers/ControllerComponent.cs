namespace Korvex.Vantor.System.Controllers;

/// <summary>
/// Marks a component as a controller. It adds nothing, so a new controller can derive from <see cref="Component"/> instead.
/// </summary>
public class ControllerComponent : Component;
