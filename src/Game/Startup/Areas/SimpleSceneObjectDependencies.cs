using Korvex.Quendel.BootstrapSystem.Runtime.Dependencies;

namespace Korvex.Vantor.System.Bootstraps;

/// <summary>Test scenes need no references.</summary>
public sealed class SimpleSceneObjectDependencies : ContextDependencies;
