namespace Korvex.Vantor.System.Controllers;

/// <summary>Base for controllers that sit on scene objects.</summary>
public class ControllerComponent : Component;
