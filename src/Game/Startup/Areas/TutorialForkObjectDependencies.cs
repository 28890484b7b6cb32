using Korvex.Quendel.BootstrapSystem.Runtime.Dependencies;

namespace Korvex.Vantor.System.Bootstraps;

/// <summary>The fork needs no scene references.</summary>
public sealed class TutorialForkObjectDependencies : ContextDependencies;
