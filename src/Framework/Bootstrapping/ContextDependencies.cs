using Korvex.Engine;

namespace Korvex.Quendel.BootstrapSystem.Runtime.Dependencies;

/// <summary>
/// Holds the scene references (cameras, canvases, settings) that the loading steps of one area need. Placed in a scene, or
/// spawned from the template "Prefabs/" + class name.
/// </summary>
public abstract class ContextDependencies : Component;
